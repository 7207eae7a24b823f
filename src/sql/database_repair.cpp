// The repairs. None of them gives up rows because of a read error, and none gives up commits without keeping
// the journal that has them.
#include <algorithm>
#include <cstdio>
#include <string>
#include <utility>

#include "sql/database.h"
#include "sql/dictionary.h"
#include "sql/sql.h"
#include "sql/table_file.h"

bool database::keep_journal() {
    std::string name = journal_.keep_copy(directory_);
    if (name.empty()) return false;
    kept_journal_ = {std::move(name), journal_.position(), journal_.checksum()};
    return true;
}

// Whether the last copy has all commits of a table. A run of repairs needs no other then, although its own
// commits make the journal longer.
bool database::is_kept(const std::string &table_name) const {
    if (kept_journal_.name.empty()) return false;
    journal known;
    known.open(directory_);
    std::string transaction;
    while (known.position() < kept_journal_.position && known.read(transaction)) continue;
    // Another journal may have taken the place of the one that was copied.
    if (known.position() != kept_journal_.position || known.checksum() != kept_journal_.checksum)
        return false;
    while (known.position() < journal_.position() && known.read(transaction)) {
        const auto changes = read_changes(transaction);
        if (!changes || std::any_of(changes->begin(), changes->end(), [&](const journal_change &change) {
                return change.table_name == table_name;
            }))
            return false;
    }
    return known.position() == journal_.position();
}

int database::mend_journal() {
    if (!journal_is_damaged()) return journal_.state() == journal::sound ? sql_done : sql_not_opened;
    if (const int code = lock_to_write()) return code;
    int code = sql_done;
    if (journal_.state() == journal::damaged) {
        if (keep_journal() && journal_.cut_damage())
            std::printf("The journal is damaged: the commits behind the damage are lost. It is kept as %s\n",
                        kept_journal_.name.c_str());
        else
            code = sql_not_written;
    }
    journal_.unlock();
    return code;
}

bool database::abandon(const std::string &table_name) {
    if (!is_kept(table_name) && !keep_journal()) return false;
    std::printf("The last commits of table %s are lost. The journal is kept as %s\n", table_name.c_str(),
                kept_journal_.name.c_str());
    changes_.push_back({change_action::abandoned, table_name});
    journalled_.erase(table_name);
    tables_.erase(table_name);
    return true;
}

bool database::abandon_if_unreplayable(const std::string &table_name) {
    const auto known = journalled_.find(table_name);
    return known == journalled_.end() || known->second != unreplayable || abandon(table_name);
}

int database::rebuild_index(const std::string &table_name) {
    int code = begin();
    const auto table = code == sql_done ? read(table_name, code) : nullptr;
    // Damage to another table keeps the journal, and with it the data files, as they are. A table of which it
    // says nothing has its rows in its file, also where the disk has no room for the others.
    if (code == sql_done &&
        ((journalled_.contains(table_name) && can_checkpoint() && !checkpoint()) ||
         !write_index_file(directory_, cvt_table_name_into_cql_file_name(table_name), *table)))
        code = sql_not_written;
    rollback();
    return code;
}

std::shared_ptr<const table_image> database::salvage(
    const std::shared_ptr<const table_definition> &definition) {
    const std::string &name = definition->table_name;
    if (begin() != sql_done || !changes_.empty()) return nullptr;
    int code;
    salvaged_forms_ = {{name, definition}};
    renew(name);
    const table_place *found = load(name, code);
    const table_place table = found ? *found : nullptr;
    const bool hopeless = journalled_.contains(name) && journalled_[name] == unreplayable;

    // What was salvaged is for the caller alone.
    salvaged_forms_.clear();
    renew(name);
    return hopeless && !abandon(name) ? nullptr : table;
}

int database::renew_dictionary(const std::vector<table_definition> &tables) {
    if (const int code = begin()) return code;
    table_forms forms;
    for (const table_definition &table : tables)
        forms[table.table_name] = std::make_shared<table_definition>(table);
    salvaged_forms_ = forms;
    tables_.clear();
    forget();
    catch_up();
    salvaged_forms_.clear();
    if (journal_.state() != journal::sound) {
        rollback();
        return sql_not_opened;
    }

    const std::string own_name(dictionary_name);
    create(dictionary_definition());
    for (const auto &[name, state] : std::map(journalled_)) {
        const bool hopeless = state == unreplayable || (state != gone && !forms.contains(name));
        if (name != own_name && hopeless && !abandon(name)) {
            rollback();
            return sql_not_written;
        }
    }

    table_image &dictionary = *tables_[own_name].rows;
    for (const table_definition &table : tables)
        if (may_have_rows(table.table_name))
            for (const std::string &row : dictionary_rows(table))
                put(dictionary, dictionary.end(), reinterpret_cast<const std::uint8_t *>(row.data()));

    // The next process reads the journal's earlier commits without a dictionary, so their tables follow the
    // new one whole. A damaged one must not look whole: its own repair finds its commits where they are.
    for (auto &[name, state] : journalled_) {
        if (state == in_file) state = in_memory;
        if (name == own_name || state != in_memory || tables_[name].rows->damage().found) continue;
        const table_image &table = *tables_[name].rows;
        note_replacement(change_action::created, name, table.numbering());
        if (table.end() > 0) changes_.push_back({change_action::changed_rows, name, 0, table.end()});
    }
    return sql_done;
}
