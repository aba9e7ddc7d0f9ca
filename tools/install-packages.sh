#!/bin/sh
# Installs those of the named Debian packages that are missing.
set -e
installed=$(dpkg-query -W -f='${db:Status-Status} ${Package}\n' "$@" 2>/dev/null | sed -n 's/^installed //p')
missing=$(printf '%s\n' "$@" | grep -vxF "$installed" || true)
[ -n "$missing" ] || exit 0
command -v apt-get >/dev/null || { echo "Please install the equivalents of these Debian packages:" $missing; exit 1; }
root=
[ "$(id -u)" = 0 ] || root=sudo
echo "Installing" $missing
{ $root apt-get update && $root apt-get install -y --no-install-recommends $missing; } >&2 || {
  echo "Could not install them. Please install these packages by hand, then try again:" $missing
  exit 1
}
