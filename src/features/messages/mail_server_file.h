// /KRV3data/mao/owu.cfg tells the voice-mail server on the IP network (OWU) and the call server of each
// other:
//
//     callserver1=10.1.0.1
//     callserver2=10.1.0.2
//     owu=10.1.0.9
//
// The second line is there when the twin CPU is known.
#pragma once

#include <string>

// Sets owu_status, rewrites the file when it names another server or other CPUs than there are, and then
// brings it to a server that is another host. Nothing is reported: a name that the host table lacks, a
// passive call server, a file that cannot be written and a server that does not answer end it silently.
void update_mail_server_file(const std::string &server_name);
