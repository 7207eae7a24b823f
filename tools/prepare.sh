# Sourced by the project's scripts: installs what building needs and is missing, then builds.
# shellcheck shell=bash
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

install_packages() {  # Debian packages
    local missing=() package
    for package in "$@"; do
        dpkg-query -W -f '${Status}' "$package" 2>/dev/null | grep -q '^install ok installed$' || missing+=("$package")
    done
    [ ${#missing[@]} -eq 0 ] && return
    local as_root=()
    if [ "$(id -u)" != 0 ]; then
        if ! command -v sudo >/dev/null; then
            echo "Missing packages: ${missing[*]}. Let an administrator run: apt-get install ${missing[*]}" >&2
            exit 1
        fi
        as_root=(sudo)
    fi
    echo "Installing ${missing[*]}"
    "${as_root[@]}" apt-get update -qq
    "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

# Says whose a tree is that somebody else has built, before cmake fails at each of its files.
check_owner() {
    local place
    for place in . "$@"; do
        if [ ! -e "$place" ] || [ -w "$place" ]; then continue; fi
        echo "$(realpath "$place") belongs to $(stat -c %U "$place"), and $(id -un) cannot write it: work in a copy" >&2
        exit 1
    done
}

build() {  # directory, target, cmake options...
    local directory=$1 target=$2 generator=() quiet=()
    shift 2
    check_owner "$directory" "$directory/CMakeCache.txt"
    [ -f "$directory/CMakeCache.txt" ] || generator=(-G Ninja)  # a directory keeps the generator that made it
    cmake -S . -B "$directory" "${generator[@]}" -DCMAKE_COMPILE_WARNING_AS_ERROR=ON "$@" >/dev/null
    if [ ! -t 1 ] && [ -f "$directory/build.ninja" ]; then quiet=(--quiet); fi  # a log needs the faults only
    # shellcheck disable=SC2086
    cmake --build "$directory" --parallel "$(nproc)" --target $target -- "${quiet[@]}"
}
