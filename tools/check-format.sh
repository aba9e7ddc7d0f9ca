#!/bin/sh
# Fails if clang-format would change a source file, or if a file of the web page has invalid syntax or another layout than
# the rest. With --fix, reformats the C++ files instead.
cd "$(dirname "$0")/.." || exit 2
mode="--dry-run --Werror"
[ "$1" != --fix ] || mode=-i
status=0
find src tools -name '*.h' -o -name '*.cpp' | xargs -P 8 -n 100 clang-format-19 $mode ||
  { echo "Run tools/check-format.sh --fix" >&2; status=1; }

# clang-format can't keep the usual layout of JavaScript's nested functions.
command -v node >/dev/null || tools/install-packages.sh nodejs || exit 2 # the desktop build doesn't
find src tools -name '*.js' -o -name '*.mjs' | xargs -n 1 node --check || status=1
find src tools -name '*.js' -o -name '*.mjs' -o -name '*.css' | xargs awk '
  function fail(message) { print FILENAME ":" FNR ": " message; failed = 1 }
  { match($0, /^ */) }
  /\t/ { fail("a tab") }
  /[ \t\r]$/ { fail("a space at the end of the line") }
  length($0) > 130 { fail("more than 130 characters") }
  RLENGTH % 4 && $1 !~ /^\*/ { fail("indented by " RLENGTH " spaces, not by a multiple of 4") }
  FILENAME ~ /css$/ && !/^(.*[{,]| *}| *[a-z-]+: .*;( \/\*.*\*\/)?|\/\*.*\*\/|)$/ { fail("neither a selector nor a declaration") }
  END { exit failed }' >&2 || status=1
exit $status
