#!/bin/sh
# Fails if a source includes a higher layer or tier (see docs/guide.md), unless tools/layer-exceptions.txt allows it.
# Tests, benchmarks and fuzzers may include anything.
cd "$(dirname "$0")/../src" || exit 2
find runtime protocol host game -name '*.h' -o -name '*.cpp' | grep -vE '(Test|Benchmark|Fuzz)\.(h|cpp)$' | sort |
  xargs grep -nE '^#include "[a-z]+/' | awk -F'[:"]' '
  function layer(path) { sub(/\/.*/, "", path); return path }
  # Every tier may use the headers at the root of game/, so they count as tier 1. Their sources may use every tier.
  function tier(path) {
    if (path ~ /^game\/(features|session)\// || path ~ /^game\/[^\/]*\.cpp$/) return 3
    return path ~ /^game\/ui\// ? 2 : 1
  }
  function fail(message) { print message; failed = 1 }
  BEGIN {
    uses["protocol"] = "runtime"
    uses["host"] = uses["game"] = "runtime protocol"
    while ((getline line < "../tools/layer-exceptions.txt") > 0)
      if (line !~ /^#/ && split(line, word, / +/) > 0) {
        if (word[1] !~ /\.cpp$/ || word[3] == "") fail("layer-exceptions.txt: needs a .cpp file, a header and a reason: " line)
        unused[word[1] " " word[2]] = allowed[word[1] " " word[2]] = 1
      }
  }
  {
    from = layer($1); to = layer($4)
    if (from != to) {
      if (!index(uses[from], to)) fail("src/" $1 ":" $2 ": " from " must not include " $4)
    } else if (from == "game" && tier($4) > tier($1)) {
      if (($1 " " $4) in allowed) delete unused[$1 " " $4]
      else fail("src/" $1 ":" $2 ": tier " tier($1) " must not include " $4 " (tier " tier($4) ")")
    }
  }
  END {
    for (exception in unused) fail("layer-exceptions.txt: no longer needed: " exception)
    exit failed
  }'
