#!/usr/bin/env bash
# Installs what is missing, builds everything and runs every test.
#
#   ./test.sh            the usual build, in build/
#   ./test.sh sanitize   with the address and undefined-behaviour sanitizers, in build-sanitize/
source "$(dirname "$0")/tools/prepare.sh"
install_packages g++ cmake ninja-build libgtest-dev
if [ "${1:-}" = sanitize ]; then
    directory=build-sanitize
    build $directory all -DBUILD_TESTING=ON -DSANITIZE=ON
else
    directory=build
    build $directory all -DBUILD_TESTING=ON
fi
ctest --test-dir $directory --output-on-failure --no-tests=error -j "$(nproc)"
