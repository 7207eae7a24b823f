// Where an absolute path of the exchange lies on this host.
#pragma once

#include <string>
#include <string_view>

// Puts KRV3_ROOT (empty by default) in front of an absolute path. Every absolute path that the programs open
// goes through here, so that a copy of an exchange can be worked on beside the real one. A relative path
// stays as it is.
std::string host_path(std::string_view path);
