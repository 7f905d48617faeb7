# Makes a fresh Debian or Ubuntu machine ready: what the game draws and writes with comes from the system.
# Sourced by the commands beside the README. On other systems it changes nothing.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

command -v dotnet >/dev/null || { echo "The .NET 10 SDK is missing: https://dot.net" >&2; exit 1; }

if command -v apt-get >/dev/null; then
  missing=()
  for package in libegl1 libgl1 libgl1-mesa-dri fontconfig fonts-noto-cjk fonts-noto-cjk-extra; do
    dpkg -s "$package" >/dev/null 2>&1 || missing+=("$package")
  done
  if [ ${#missing[@]} -gt 0 ]; then
    echo "Installing from the system's packages: ${missing[*]}"
    as_root=()
    [ "$(id -u)" = 0 ] || as_root=(sudo)
    "${as_root[@]}" apt-get update -qq
    DEBIAN_FRONTEND=noninteractive "${as_root[@]}" apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
  fi
fi
