// What the management asks of the tables of the encryption. Every answer is false when the statement fails,
// and for a text with a quote; questions about a box also for an empty address and for "0.0.0.0".
#pragma once

#include <cstdint>
#include <string>

// Asked by the running exchange.
bool getCryptBoxType(std::int16_t *type, const std::string &box);  // leaves `type` as it is when false
bool isCryptBoxUsed(const std::string &box);                       // by an address or an application
bool doCryptBoxExist(const std::string &box);
bool isBTCS(const std::string &box);  // it is a box of the call server

bool doAddressExist(const std::string &address);  // protected as anything but a host
bool doHostExist(const std::string &address);
bool doLinkExist(const std::string &ipad1, const std::string &boxipad1, const std::string &ipad2,
                 const std::string &boxipad2);
bool isCPUAddress(const std::string &address);
bool isSecuredAddress(const std::string &address);
bool secureByItself(const std::string &address);  // it is that of a main board with a security module

bool isScsAddress(const std::string &address);              // of a passive call server
bool isThereAnotherSecuredScs(const std::string &address);  // among the other rows of SCSADDR
