#include "datanet/atm_text/atm_names.h"

#include <algorithm>
#include <initializer_list>

#include "base/byte.h"
#include "base/text.h"
#include "datanet/atm/atm_kinds.h"

namespace {

struct named {
    int code;
    const char *name;
};

// The causes of ITU-T Q.2931.
constexpr named causes[] = {
    {0, "NO_ERROR"},
    {1, "UNALLOCATED_NUMBER"},
    {2, "NO_ROUTE_TO_TRANSIT"},
    {3, "NO_ROUTE_TO_DEST"},
    {16, "NORMAL_CALL_CLEARING"},
    {17, "USER_BUSY"},
    {18, "NO_USER_ANSWER"},
    {21, "CALL_REJECTED"},
    {22, "NUMBER_CHANGED"},
    {23, "USER_REJECTS_CALL"},
    {27, "DEST_OUT_OF_ORDER"},
    {28, "INVALID_FORMAT"},
    {30, "RESPONSE_TO_STATUS_ENQ"},
    {31, "NORMAL_UNSPECIFIED"},
    {35, "VP_VC_UNAVAILABLE"},
    {36, "VP_VC_ASSIGN_FAILURE"},
    {38, "NETWORK_OUT_OF_ORDER"},
    {41, "TEMPORARY_FAILURE"},
    {43, "ACCESS_DISCARDED"},
    {45, "NO_VP_VC_AVAILABLE"},
    {47, "RESOURCE_UNAVAILABLE"},
    {49, "QOS_UNAVAILABLE"},
    {37, "CELL_RATE_UNAVAILABLE"},
    {57, "BEARER_NOT_AUTHORIZED"},
    {58, "BEARER_UNAVAILABLE"},
    {63, "SERVICE_UNAVAILABLE"},
    {65, "BEARER_NOT_IMPLEMENTED"},
    {73, "BAD_TRAFFIC_PARAM"},
    {78, "AAL_PARAM_NOT_SUPPORTED"},
    {81, "INVALID_CALL_REFERENCE"},
    {82, "CHANNEL_INEXISTENT"},
    {88, "INCOMPATIBLE_DEST"},
    {89, "INVALID_END_REF"},
    {91, "INVALID_TRANSIT_SEL"},
    {92, "TOO_ADD_PARTY_REQ"},
    {96, "MANDATORY_IE_MISSING"},
    {97, "MESSAGE_INEXISTENT"},
    {99, "IE_INEXISTENT"},
    {100, "INVALID_IE"},
    {101, "MESSAGE_INCOMPATIBLE"},
    {102, "TIMER_EXPIRY"},
    {104, "MESSAGE_LG_INCORRECT"},
    {111, "PROTOCOL_ERROR"},
};
constexpr named layer2_protocols[] = {
    {1, "ISO_1745"},      {2, "Q921"},     {6, "X25"},       {7, "X25_MULTI_LNK"},
    {8, "EXTENTED_LAPB"}, {9, "HDLC_ARM"}, {10, "HDLC_NRM"}, {11, "HDLC_ABM"},
    {12, "LAN"},          {13, "X75"},     {14, "Q922"},     {16, "USER_SPECIFIED"},
    {17, "ISO_7776"},
};
constexpr named layer3_protocols[] = {
    {6, "X25"},          {7, "ISO_8208"},        {8, "X223"}, {9, "ISO_8473"}, {10, "T70"},
    {11, "ISO_TR_9577"}, {16, "USER_SPECIFIED"},
};
constexpr named aal_types[] = {{1, "AAL_1"}, {3, "AAL_34"}, {5, "AAL_5"}, {16, "AAL_PROPRIETY"}};

constexpr named connection_kinds[] = {
    {vc_permanent_cnx, "Vc Permanent Cnx"},
    {vp_permanent_cnx, "Vp Permanent Cnx"},
    {vc_switched_cnx, "Vc Switched Cnx"},
    {sig_intern_cnx, "Sig Intern Cnx"},
    {ilmi_intern_cnx, "Ilmi Intern Cnx"},
    {vc_intern_switch_cnx, "Vc Intern Switch Cnx"},
    {vc_intern_perm_cnx, "Vc Intern Perm Cnx"},
    {vp_intern_perm_cnx, "Vp Intern Perm Cnx"},
    {vp_link_perm_cnx, "Vp Link Perm Cnx"},
    {vc_link_perm_cnx, "Vc Link Perm Cnx"},
    {vp_res_link_perm_cnx, "Vp Res Link Perm Cnx"},
    {vc_res_link_perm_cnx, "Vc Res Link Perm Cnx"},
    {vtoa_intern_switch_cnx, "Vtoa Intern Switch Cnx"},
};

std::string name_of(int code, std::span<const named> names, const std::string &otherwise) {
    const auto found = std::ranges::find(names, code, &named::code);
    return found == names.end() ? otherwise : found->name;
}

std::string status_name(int status, std::initializer_list<const char *> names) {
    const bool is_known = status >= 0 && status < static_cast<int>(names.size());
    return formatted("%s(%d)", is_known ? names.begin()[status] : "Unknown", status);
}

}  // namespace

std::string AtmTraceBytes(std::span<const std::uint8_t> bytes) {
    constexpr std::size_t most = 66;
    std::string text;
    for (const std::uint8_t value : bytes.first(std::min(bytes.size(), most)))
        text += formatted(text.empty() ? "%.2X" : ".%.2X", value);
    return text;
}

std::string AtmTraceAddress(const std::uint8_t *bytes, int length) {
    return bytes == nullptr ? "error" : AtmTraceBytes({bytes, static_cast<std::size_t>(std::max(length, 0))});
}

std::string AtmTraceQ93BCauseName(int cause) {
    const std::string name = name_of(cause, causes, "");
    return name.empty() ? formatted("Cause %d", cause) : formatted("%s(%d)", name.c_str(), cause);
}

std::string AtmTraceOperStatusName(int status) { return status_name(status, {"Active", "Inactive"}); }
std::string AtmTraceAdminStatusName(int status) { return status_name(status, {"Enable", "Disable"}); }
std::string AtmTraceSigStatusName(int status) {
    return status_name(status, {"Active", "Inactive", "Initialized", "Waiting"});
}

std::string AtmDumpCnxTypeName(int cnx_type) {
    return name_of(byte(cnx_type), connection_kinds, formatted("UNKNOWN (%d)", byte(cnx_type)));
}

std::string AtmTraceAalName(int type) { return name_of(type, aal_types, std::to_string(type)); }
std::string AtmTraceLayer2Name(int protocol) {
    return name_of(protocol, layer2_protocols, std::to_string(protocol));
}
std::string AtmTraceLayer3Name(int protocol) {
    return name_of(protocol, layer3_protocols, std::to_string(protocol));
}
