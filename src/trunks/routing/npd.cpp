/*
 * Loads two kinds of record for the numbering plans. Rows of NPD become records in NPD_List, after
 * the checked_ functions have replaced impossible values by defaults and reported them. Rows of
 * SUBSPN are led by the subscriber's number to a station, whose private numbers they fill. An id
 * out of range drops the row, while a bad value inside it does not.
 */
#include "trunks/routing/npd.h"

#include <algorithm>

#include "base/byte.h"
#include "base/incident_payload.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "datanet/number_kinds.h"
#include "schema/numbering.h"
#include "terminals/station.h"
#include "translator/number_classes.h"
#include "translator/tables/did_ranges.h"
#include "translator/translators.h"

namespace {

bool is_npi(int npi) { return npi >= 0 && npi < numbering_bytes; }

void report(incident_code code, int first, int second, int third) {
    sgnalinc(2, code, payload_of<std::int32_t>({first, second, third}));
}

// `column` tells the two columns of a kind apart in the incident.

std::uint8_t checked_npi(int id, int column, int npi) {
    if (!is_npi(npi)) report(incident_npd_bad_npi, id, column, npi);
    return is_npi(npi) ? byte(npi) : 0;
}

// No table (-1) is a valid choice and passes without an incident. Another number must already have
// its record in npd_did, or it is reported and becomes -1.
std::int8_t checked_did(int id, int column, int did) {
    const bool known = did == -1 || record_at(npd_did, did) != nullptr;
    if (!known) report(incident_npd_bad_did, id, column, did);
    return static_cast<std::int8_t>(known ? did : -1);
}

std::uint8_t checked_use(int id, int column, int use) {
    constexpr int uses = 4, usual_use = 2;
    const bool known = use >= 0 && use < uses;
    // Here the value comes before the column, unlike in the other two incidents.
    if (!known) report(incident_npd_bad_number_use, id, use, column);
    return byte(known ? use : usual_use);
}

void load_npd(const npd_table &row) {
    const int id = row.id;
    if (!NPD_List.contains(id)) return report_inconsistent("NPD", id);
    // Braces evaluate their values from left to right, so the incidents of a row come in the order
    // of these fields.
    const npd_record npd{.calling_npi = checked_npi(id, 0, row.calling_npi),
                         .called_npi = checked_npi(id, 1, row.called_npi),
                         .incoming_did = checked_did(id, 0, row.incoming_did),
                         .outgoing_did = checked_did(id, 1, row.outgoing_did),
                         .use_private_info = byte(row.use_private_info),
                         .used_inst = checked_use(id, 0, row.used_inst),
                         .used_default = checked_use(id, 1, row.used_default),
                         .install_number = conv_char_en_isdnmcdu(row.install_number),
                         .default_number = conv_char_en_isdnmcdu(row.default_number)};
    NPD_List[id] = newtel<npd_record>();
    // The entry is null at this point, which readers of NPD_List take as not defined.
    if (NPD_List[id] == nullptr) return report_no_memory("NPD", id);
    *NPD_List[id] = npd;
}

// The subscriber's number in nine characters, then a byte for each value.
void report_subscriber(incident_code code, const subspn_table &row, int npi = 0) {
    constexpr int number_length = 9;
    t_infos_inc payload(row.number);
    payload.bytes[number_length] = byte(row.pnid);
    payload.bytes[number_length + 1] = byte(npi);
    sgnalinc(2, code, payload);
}

void load_private_number(const subspn_table &row) {
    if (!decltype(private_numbers::numbers)::contains(row.pnid))
        return report_subscriber(incident_private_number_bad_id, row);
    // Reported without leaving the function: the number is still stored below, with 0 as its npi.
    if (!is_npi(row.npi)) report_subscriber(incident_private_number_bad_npi, row, row.npi);

    std::int16_t nulog;
    // A subscriber number that leads to no local station is passed over without an incident.
    if (!mcdu_loc_station(Tsl->Tsl_CH_Number(row.number.c_str(), 1), &nulog)) return;
    poste_tel *station = find_station(nulog);
    if (station == nullptr) return;
    private_numbers *&numbers = station->zd.pt_private_numbers;
    // The memory is taken with the station's first private number; later rows for the same station
    // write into it.
    if (numbers == nullptr) numbers = newtel<private_numbers>();
    if (numbers == nullptr) return;
    numbers->numbers[row.pnid] = {conv_char_en_isdnmcdu(row.pn), byte(is_npi(row.npi) ? +row.npi : 0)};
    // The row loaded last decides which number is current.
    numbers->current = byte(row.pnid);
}

}  // namespace

void ini_npd() {
    // Ids without a row thus stay null, and a record from an earlier load is no longer reached.
    std::ranges::fill(NPD_List, nullptr);
    npd_table row;
    load_rows(
        row, "NPD", [&] { load_npd(row); },
        [&] {
            sgnalinc_longjmp("NPD", "id", row.id, {{"called npi", row.called_npi}});
        });
}

void ini_subspn() {
    subspn_table row;
    load_rows(row, "SUBSPN", [&] { load_private_number(row); });
}
