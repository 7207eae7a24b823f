#!/usr/bin/env bash
# Installs what is missing, builds the programs, creates a French database and checks it.
source "$(dirname "$0")/tools/prepare.sh"
install_packages g++ cmake ninja-build
echo "Building dbforge, dbaudit and sqlrun"
[ -x build/dbaudit ] || echo "    (the first time this takes about $((10 / $(nproc) + 1)) minutes)"
testing=()
[ -f build/CMakeCache.txt ] || testing=(-DBUILD_TESTING=OFF)  # what test.sh has set up stays
build build "dbforge dbaudit sqlrun" "${testing[@]}"
programs=$PWD/build

# A root of its own: nothing else of this host is written.
home=quickstart-database
export KRV3_ROOT=$PWD/$home
rm -rf "$home"
tools/make_root "$home"
cd "$home/KRV3data/mao"

fail() {
    echo "$1" >&2
    exit 1
}

# An option ends with 1 whatever became of it: only a complete database has a version, and a listing without errors.
"$programs/dbforge" -country FR -create >"$KRV3_ROOT/creation.log" 2>&1 || true
counts=$("$programs/dbforge" -row -list 2>&1 || true)
if [ ! -s VERSION.dat ] || ! grep -q '^Right database dictionary' <<<"$counts"; then
    fail "The database could not be created: see $home/creation.log"
fi
tables=$(grep -c ' rows)$' <<<"$counts")
rows=$(awk -F'[( ]' '/ rows\)$/ { sum += $(NF - 1) } END { print sum }' <<<"$counts")
echo "Created a French database with $tables tables and $rows rows in $home/KRV3data/mao"

# The check refuses the super-user; nobody borrows his access to the files.
as_user=()
if [ "$(id -u)" = 0 ]; then
    as_user=(setpriv --reuid 65534 --regid 65534 --clear-groups
        --inh-caps +dac_override --ambient-caps +dac_override --)
fi
"${as_user[@]}" "$programs/dbaudit" >"$KRV3_ROOT/check.log" 2>&1 || fail "The check failed: see $home/check.log"
incidents=$(grep -a -o 'ERROR [0-9]* : .*' "$KRV3_ROOT/check.log" || true)
first_check='^ERROR 251 : FILE config\.mao errno=2 open$'  # in a database that was in use it tells of a loss
if grep -v -E -f "$programs/../tools/new_database_lines" -e "$first_check" <<<"$incidents" | grep .; then
    fail "A new database should not give the lines above ($home/check.log)"
fi
echo "Checked it: its $(grep -c . <<<"$incidents") lines are those of every new database, which has no voice guides and host files yet"
echo "    (they are in $home/check.log; docs/manual.md explains them)"
echo "To look inside:"
printf '    (export KRV3_ROOT=%q; cd "$KRV3_ROOT/KRV3data/mao" && %q dump IPDOMAIN)\n' "$KRV3_ROOT" "$programs/dbforge"
