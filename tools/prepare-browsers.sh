#!/bin/sh
# Installs the named browsers (chromium, firefox, webkit), and builds the web page and its host, for the scripts in
# tools/browser.
set -e
cd "$(dirname "$0")/.."
packages=
for browser; do
  case $browser in
    chromium)
      packages="$packages chromium"
      # Some systems, such as containers, allow no other sandbox. Chromium.mjs uses none as root.
      [ "$(id -u)" = 0 ] || packages="$packages chromium-sandbox"
      ;;
    firefox) packages="$packages firefox-esr xvfb" ;;
    webkit) packages="$packages webkit2gtk-driver xvfb" ;;
  esac
done
tools/install-packages.sh $packages
tools/build.sh release bingo_host
tools/build.sh browser page
