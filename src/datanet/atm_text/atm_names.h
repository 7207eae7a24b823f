// The values of the ATM model as traces show them.
#pragma once

#include <cstdint>
#include <span>
#include <string>

// Asked by the running exchange.

// Two hexadecimal digits for each byte, with dots between: 47.00.05. At most 66 bytes are shown.
std::string AtmTraceBytes(std::span<const std::uint8_t> bytes);
std::string AtmTraceAddress(const std::uint8_t *bytes, int length);  // "error" for null

std::string AtmTraceQ93BCauseName(int cause);  // NORMAL_CALL_CLEARING(16)
std::string AtmTraceOperStatusName(int status);
std::string AtmTraceAdminStatusName(int status);
std::string AtmTraceSigStatusName(int status);
std::string AtmDumpCnxTypeName(int cnx_type);  // by its low byte

// A code without a name is shown as its number.
std::string AtmTraceAalName(int type);
std::string AtmTraceLayer2Name(int protocol);
std::string AtmTraceLayer3Name(int protocol);
