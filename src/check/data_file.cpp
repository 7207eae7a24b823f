/*
 * Reads a flat file into a record and turns the size that read_file returns into an extent,
 * reporting whatever is less than whole.
 */
#include "check/data_file.h"

#include <cerrno>

#include "base/incidents.h"

extent read_data_file(const char *name, reported_table reported_as, fixed_record &record) {
    const int size = read_file(name, record);
    if (size < 0) {
        report_file_error(reported_as, errno, file_operation::open);
        return extent::none;
    }
    // A short file sets no errno, hence the 0.
    if (size < static_cast<int>(record.size())) {
        report_file_error(reported_as, 0, file_operation::read);
        return extent::part;
    }
    return extent::whole;
}
