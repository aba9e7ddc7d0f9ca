#!/bin/sh
# Runs the long checks in parallel: a day of play, the web page in other browsers, its music, interrupted purchases, the
# random player with several seeds, and each fuzzer for a minute.
# BINGO_SEEDS chooses the seeds, as in BINGO_SEEDS="7 8 9". Each check writes its output to build/long/NAME.txt.
# With an argument (day, seed-7 or jsonFuzz, for example), runs only that check, without building.
set -e
cd "$(dirname "$0")/.."
results=$PWD/build/long
export ASAN_SYMBOLIZER_PATH=/usr/bin/llvm-symbolizer-19 UBSAN_OPTIONS=halt_on_error=1:print_stacktrace=1

# play PRESET OPTION... lets a test play the game, which may hang
play() {
  program=build/$1/game_test
  shift
  timeout --foreground 1h "$program" --gtest_also_run_disabled_tests "$@"
}

# run_check day | firefox | webkit | purchases | music | seed-N | NAMEFuzz
run_check() {
  case $1 in
    day) play release --gtest_filter='DayOfPlayTest.*' ;;
    firefox | webkit) timeout 1h node tools/browser/check.mjs "$1" ;;
    purchases) timeout 1h node tools/browser/checkPurchases.mjs ;;
    music) timeout 1h node tools/browser/listen.mjs ;;
    seed-*) play san --gtest_filter='RandomPlayerTest.*' --gtest_random_seed="${1#seed-}" ;;
    *)
      mkdir -p "build/fuzz/corpus/$1"
      "build/fuzz/$1" -max_total_time=60 -timeout=20 -artifact_prefix="$results/$1-" "build/fuzz/corpus/$1"
      ;;
  esac
}

if [ $# = 1 ]; then
  mkdir -p "$results"
  if run_check "$1" >"$results/$1.txt" 2>&1; then
    echo "passed: $1"
    exit 0
  fi
  echo "FAILED: $1, see build/long/$1.txt"
  exit 1
fi

echo "Building"
tools/build.sh release game_test
tools/build.sh san game_test
tools/build.sh fuzz fuzzers
status=0
tools/prepare-browsers.sh chromium firefox webkit || status=1 # the other checks can do without
rm -rf "$results"

{ # the longest first
  printf '%s\n' day purchases firefox webkit music
  printf 'seed-%s\n' ${BINGO_SEEDS:-$(seq 32)}
  find src -name '*Fuzz.cpp' -exec basename {} .cpp \;
} | xargs -n 1 -P "$(nproc)" tools/check-long.sh || status=1
echo "The random player reached:" $(sed -n 's/^Reached: //p' "$results"/seed-*.txt | tr ' ' '\n' | sort -u)
[ $status = 0 ] && echo "All long checks passed"
