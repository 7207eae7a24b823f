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

// Sets owu_status, rewrites the file when one of its lines is not as it should be, and then brings it to a
// server that is another host. A CPU's line stays while the host table gives it no address, or a loopback
// address only; where the file has none either, or the server has a loopback address, this CPU's holds one,
// and nothing is sent.
//
// The file owu.cfg.sent beside it holds the lines that have arrived. While it is missing or says anything
// else, every check sends the file. Nothing is reported: a name that the host table lacks, a passive call
// server, a file that cannot be written and a server that does not answer end it silently.
void update_mail_server_file(const std::string &server_name);
