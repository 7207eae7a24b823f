// Three tables of who may manage the exchange: users with their rights, stations, lists of users. The
// questions and changes of each stand together, the step that loads all three comes last.
#include "features/administration/administration_users.h"

#include <algorithm>
#include <cctype>

#include "base/byte.h"
#include "base/incidents.h"
#include "check/row_loop.h"
#include "schema/system.h"

namespace {

// The entry that stands for all users. insertUserInList lets the next name take its place.
constexpr std::string_view every_user = "*";

// -1 when no entry of the table, which begins at 0, passes the test.
template <class Table, class Test>
int first_index(const Table &table, Test test) {
    const auto found = std::ranges::find_if(table, test);
    return found == table.end() ? -1 : static_cast<int>(found - table.begin());
}

// An entry without a record ends in trap(), so a caller that may meet one tests the pointer first.
cAccessUserMngtRecord &user_at(int user) {
    if (access_user_tb[user] == nullptr) trap();
    return *access_user_tb[user];
}

// The id 0 marks a place in access_list_user_tb that no list holds, so no list can have it as its
// own.
constexpr int free_list = 0;

int index_of_list(int id) {
    return first_index(access_list_user_tb, [&](auto &list) { return list.id == id; });
}

// Takes the id of a list, not its index in the table. Null for the id 0 and for an id that no list
// has.
management_user_list *list_of(int id) {
    const int list = findIdxListUser(id);
    return list < 0 ? nullptr : &access_list_user_tb[list];
}

// The lists that audit and cleanAllList deal with. The audit marks them in bit id - 1: list 1 in
// bit 0, list 8 in bit 7.
bool is_list_id(int id) { return id >= 1 && id <= 8; }
bool has_user(const management_user_list::entry &entry) { return !entry.username.empty(); }

}  // namespace

void ToUpper(char *text) {
    // Changes the text in place. The cast is needed because toupper is undefined for negative
    // values, which a plain char may hold.
    for (; *text != '\0'; ++text) *text = static_cast<char>(std::toupper(static_cast<unsigned char>(*text)));
}

cAccessUserMngtRecord *cAccessUserMngtRecord::createRemanent() { return newtel<cAccessUserMngtRecord>(); }
void cAccessUserMngtRecord::deleteRemanent(cAccessUserMngtRecord *record) { freetel(record); }

// Places without a record are passed over, so the table may have gaps. -1 when nobody has this
// identity.
int findUser(std::string_view identity) {
    return first_index(access_user_tb,
                       [&](auto *user) { return user != nullptr && user->identity == identity; });
}

int findFreeIdxUser() {
    return first_index(access_user_tb, [](auto *user) { return user == nullptr; });
}

// False has two causes, told apart by *user: below 0 the table is full, otherwise there was no
// memory for the record. In the second case the entry stays null and its place free.
bool allocAccessUserMngt(int *user) {
    *user = findFreeIdxUser();
    if (*user < 0) return false;
    access_user_tb[*user] = cAccessUserMngtRecord::createRemanent();
    if (access_user_tb[*user] == nullptr) return false;
    initMemoryDefaultUser(*user);
    return true;
}

void desallocAccessUserMngt(int user) {
    cAccessUserMngtRecord::deleteRemanent(access_user_tb[user]);
    // The null makes the place free again for findFreeIdxUser and keeps the released record from
    // being reached.
    access_user_tb[user] = nullptr;
}

void desallocAccessUserTable() {
    for (int user = 0; user <= access_user_tb.highest(); ++user) desallocAccessUserMngt(user);
}

void initMemoryDefaultUser(int user) {
    user_at(user).identity = "";
    user_at(user).validity = 0;
    initDefaultRightUser(user);
}

void initDefaultRightUser(int user) { initDefaultRightUser(user_at(user).rights); }

int initDefaultRightUser(management_rights &rights) {
    // Only the first domain is given the highest right. A domain for which URIGHT has no row keeps
    // what is set here.
    rights = {{highest_management_right}};
    return rights.highest();
}

bool existRightUserMemory(int user, int domain) { return isRightUserDatabase(user_at(user).rights[domain]); }

// An audit marks every user first, unsetAuditUser strikes one off, and isSetAuditUser tells
// whether a user is still marked.
void initAuditUser() {
    for (cAccessUserMngtRecord *user : access_user_tb)
        if (user != nullptr) user->audit = true;
}

void unsetAuditUser(int user) { user_at(user).audit = false; }
bool isSetAuditUser(int user) { return user_at(user).audit; }

// Sets a mark for each right that a user holds and clears the others, save in domain 0, where a
// mark that is not set now stays as it was. For a place without a user, domains 1 and up are
// cleared. The pointer is tested first, as existRightUserMemory traps on a missing record.
void initAuditRightUser(BTYRQ_t_bitmap_user_right_PTA1D &marks) {
    for (int user = 0; user <= access_user_tb.highest(); ++user)
        for (int domain = 0; domain <= management_rights::highest(); ++domain)
            if (access_user_tb[user] != nullptr && existRightUserMemory(user, domain))
                marks[user].set(domain);
            else if (domain != 0)
                marks[user].reset(domain);
}

void unsetAuditRightUser(BTYRQ_t_bitmap_user_right_PTA1D &marks, std::string_view identity, int domain) {
    const int user = findUser(identity);
    // An unknown user has the index -1, which must not reach marks; such a call changes nothing,
    // nor does one with a domain out of range.
    if (user >= 0 && management_rights::contains(domain)) marks[user].reset(domain);
}

bool isSetAuditRightUser(const BTYRQ_t_bitmap_user_right_PTA1D &marks, std::string_view identity,
                         int domain) {
    const int user = findUser(identity);
    // The order of the tests matters: marks is read only once both indices are known to lie inside
    // it.
    return user >= 0 && management_rights::contains(domain) && marks[user][domain];
}

void initMemoryDefaultStation(int station) { access_station_tb[station] = {"", "", 0}; }

void initMemoryStationTable() {
    for (int station = 0; station <= access_station_tb.highest(); ++station)
        initMemoryDefaultStation(station);
}

int findStation(std::string_view identity) {
    return first_index(access_station_tb, [&](auto &station) { return station.identity == identity; });
}

// A free station is one with an empty identity, as initMemoryDefaultStation leaves it. Searching
// for the empty text therefore gives the first free place, or -1 when the table is full.
int findFreeIdxStation() { return findStation(""); }

void initMemoryDefaultListUser(int list) { access_list_user_tb[list] = {}; }

void initMemoryListUserTable() {
    for (int list = 0; list <= access_list_user_tb.highest(); ++list) initMemoryDefaultListUser(list);
}

// The id 0 is turned away here, or the search would return a free place as if it were a list.
int findIdxListUser(int id) { return id == free_list ? -1 : index_of_list(id); }
int findFreeListUser() { return index_of_list(free_list); }

// Takes the first free place, and gives -1 for the id 0 or a full table. It does not look whether
// the id is in use: ask findIdxListUser first, or two places carry one id and only the first is
// found.
int createListUser(int id) {
    const int list = id == free_list ? -1 : findFreeListUser();
    if (list >= 0) access_list_user_tb[list].id = static_cast<std::int16_t>(id);
    return list;
}

bool isEmptyList(int list) { return std::ranges::none_of(access_list_user_tb[list].users, has_user); }

// Closes the gap at position and keeps the order: from A, B, C, position 1 leaves A, C. The last
// entry is emptied by hand, since the shift fills no place at the end; if position is the last,
// nothing shifts and that line alone removes the user.
void rebuildListUser(int list, int position) {
    auto &users = access_list_user_tb[list].users;
    std::shift_left(&users[position], users.end(), 1);
    users[users.highest()] = {};
}

int getNetwListUser(int id) {
    const management_user_list *list = list_of(id);
    // An unknown list answers 0, just as a list of type 0 does.
    return list == nullptr ? 0 : list->type;
}

// Only the first place counts: a list with the general entry further back is not a default list.
// An unknown list gives -1 and so false, here and in firstUserList.
bool isDefaultListUser(int id) { return findIdxUserInList(id, every_user) == 0; }
bool firstUserList(int id) { return findIdxUserInList(id, "") == 0; }

int countUserInList(int id) {
    const management_user_list *list = list_of(id);
    // Counts over the whole list, so gaps between users do no harm; the general entry counts as a
    // user.
    return list == nullptr ? 0 : static_cast<int>(std::ranges::count_if(list->users, has_user));
}

int findIdxUserInList(int id, std::string_view name) {
    const management_user_list *list = list_of(id);
    return list == nullptr ? -1
                           : first_index(list->users, [&](auto &entry) { return entry.username == name; });
}

// The name is written only when the answer is true. The position must lie within the list, as it
// is not checked.
bool getUserInList(int id, int position, std::string *name) {
    const management_user_list *list = list_of(id);
    if (list == nullptr || !has_user(list->users[position])) return false;
    *name = list->users[position].username.c_str();
    return true;
}

bool getFirstUserInList(int id, std::string *name) { return getUserInList(id, 0, name); }

// The name goes to the first place that is empty or holds the general entry: a list with only *
// becomes A, and B then goes behind it. A name that is already there is not noticed, and would
// stand twice.
user_insertion insertUserInList(int id, std::string_view name) {
    management_user_list *list = list_of(id);
    if (list == nullptr) return no_such_user_list;
    const int position = first_index(
        list->users, [](auto &entry) { return !has_user(entry) || entry.username == every_user; });
    if (position < 0) return user_list_full;
    list->users[position] = {name, false};
    return user_inserted;
}

// An entry still marked by the audit is emptied where it stands, so the others keep the positions
// by which isSetAuditUserInList asks for them. An unmarked one is removed and those behind it move
// up.
void releaseUserInList(int id, std::string_view name) {
    const int position = findIdxUserInList(id, name);
    if (position < 0) return;
    const int list = findIdxListUser(id);
    management_user_list::entry &entry = access_list_user_tb[list].users[position];
    if (entry.audit)
        entry = {};
    else
        rebuildListUser(list, position);
}

// A list that loses its last user here keeps its id and its place until cleanTheList frees them.
void releaseUserAllList(std::string_view name) {
    for (const management_user_list &list : access_list_user_tb)
        if (list.id != free_list) releaseUserInList(list.id, name);
}

void cleanTheList(int id) {
    const int list = findIdxListUser(id);
    // Resetting the list gives its place back for another id; a list that still has a user is left
    // alone.
    if (list >= 0 && isEmptyList(list)) initMemoryDefaultListUser(list);
}

void cleanAllList() {
    for (const management_user_list &list : access_list_user_tb)
        if (is_list_id(list.id)) cleanTheList(list.id);
}

// Marks the lists 1 to 8 that exist and each named user in them. Marks left on other entries are
// cleared in the same pass, so nothing remains of an earlier audit.
void initAuditListUser(BTYRQ_t_bitmap_list_user_PTA1D &marks) {
    marks.reset();
    for (management_user_list &list : access_list_user_tb) {
        if (is_list_id(list.id)) marks.set(list.id - 1);
        for (management_user_list::entry &entry : list.users)
            entry.audit = is_list_id(list.id) && has_user(entry);
    }
}

void unsetAuditListUser(BTYRQ_t_bitmap_list_user_PTA1D &marks, int id, std::string_view name) {
    if (is_list_id(id)) marks.reset(id - 1);
    // An empty name strikes off the list alone; searched for, it would match the first free entry.
    // The mark of the list goes even if the user is not found.
    const int position = name.empty() ? -1 : findIdxUserInList(id, name);
    if (position >= 0) list_of(id)->users[position].audit = false;
}

bool isSetAuditListUser(const BTYRQ_t_bitmap_list_user_PTA1D &marks, int id) {
    // The range is tested first, as the id 0 would ask for bit -1.
    return is_list_id(id) && marks[id - 1];
}

bool isSetAuditUserInList(int id, int position) {
    const management_user_list *list = list_of(id);
    return list != nullptr && list->users[position].audit;
}

namespace {

void ini_access_user_mngt() {
    desallocAccessUserTable();
    access_user_table row;
    load_rows(
        row, "ACUSER",
        [&] {
            int user;
            // The index is set even on failure, and its sign chooses between the two reports
            // below.
            if (allocAccessUserMngt(&user)) {
                user_at(user).identity = row.Identity;
                user_at(user).validity = byte(row.Validity);
            } else if (user < 0) {
                sgnalinc_data_inconsistent("ACUSER", "Full User table", row.Identity, {{"index"}});
            } else {
                sgnalinc_newtel("ACUSER", "pointer", "access_user_tb");
            }
        },
        [&] { sgnalinc_longjmp("ACUSER", "User Identity", row.Identity); });
}

void ini_access_user_right_mngt() {
    user_right_table row;
    load_rows(
        row, "URIGHT",
        [&] {
            // Rights are attached by identity, so the users must be loaded already. A row for an
            // unknown user is reported and skipped.
            const int user = findUser(row.Identity.c_str());
            if (user < 0)
                return sgnalinc_data_inconsistent("URIGHT", "Unknown User Identity", row.Identity,
                                                  {{"Domain", row.Domain}, {"index"}});
            // Both numbers are tested before use: the domain becomes an index and the right is
            // cast to an enumeration, which checks nothing.
            const int right = row.Right;
            if (right < 0 || right > highest_management_right || !management_rights::contains(row.Domain))
                return sgnalinc_data_inconsistent("URIGHT", "Bad Right", row.Identity,
                                                  {{"Domain", row.Domain}, {"Right", right}});
            user_at(user).rights[row.Domain] = static_cast<e_Domain_Mngt_Right>(right);
        },
        [&] { sgnalinc_longjmp("URIGHT", "User Identity", row.Identity); });
}

void ini_access_station_mngt() {
    initMemoryStationTable();
    access_station_table row;
    load_rows(
        row, "STATION",
        [&] {
            const int station = findFreeIdxStation();
            if (station < 0) return sgnalinc_data_inconsistent("STATION", "Full Station table", row.Identity);
            access_station_tb[station] = {row.Identity, row.Password, row.Liste};
        },
        [&] { sgnalinc_longjmp("STATION", "Station Identity", row.Identity); });
}

void ini_access_list_user_mngt() {
    initMemoryListUserTable();
    access_list_user_table row;
    load_rows(
        row, "LISTUSER",
        [&] {
            // Stored under the id 0, the list would look like a free place.
            if (row.Id_List == free_list)
                return sgnalinc_data_inconsistent("LISTUSER", "Bad List", row.Username,
                                                  {{"Id List", row.Id_List}});
            // The rows of a list share one place: the first row creates it, the later ones find
            // it. Each row sets the type again, so the last one read decides.
            int list = findIdxListUser(row.Id_List);
            if (list < 0) list = createListUser(row.Id_List);
            if (list < 0) return sgnalinc_data_inconsistent("LISTUSER", "Full List table", row.Id_List);
            access_list_user_tb[list].type = byte(row.Type);
            // The list exists by now, so only a lack of room can refuse the user.
            if (insertUserInList(row.Id_List, row.Username.c_str()) != user_inserted)
                sgnalinc_data_inconsistent("LISTUSER", "Full Liste User table", row.Id_List);
        },
        [&] { sgnalinc_longjmp("LISTUSER", "Id List", row.Id_List); });
}

}  // namespace

// Users come before rights, which are looked up by identity and would be lost with the old records
// if loaded first. Stations and lists depend on neither.
void ini_access_mngt() {
    ini_access_user_mngt();
    ini_access_user_right_mngt();
    ini_access_station_mngt();
    ini_access_list_user_mngt();
}
