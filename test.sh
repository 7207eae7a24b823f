#!/usr/bin/env bash
# Installs what is missing, builds everything and runs every test.
#
#   ./test.sh            the usual build, in build/
#   ./test.sh sanitize   with the address and undefined-behaviour sanitizers, in build-sanitize/
#   ./test.sh clang      compiles the programs alone, with another compiler, in build-clang/
source "$(dirname "$0")/tools/prepare.sh"
if [ "${1:-}" = clang ]; then
    install_packages clang cmake ninja-build
    # Without the precompiled header, which hides that a file lacks an include.
    CXX=clang++ build build-clang "dbforge dbaudit sqlrun" -DBUILD_TESTING=OFF -DCMAKE_BUILD_TYPE=Unoptimized \
        -DCMAKE_DISABLE_PRECOMPILE_HEADERS=ON
    exit
fi
install_packages g++ cmake ninja-build libgtest-dev
if [ "${1:-}" = sanitize ]; then
    directory=build-sanitize
    build $directory all -DBUILD_TESTING=ON -DSANITIZE=ON
else
    directory=build
    build $directory all -DBUILD_TESTING=ON
fi
ctest --test-dir $directory --output-on-failure --no-tests=error -j "$(nproc)"
