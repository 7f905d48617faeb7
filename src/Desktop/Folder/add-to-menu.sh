#!/bin/sh
# Adds Miravale with its icon to the system's list of programs, for this user and this place of the folder.
set -e
game=$(cd "$(dirname "$0")" && pwd)
folder=$(dirname "$game")
menu=${XDG_DATA_HOME:-$HOME/.local/share}/applications
mkdir -p "$menu"
# What a quoted argument must escape there: first for the command line, then for the file.
program=$(printf '%s' "$folder/Miravale" | sed 's/[\\"`$]/\\&/g; s/\\/\\\\/g; s/%/%%/g')
cat >"$menu/miravale.desktop" <<END
[Desktop Entry]
Type=Application
Name=Miravale
GenericName=Role-playing game
GenericName[ja]=ロールプレイングゲーム
Exec="$program"
Icon=$game/build/content/Pictures/Icon/miravale.png
Categories=Game;RolePlaying;
StartupWMClass=miravale
Terminal=false
END
echo "$menu/miravale.desktop"
