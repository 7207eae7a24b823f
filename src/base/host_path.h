// Where an absolute path of the exchange lies on this host.
#pragma once

#include <string>
#include <string_view>

// Puts KRV3_ROOT (empty by default) in front of an absolute path. Every absolute path that the programs open
// goes through here, so that a copy of an exchange can be worked on beside the real one. A relative path
// stays as it is.
std::string host_path(std::string_view path);

// The working directory is the database, which lies below KRV3_ROOT like all that goes with it. False, and
// said on standard error, when it lies elsewhere: nothing may be written then.
bool works_on_one_host();
