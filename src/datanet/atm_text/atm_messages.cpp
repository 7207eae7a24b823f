// How each information element and each message is traced: one `show` for each record, elements first.
#include "datanet/atm_text/atm_messages.h"

#include <algorithm>
#include <string>

#include "base/is_one_of.h"
#include "base/text.h"
#include "base/trace.h"
#include "check/switches.h"
#include "datanet/atm_text/atm_names.h"

namespace {

std::string blanks(int indent) { return std::string(std::clamp(indent, 0, 100), ' '); }

const char *truth(bool value) { return value ? "True" : "False"; }

std::string short_data(std::span<const std::uint8_t> bytes) {
    return AtmTraceBytes(bytes.first(std::min<std::size_t>(bytes.size(), 30)));
}

// The lines of a record. Its fields follow the head on that line, or each on a line of its own.
class printer {
  public:
    printer(const void *record, const char *name, int indent)
        : record_(record), name_(name), margin_(blanks(indent)) {}

    void open(const char *type, const std::string &rest = "") {
        moni_trace("%s%s = %s (0x%.8X) {%s", margin_.c_str(), name_, type,
                   static_cast<unsigned>(reinterpret_cast<std::uintptr_t>(record_)), rest.c_str());
        is_open_ = rest.empty();
    }
    // For an element that may be absent: whether its fields are to follow.
    bool open_if(bool present, const char *type, const std::string &fields = "") {
        open(type, !present ? "present=False};" : fields.empty() ? "" : " " + fields + " };");
        return is_open_;
    }
    void close() const {
        if (is_open_) moni_trace("%s}; /*%s*/", margin_.c_str(), name_);
    }

    void line(const std::string &text) const { moni_trace("%s  %s;", margin_.c_str(), text.c_str()); }
    void field(const std::string &name, const std::string &value) const { line(name + " = " + value); }
    void number(const std::string &name, long value) const { field(name, std::to_string(value)); }
    void given(const std::string &name, given_value value) const {
        if (value) number(name, *value);
    }
    void unless_absent(const std::string &name, int value) const {
        if (value != blli_absent) number(name, value);
    }

    int inner_indent() const { return static_cast<int>(margin_.size()) + 2; }
    template <class Record>
    void nested(const char *name, const Record &record) const {
        AtmTraceType(&record, name, inner_indent());
    }
    template <class Element>
    void if_present(const char *name, const Element &element) const {
        if (element.present) nested(name, element);
    }

  private:
    const void *record_;
    const char *name_;
    std::string margin_;
    bool is_open_ = false;
};

constexpr struct {
    aal_type type;
    const char *name;
    given_value t_aal_param::*value;
} aal_fields[] = {
    {AAL_1, "aal1.sub_type", &t_aal_param::sub_type},
    {AAL_1, "aal1.cbr_rate", &t_aal_param::cbr_rate},
    {AAL_1, "aal1.multiplier", &t_aal_param::multiplier},
    {AAL_1, "aal1.clock_recovery", &t_aal_param::clock_recovery},
    {AAL_1, "aal1.error_correction", &t_aal_param::error_correction},
    {AAL_1, "aal1.data_transfer", &t_aal_param::data_transfer},
    {AAL_1, "aal1.part_fill_cells", &t_aal_param::part_fill_cells},
    {AAL_34, "aal34.fwd_max_sdu_size", &t_aal_param::fwd_max_sdu_size},
    {AAL_34, "aal34.bwd_max_sdu_size", &t_aal_param::bwd_max_sdu_size},
    {AAL_34, "aal34.mid_range_low", &t_aal_param::mid_range_low},
    {AAL_34, "aal34.mid_range_high", &t_aal_param::mid_range_high},
    {AAL_34, "aal34.sscs", &t_aal_param::sscs},
    {AAL_5, "aal5.fwd_max_sdu_size", &t_aal_param::fwd_max_sdu_size},
    {AAL_5, "aal5.bwd_max_sdu_size", &t_aal_param::bwd_max_sdu_size},
    {AAL_5, "aal5.sscs", &t_aal_param::sscs},
};

void show(printer &out, const t_aal_param &aal) {
    if (!out.open_if(aal.present, "t_aal_param")) return;
    out.field("type", AtmTraceAalName(aal.type));
    if (aal.type == AAL_PROPRIETY) out.field("aal_info.aal0", short_data(aal.aal0));
    for (const auto &[type, name, value] : aal_fields)
        if (type == aal.type) out.given(std::string("aal_info.") + name, aal.*value);
}

void show_rates(const printer &out, const std::string &name, const t_cell_rates &rates) {
    out.given(name + ".forward_clp0", rates.forward_clp0);
    out.given(name + ".backward_clp0", rates.backward_clp0);
    out.given(name + ".forward_clp01", rates.forward_clp01);
    out.given(name + ".backward_clp01", rates.backward_clp01);
}

void show(printer &out, const t_traffic_descriptor &traffic) {
    if (!out.open_if(traffic.present, "t_traffic_descriptor")) return;
    show_rates(out, "peak_cell_rate", traffic.peak_cell_rate);
    show_rates(out, "sust_cell_rate", traffic.sust_cell_rate);
    show_rates(out, "max_burst_size", traffic.max_burst_size);
    if (traffic.has_traffic_option) {
        out.field("traffic_option.forward_tagging", truth(traffic.forward_tagging));
        out.field("traffic_option.backward_tagging", truth(traffic.backward_tagging));
    }
    out.field("best_effort", truth(traffic.best_effort));
    out.number("coding_standard", traffic.coding_standard);
}

void show(printer &out, const t_called_add &called) {
    if (!out.open_if(called.present, "t_called_add")) return;
    out.line(formatted("num_type = %d; num_plan = %d", called.num_type, called.num_plan));
    out.field("address", formatted("%zu, %s", called.address.size(), AtmTraceBytes(called.address).c_str()));
}

// The protocols of a low-layer item, by what goes with them.
constexpr bool has_itu_info(int layer2) { return is_one_of(layer2, {6, 7, 9, 10, 11, 14, 17}); }
constexpr bool has_packet_info(int layer3) { return is_one_of(layer3, {6, 7, 8}); }
constexpr int ISO_TR_9577 = 11, USER_SPECIFIED = 16, IPI_SNAP = 128;

void show_mode(const printer &out, const char *name, int mode) {
    constexpr int normal = 1, extended = 2;
    if (mode == normal || mode == extended) out.field(name, mode == normal ? "NORMAL" : "EXTENDED");
}

void show(printer &out, const t_blli_item &item) {
    out.open("t_blli_item");
    const t_blli_layer &two = item.layer2, &three = item.layer3;
    if (two.type != blli_absent) out.field("layer2.type", AtmTraceLayer2Name(two.type));
    if (has_itu_info(two.type)) {
        show_mode(out, "layer2.itu_info.mode", two.mode);
        out.unless_absent("layer2.itu_info.window_size", two.window);
    }
    if (two.type == USER_SPECIFIED) out.unless_absent("layer2.user_info", two.user_info);

    if (three.type != blli_absent) out.field("layer3.type", AtmTraceLayer3Name(three.type));
    if (has_packet_info(three.type)) {
        show_mode(out, "layer3.packet_info.mode", three.mode);
        out.unless_absent("layer3.packet_info.def_size", item.def_size);
        out.unless_absent("layer3.packet_info.window", three.window);
    }
    if (three.type == ISO_TR_9577 && item.ipi == IPI_SNAP) {
        out.field("layer3.ipi_info.ipi", "IPI_SNAP");
        if (item.snap)
            out.line("oui=" + AtmTraceBytes(std::span(*item.snap).first(3)) +
                     ", pid=" + AtmTraceBytes(std::span(*item.snap).last(2)));
    } else if (three.type == ISO_TR_9577) {
        out.unless_absent("layer3.ipi_info.ipi", item.ipi);
    }
    if (three.type == USER_SPECIFIED) out.unless_absent("layer3.user_info", three.user_info);
}

void show(printer &out, const t_blli &blli) {
    if (!out.open_if(blli.present, "t_blli")) return;
    out.number("number", std::ssize(blli.items));
    for (const t_blli_item &item : blli.items) out.nested("item", item);
}

void show(printer &out, const t_one_cause &cause) {
    out.open("t_one_cause");
    out.number("location", cause.location);
    out.field("value", AtmTraceQ93BCauseName(cause.value));
    if (!cause.diag.empty())
        out.line(formatted("lg_diag=%zu, diag=%s.", cause.diag.size(), AtmTraceBytes(cause.diag).c_str()));
}

void show(printer &out, const t_cause &cause) {
    if (!out.open_if(cause.present, "t_cause")) return;
    out.line(
        formatted("nb_cause=%zu, repeat_indicator=%s", cause.causes.size(), truth(cause.repeat_indicator)));
    for (const t_one_cause &one : cause.causes) out.nested("one_cause", one);
}

void show(printer &out, const t_end_point_ref &reference) {
    if (out.open_if(reference.present, "t_end_point_ref"))
        out.line(formatted("value=%d, flag=%d", reference.value, reference.flag));
}

void show(printer &out, const t_qos &qos) {
    out.open_if(qos.present, "t_qos",
                formatted("class_forward = %d; class_backward = %d;", qos.class_forward, qos.class_backward));
}

void show(printer &out, const t_vpi_vci &channel) {
    out.open_if(channel.present, "t_vpi_vci",
                formatted("fixed = %d; vpi = %d; vci = %d;", channel.fixed, channel.vpi, channel.vci));
}

void show(printer &out, const t_port_adr &port) {
    out.open_if(port.present, "t_port_adr",
                formatted("no_act = %d; no_cpl = %d; no_port = %d;", port.no_act, port.no_cpl, port.no_port));
}

void show(printer &out, const t_atm_api_info &info) {
    out.open("t_atm_api_info");
    out.if_present("aal", info.aal);
    out.if_present("traffic_descriptor", info.traffic_descriptor);
    out.if_present("blli", info.blli);
    out.if_present("called_address", info.called_address);
    out.if_present("qos", info.qos);
    out.if_present("vpi/vci", info.vpi_vci);
    out.if_present("port adr", info.port_adr);
    AtmTraceType_cnx_type(info.cnx_type, "cnx type", out.inner_indent());
}

void show(printer &out, const t_atm_api_registrate &message) {
    out.open("t_atm_api_registrate");
    AtmTraceShortDataArea(message.address, "address", out.inner_indent());
    out.field("portKernel", formatted("%d,%d", message.portKernel[0], message.portKernel[1]));
}

void show(printer &out, const t_atm_api_deregistrate &message) {
    out.open("t_atm_api_deregistrate");
    out.number("appId", message.appId);
}

void show(printer &out, const t_atm_api_setup &message) {
    out.open("t_atm_api_setup");
    out.number("appId", message.appId);
    out.nested("info", message.info);
}

void show(printer &out, const t_atm_api_connect &message) {
    out.open("t_atm_api_connect");
    out.nested("info", message.info);
}

void show(printer &out, const t_atm_api_release &message) {
    out.open("t_atm_api_release");
    out.number("cause", message.cause);
}

void show(printer &out, const t_atm_api_add_party &message) {
    out.open("t_atm_api_add_party");
    out.number("endPointRef", message.endPointRef);
    out.number("app_id", message.app_id);
    out.if_present("port adr", message.port_adr);
    out.if_present("vpi/vci", message.vpi_vci);
    out.nested("info", message.info);
}

void show(printer &out, const t_atm_api_drop_party &message) {
    out.open("t_atm_api_drop_party");
    out.number("endPointRef", message.endPointRef);
    out.number("cause", message.cause);
}

void show(printer &out, const t_atm_api_port_config &message) {
    out.open("t_atm_api_port_config");
    out.number("app_id     ", message.app_id);
    out.number("adr_present", message.adr_present);
    out.field("adr        ", AtmTraceBytes(message.adr));
    out.nested("", message.port_adr);
}

void show(printer &out, const t_atm_api_perm_cnx_create &message) {
    out.open("t_atm_api_perm_cnx_create");
    out.number("app_id     ", message.app_id);
    out.nested("info", message.info);
}

void show(printer &out, const t_atm_api_perm_cnx_delete &message) {
    out.open("t_atm_api_perm_cnx_delete");
    out.number("app_id     ", message.app_id);
    out.field("cnx_type   ", AtmDumpCnxTypeName(message.cnx_type));
    out.field("Port       ",
              formatted("(%.2d,%.2d,%.2d)", message.port.no_act, message.port.no_cpl, message.port.no_port));
    out.field("Vpi/Vci    ", formatted("(%d,%d)", message.channel.vpi, message.channel.vci));
}

}  // namespace

template <class Record>
void AtmTraceType(const Record *record, const char *name, int indent) {
    if (debug[debug_atm] == 0) return;
    if (record == nullptr) {
        moni_trace("%s%s = 0x%.8X;", blanks(indent).c_str(), name, 0);
        return;
    }
    printer out(record, name, indent);
    show(out, *record);
    out.close();
}

template void AtmTraceType(const t_aal_param *, const char *, int);
template void AtmTraceType(const t_traffic_descriptor *, const char *, int);
template void AtmTraceType(const t_called_add *, const char *, int);
template void AtmTraceType(const t_blli_item *, const char *, int);
template void AtmTraceType(const t_blli *, const char *, int);
template void AtmTraceType(const t_one_cause *, const char *, int);
template void AtmTraceType(const t_cause *, const char *, int);
template void AtmTraceType(const t_end_point_ref *, const char *, int);
template void AtmTraceType(const t_qos *, const char *, int);
template void AtmTraceType(const t_vpi_vci *, const char *, int);
template void AtmTraceType(const t_port_adr *, const char *, int);
template void AtmTraceType(const t_atm_api_info *, const char *, int);
template void AtmTraceType(const t_atm_api_registrate *, const char *, int);
template void AtmTraceType(const t_atm_api_deregistrate *, const char *, int);
template void AtmTraceType(const t_atm_api_setup *, const char *, int);
template void AtmTraceType(const t_atm_api_connect *, const char *, int);
template void AtmTraceType(const t_atm_api_release *, const char *, int);
template void AtmTraceType(const t_atm_api_add_party *, const char *, int);
template void AtmTraceType(const t_atm_api_drop_party *, const char *, int);
template void AtmTraceType(const t_atm_api_port_config *, const char *, int);
template void AtmTraceType(const t_atm_api_perm_cnx_create *, const char *, int);
template void AtmTraceType(const t_atm_api_perm_cnx_delete *, const char *, int);

void AtmTraceType_cnx_type(int cnx_type, const char *name, int indent) {
    if (debug[debug_atm] == 0) return;
    const std::string margin = blanks(indent);
    moni_trace("%s%s = cnx_type (%d) {", margin.c_str(), name, cnx_type);
    moni_trace("%s  cnx_type = %s;", margin.c_str(), AtmDumpCnxTypeName(cnx_type).c_str());
    moni_trace("%s}; /*%s*/", margin.c_str(), name);
}

void AtmTraceShortDataArea(std::span<const std::uint8_t> bytes, const char *name, int indent) {
    if (debug[debug_atm] != 0)
        moni_trace("%s%s = %s;", blanks(indent).c_str(), name, short_data(bytes).c_str());
}
