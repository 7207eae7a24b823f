/*
 * Gives messages their initial bytes, reads received ones and finds the equipment that must handle
 * them. The initial values come from tables of fields, one for the head and one for each kind of
 * tail, and a received message is copied over them. ACD_Aiguillage goes by the type: some messages
 * are led by the context they name, some by their resource group, some carry their target, and the
 * rest go to the distributor.
 */
#include "acd/network/dialog_message.h"

#include <algorithm>

#include "acd/events.h"
#include "acd/numbers.h"
#include "base/is_one_of.h"

namespace {

constexpr std::size_t call_number_size = 4;

// `count` fields of `size` bytes, `stride` apart, each byte of which begins as `value`.
struct initial_field {
    // With a stride, {188, 12, 0, 5, 20} clears the bytes 188 to 199, 208 to 219 and so on up to
    // 268 to 279.
    std::size_t offset, size;
    std::uint8_t value;
    std::size_t count = 1, stride = 0;
};
constexpr std::uint8_t none = 0xFF;  // the bytes of -1

// Bytes 1 to 3 and 38 to 39 are in no row because they are reserved; initialise must not touch
// them. The rows for call numbers end at 60 + 30 * 4 = 180, where the tail begins.
constexpr initial_field head_fields[] = {
    {0, 1, 0},                     // type
    {4, 8, none},                  // target, reference, context
    {12, 16, 0},                   // the two numbers
    {28, 8, none},                 // two references, resource group
    {36, 2, 0},                    // counter
    {40, 4, none},                 // reference
    {44, 1, unknown_pilot_state},  //
    {45, 2, 0},                    // flags
    {47, 1, search_none},          //
    {48, 8, 0},                    // values
    {56, 4, none},                 // remote reference, count of call numbers
    {60, 2, none, call_numbers_per_dialog, call_number_size},
    {62, 2, 0, call_numbers_per_dialog, call_number_size},
};
// A directory number and 200 entries of 16 bits.
constexpr initial_field list_tail[] = {{180, 8, 0}, {188, 400, none}};
// Five entries of a directory number, a value of 32 bits and three references.
constexpr initial_field common_tail[] = {
    {180, 1, 0}, {188, 12, 0, 5, 20}, {200, 6, none, 5, 20}, {288, 1, none}, {298, 2, 0}};
// Only the two lowest bits of this byte are flags; in a common tail the other six are kept as they
// were.
constexpr std::size_t tail_flags_at = 181;
constexpr std::uint8_t tail_flags = 3;

template <std::size_t count>
void initialise(fixed_record &record, const initial_field (&fields)[count]) {
    for (const initial_field &field : fields)
        for (std::size_t i = 0; i < field.count; ++i)
            std::fill_n(record.data() + field.offset + i * field.stride, field.size,
                        static_cast<char>(field.value));
}

// The equipment of a pilot's first resource group of a type; -1 when it has none.
int first_group_neqt(const typ_pil &pilot, int type) {
    // The order of the slots decides between groups of the same type. The record is read only
    // after the type has matched.
    for (const int rg : pilot.rg_slots)
        if (ACD_RgGroupType(rg) == type) return pt_tab_rg[rg]->neqt;
    return -1;
}

}  // namespace

InfoBuffer::InfoBuffer(std::string_view received) {
    // The initial values go in first, so that a short message keeps them where it has no bytes.
    // From a single byte 5 comes a message of type 5 whose context is -1.
    ACD_InitDataBuffer(this, received.empty() ? no_dialog_message : int{received[type_at]});
    received.copy(record.data(), record.size());
}

call_number InfoBuffer::call_number_at(int place) const {
    const std::size_t at = call_numbers_at + place * call_number_size;
    return {record.get<std::int16_t>(at), record.get<std::uint8_t>(at + 2), record.get<std::uint8_t>(at + 3)};
}

bool InfoBuffer::asks_for_waiting_room() const {
    return record.get<std::uint8_t>(tail_at) == rg_waiting_room;
}

std::string_view InfoBuffer::bytes() const {
    // Type 30 gives 588 bytes, the others 300, although the record has room for 588 in both cases.
    return record.bytes().substr(0, type() == message_with_list ? size_with_list : common_size);
}

void ACD_InitDataBuffer(InfoBuffer *buffer, int type) {
    fixed_record &record = buffer->record;
    initialise(record, head_fields);
    // The long tail covers 180 to 587 without a gap, so the flags need no step of their own here.
    if (type == message_with_list) return initialise(record, list_tail);
    initialise(record, common_tail);
    record.put<std::uint8_t>(tail_flags_at, record.get<std::uint8_t>(tail_flags_at) & ~tail_flags);
}

int ACD_GetNeqtFromDstCtx(const InfoBuffer &buffer) {
    const DialogContext *context = ptCtxManager->GetCtx(buffer.context());
    // Neither number from the message is used as an index here: GetCtx may find no context, and
    // record_at may find no pilot for its owner.
    const typ_pil *pilot = context == nullptr ? nullptr : record_at(pt_tab_pil, context->ownerIndex);
    if (pilot == nullptr) return distributor_neqt();
    const int queue = first_group_neqt(*pilot, rg_virtual_queue);
    const int room = first_group_neqt(*pilot, rg_virtual_room);
    // The room wins only when it exists and is asked for or stands alone. A message that asks for
    // a room the pilot lacks still goes to the queue.
    if (room != -1 && (queue == -1 || buffer.asks_for_waiting_room())) return room;
    return queue != -1 ? queue : distributor_neqt();
}

int ACD_GetNeqtFromSrcCtx(const InfoBuffer &buffer) {
    return ACD_IsRgGroupTypeNormal(buffer.rg()) ? pt_tab_rg[buffer.rg()]->neqt : distributor_neqt();
}

int ACD_Aiguillage(const InfoBuffer &buffer) {
    const int type = buffer.type();
    if (type == no_dialog_message || type > last_dialog_message) return -1;
    if (type == call_to_destination) return ACD_GetNeqtFromDstCtx(buffer);
    if (type == call_to_source) return ACD_GetNeqtFromSrcCtx(buffer);
    if (type == call_to_either_side) {
        const DialogContext *context = ptCtxManager->GetCtx(buffer.context());
        const bool to_source = context != nullptr && context->isSourceContext();
        // Without a context the destination's way is taken, which ends at the distributor.
        return to_source ? ACD_GetNeqtFromSrcCtx(buffer) : ACD_GetNeqtFromDstCtx(buffer);
    }
    const bool names_its_target = is_one_of(type, {2, 4, 6, 7, 9, 10, 13, 15, 17, 19, 21, 23, 25, 33});
    // The target is handed on as it stands in the message, with no test.
    return names_its_target ? buffer.target() : distributor_neqt();
}
