# Makes a fresh Debian or Ubuntu machine ready: what the game draws, writes and sounds with comes from the system.
# Sourced by the commands beside the README. On other systems it installs nothing.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

command -v dotnet >/dev/null || { echo "The .NET 10 SDK is missing: https://dot.net" >&2; exit 1; }

# The commands read what the SDK says, which would otherwise speak the machine's language.
export DOTNET_CLI_UI_LANGUAGE=en

need() {
  command -v apt-get >/dev/null || return 0
  local installed missing=() as_root=()
  installed=$(dpkg-query -W -f '${Package} ${db:Status-Status}\n' "$@" 2>/dev/null || true)
  for package in "$@"; do
    [[ $installed == *"$package installed"* ]] || missing+=("$package")
  done
  [ ${#missing[@]} -gt 0 ] || return 0
  echo "Installing from the system's packages: ${missing[*]}"
  [ "$(id -u)" = 0 ] || as_root=(sudo)
  "${as_root[@]}" apt-get update -qq
  DEBIAN_FRONTEND=noninteractive "${as_root[@]}" apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

# Builds, and says no more than what is wrong and how far long work is: build [PROJECT] [OPTION…]
build() {
  [ -e build/content/Public/catalog ] ||
    echo "The first build takes about four minutes: first the program, then figures, stages, pictures and sounds."
  local line told=
  # Line by line, so that one sees at once how far it is: some kinds of awk wait for more to read.
  LC_ALL=C.UTF-8 dotnet build "$@" -c Release -v minimal -tl:off --nologo | while IFS= read -r line; do
    case $line in
      "Build FAILED"* | "Build succeeded"*) told=yes ;;
      *": error "* | *": warning "*) [ "$told" ] || printf '%s\n' "$line" ;;
      *" -> "* | *"Restored "* | *"Determining projects"* | *"up-to-date for restore"*) ;;
      *[![:space:]]*) [ "$told" ] || printf '%s\n' "$line" ;;
    esac
  done
}

need libegl1 libgl1 libgl1-mesa-dri libxext6 libxcursor1 libxi6 libxrandr2 libpulse0 fontconfig fonts-noto-cjk fonts-noto-cjk-extra
