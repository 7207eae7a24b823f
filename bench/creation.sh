#!/usr/bin/env bash
# A whole French database beside the sqlite3 shell, which makes as many tables with the same columns, fills in as many
# rows and commits as often (journal mode WAL, synchronous NORMAL). They run in turn, nine times each; the least time of
# the processor counts, which a busy host lengthens least.
#
#   bench/creation.sh [BUILD_DIRECTORY]      fails when dbforge needs more than a fifth of the time, or 150 MB of memory
set -euo pipefail
programs=$(realpath "${1:-build}")
tools=$(realpath "$(dirname "$0")/../tools")
scratch=$(mktemp -d)
trap 'rm -rf "$scratch"' EXIT

fresh_root() {
    export KRV3_ROOT=$scratch/root
    cd "$scratch"
    rm -rf "$KRV3_ROOT"
    "$tools/make_root" "$KRV3_ROOT"
    cd "$KRV3_ROOT/KRV3data/mao"
}
create() { "$programs/dbforge" -country FR -create >/dev/null 2>&1 || [ $? = 1 ]; }

took() {  # command: milliseconds of the processor
    local TIMEFORMAT='%3U %3S'
    { time "$@" >/dev/null 2>&1; } 2>&1 | awk '{ print 1000 * ($1 + $2) }'
}
least() { printf '%s\n' "$@" | sort -n | head -1; }

fresh_root
(ulimit -v 150000 && create) && [ -f VERSION.dat ] || { echo "dbforge needs more than 150 MB"; exit 1; }

# What it made, as statements for the other.
{ "$programs/dbforge" -row -list || [ $? = 1 ]; } | awk '/^\ttable .* rows\)$/ { print "rows", $2, substr($3, 2) }' >"$scratch/made"
echo "SELECT * FROM SBDICTOP;" | "$programs/sqlrun" >>"$scratch/made"
awk '
    $1 == "rows" { rows[$2] = $3; next }
    {
        for (i = 1; i <= NF; ++i) { split($i, part, "="); is[part[1]] = part[2] }
        table = is["table_name"]
        if (!(table in columns)) order[++tables] = table
        columns[table] = columns[table] (columns[table] ? ", " : "") "\"" is["column_name"] "\""
        if (is["key_place"] > 0) keys[table] = keys[table] (keys[table] ? ", " : "") "\"" is["column_name"] "\""
        values[table] = values[table] (values[table] ? ", " : "") (is["type"] == 4 ? "\x27\x27" : is["key_place"] == 1 || !values[table] ? "ROW" : "0")
    }
    END {
        print "PRAGMA journal_mode=WAL; PRAGMA synchronous=NORMAL;"
        for (t = 1; t <= tables; ++t) {
            table = order[t]
            print "BEGIN; CREATE TABLE \"" table "\" (" columns[table] ");"
            split(values[table], around, "ROW")
            for (row = 0; row < rows[table]; ++row)
                print "INSERT INTO \"" table "\" VALUES (" around[1] row around[2] ");"
            if (table in keys) print "CREATE INDEX \"k_" table "\" ON \"" table "\" (" keys[table] ");"
            print "COMMIT;"
        }
    }' "$scratch/made" >"$scratch/statements.sql"

sqlite_creates() { sqlite3 "$scratch/sqlite.db" <"$scratch/statements.sql"; }
ours=() theirs=()
for _ in {1..9}; do
    fresh_root
    ours+=("$(took create)")
    rm -f "$scratch"/sqlite.db*
    theirs+=("$(took sqlite_creates)")
done
ours=$(least "${ours[@]}") theirs=$(least "${theirs[@]}")
awk '$1 == "rows" { ++tables; rows += $3 } END { printf "%d tables, %d rows: ", tables, rows }' "$scratch/made"
echo "dbforge $ours ms, sqlite3 $theirs ms"
[ $((5 * ours)) -le "$theirs" ]
