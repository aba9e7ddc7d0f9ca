#!/bin/sh
# Fails if clang-format would change a source file. With --fix, reformats the files instead.
cd "$(dirname "$0")/.." || exit 2
mode="--dry-run --Werror"
[ "$1" != --fix ] || mode=-i
find src tools -name '*.h' -o -name '*.cpp' | xargs -P 8 -n 100 clang-format-19 $mode ||
  { echo "Run tools/check-format.sh --fix" >&2; exit 1; }
