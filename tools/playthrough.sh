#!/bin/sh
# Plays the game without a display and saves screenshots in build/playthrough/NAME. The program must have been built.
#   playthrough.sh NAME [OPTION...]
cd "$(dirname "$0")/.." || exit
screenshots=build/playthrough/$1
shift
rm -rf "$screenshots"
mkdir -p "$screenshots"
$BINGO_WRAPPER "build/${BINGO_PRESET:-release}/playthrough" "$screenshots" "$@" 2> "$screenshots/log.txt" || {
  cat "$screenshots/log.txt" >&2
  exit 1
}
echo "Screenshots: $screenshots"
