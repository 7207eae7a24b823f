// Reads a zone file: the head of a block, its parts, the rule behind the last block, then the file as a
// whole.
#include "features/calendar/zone_file.h"

#include <cstdio>
#include <filesystem>
#include <span>
#include <string_view>
#include <utility>

#include "base/byte.h"
#include "base/fixed_file.h"
#include "base/host_path.h"

namespace {

// The fields of a zone file, one after the other. Whoever takes some has made sure that they are there.
class zone_fields {
  public:
    explicit zone_fields(std::string_view bytes) : rest_(bytes) {}

    std::size_t left() const { return rest_.size(); }
    // Asked for more than is left, it gives what there is and leaves nothing. Skipping a block
    // relies on this.
    std::string_view text(std::size_t size) {
        const std::string_view taken = rest_.substr(0, size);
        rest_.remove_prefix(taken.size());
        return taken;
    }
    std::uint8_t octet() { return byte(static_cast<int>(big_endian(1))); }
    std::uint32_t count() { return static_cast<std::uint32_t>(big_endian(4)); }
    std::int32_t number() { return static_cast<std::int32_t>(big_endian(4)); }
    std::time_t time(std::size_t size) {
        // Four bytes go through `number` to keep their sign: FFFFFFFF is -1, a second before 1970,
        // and not 4294967295.
        return size == 4 ? number() : static_cast<std::time_t>(big_endian(size));
    }

    // False for a byte that is neither 0 nor 1.
    bool flag(bool &value) {
        const int read = octet();
        value = read != 0;
        return read <= 1;
    }

  private:
    std::uint64_t big_endian(std::size_t size) {
        std::uint64_t value = 0;
        // The first byte weighs most: 0, 0, 1, 2 gives 258. Taking the parts as unsigned keeps a
        // byte from 128 up from setting the higher bits.
        for (const unsigned char part : text(size)) value = value << 8 | part;
        return value;
    }

    std::string_view rest_;
};

// A block begins with its version and the sizes of its parts.
struct block_head {
    // Twenty bytes, then six counts of four bytes, make 44.
    static constexpr std::size_t size = 44, version_at = 4, counts_at = 20;
    char version;
    // Members are initialised in the order of their declaration, and each takes the next four
    // bytes. This order is therefore that of the file; moving one would exchange the counts.
    std::size_t universal_flags, standard_flags, leaps, changes, types, characters;

    explicit block_head(zone_fields &file)
        : version(file.text(counts_at)[version_at]),
          universal_flags(file.count()),
          standard_flags(file.count()),
          leaps(file.count()),
          changes(file.count()),
          types(file.count()),
          characters(file.count()) {}

    std::size_t size_of_rest(std::size_t time_size) const {
        // A change has a time and one byte for its type; a type has four bytes of offset, a flag
        // and an index; each standard or universal flag is a byte. Two changes, two types and
        // eight characters take 30 bytes with short times and 38 with long ones.
        return changes * (time_size + 1) + types * 6 + characters + leaps * (time_size + 4) + standard_flags +
               universal_flags;
    }
};

// Reads what follows on a head.
bool parse_block(zone_fields &file, const block_head &head, std::size_t time_size, zone_state &zone) {
    constexpr std::size_t most_changes = 370, most_characters = 50;
    const std::size_t types = head.types;
    // All sizes are checked before anything is taken, so the reads below stay inside the file and
    // the arrays. The flags of either kind are absent or there is one for each type.
    if (head.leaps > std::size(zone.leap_seconds.items) || types < 1 || types > std::size(zone.types.items) ||
        head.changes > most_changes || head.characters > most_characters ||
        (head.universal_flags != 0 && head.universal_flags != types) ||
        (head.standard_flags != 0 && head.standard_flags != types) ||
        file.left() < head.size_of_rest(time_size))
        return false;

    zone.changes.resize(head.changes);
    for (zone_change &change : zone.changes) change.time = file.time(time_size);
    // A second loop, because the file has all times first and then all types.
    for (zone_change &change : zone.changes) {
        change.type = file.octet();
        // The type later serves as an index into `types`, so one out of range spoils the file.
        if (change.type >= types) return false;
    }
    for (zone_type &type : std::span(zone.types.begin(), types)) {
        type.offset = file.number();
        if (!file.flag(type.daylight)) return false;
        type.abbreviation = file.octet();
        if (type.abbreviation > head.characters) return false;
    }
    zone.abbreviations = file.text(head.characters);
    zone.leap_count = static_cast<int>(head.leaps);
    for (leap_second &leap : std::span(zone.leap_seconds.begin(), head.leaps)) {
        leap.time = file.time(time_size);
        leap.correction = file.number();
    }
    // With a count of 0 the span is empty and the flags stay as they were. The standard flags come
    // before the universal ones in the file.
    for (zone_type &type : std::span(zone.types.begin(), head.standard_flags))
        if (!file.flag(type.standard_time)) return false;
    for (zone_type &type : std::span(zone.types.begin(), head.universal_flags))
        if (!file.flag(type.universal_time)) return false;
    return true;
}

// The number of a type that is like the period; a new one when the changes of the file brought none. Negative
// when it has no room.
int type_of(const yearly_period &period, bool daylight, std::size_t &types, zone_state &zone) {
    // All three must agree. The known abbreviation is compared up to its zero.
    for (std::size_t i = 0; i < types; ++i) {
        const zone_type &known = zone.types[i];
        if (known.offset == period.offset && known.daylight == daylight &&
            period.abbreviation == zone.abbreviations.c_str() + known.abbreviation)
            return static_cast<int>(i);
    }
    // The new abbreviation begins where the others end: after nine characters at 9. Reading it
    // back from there shows whether it was taken whole.
    const int start = zone.abbreviations.size();
    zone.abbreviations += period.abbreviation + '\0';
    if (types == std::size(zone.types.items) || zone.abbreviations.c_str() + start != period.abbreviation)
        return -1;
    zone.types[types] = {period.offset, daylight, byte(start), false, false};
    // Raises the caller's count, so the search for the second period also sees a type added for
    // the first.
    return static_cast<int>(types++);
}

// The last line of a file may be empty: then nothing changes any more.
bool parse_later_changes(std::string_view text, std::size_t types, zone_state &zone) {
    // The rule stands between two line breaks; an empty one is just those two.
    if (text.size() < 2 || text.front() != '\n' || text.back() != '\n') return false;
    text = text.substr(1, text.size() - 2);
    const std::vector<yearly_period> periods = parse_zone_rule(text);
    // No period is sound only for an empty text, since a broken rule gives none either. One period
    // is a zone without daylight time, which adds no changes.
    if (periods.size() != 2) return text.empty() || !periods.empty();
    // The flag is also the index: 0 is standard time, 1 daylight time. The offset is that of the
    // other period, whose clock shows the moment. For "CET-1CEST" the change to daylight time gets
    // 3600 and the change back 7200.
    for (const bool daylight : {true, false}) {
        const int type = type_of(periods[daylight], daylight, types, zone);
        if (type < 0) return false;
        zone.later_changes.push_back({periods[daylight].begins, periods[!daylight].offset, byte(type)});
    }
    return true;
}

bool parse_zone(zone_fields file, zone_state &zone) {
    constexpr std::size_t short_time = 4, long_time = 8;
    if (file.left() < block_head::size) return false;
    const block_head first(file);
    // The first version has only the block with short times, and no rule behind it.
    if (first.version < '2') return parse_block(file, first, short_time, zone);

    // Skips the first block by its own sizes. If these exceed the file, nothing is left and the
    // next check refuses it.
    file.text(first.size_of_rest(short_time));
    if (file.left() < block_head::size) return false;
    const block_head second(file);
    // The order counts: the rule is whatever `parse_block` has left.
    return parse_block(file, second, long_time, zone) &&
           parse_later_changes(file.text(file.left()), second.types, zone);
}

}  // namespace

tzload_result tzload(const char *name, zone_state *zone) {
    constexpr std::size_t largest_file = 8192;
    if (name == nullptr) return zone_unreadable;
    std::string path = name;
    for (const char *solar_time : {"Riyadh87", "Riyadh88", "Riyadh89"})
        if (path.find(solar_time) != std::string::npos) return zone_unsupported;
    if (path.find(".tab") != std::string::npos) return zone_is_a_table;
    // The colon has to go before the test for a slash, so that ":/etc/localtime" is seen as
    // absolute. ":Europe/Berlin" gets the directory in front.
    if (path.starts_with(':')) path.erase(0, 1);
    if (!path.starts_with('/')) path.insert(0, "/usr/share/zoneinfo/");

    // Turns away a directory such as "Europe". With an error code the test does not throw.
    if (std::error_code ignored; !std::filesystem::is_regular_file(host_path(path), ignored))
        return zone_unreadable;
    fixed_record file(largest_file);
    const int size = read_file(path, file);
    // Parsing may fail halfway, so it fills a zone of its own that is moved out only when whole.
    zone_state read{};
    if (size < 0 || !parse_zone(zone_fields(file.bytes().substr(0, size)), read)) return zone_unreadable;
    read.name = name;
    *zone = std::move(read);
    return zone_loaded;
}

void tzload_error(int code) {
    if (code == zone_unreadable || code == zone_is_a_table)
        std::printf("tzload called with invalid name or directory\n");
    else if (code == zone_unsupported)
        std::printf("tzload called for Riyadh8x file : not supported files!!!\n");
    else
        std::printf("not handled error\n");
}
