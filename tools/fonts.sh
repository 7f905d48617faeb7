#!/usr/bin/env bash
# Makes content/Fonts from the system's fonts: the characters of a Japanese keyboard, and whatever else the content holds.
source "$(dirname "$0")/prepare.sh"
need fonts-noto-cjk fonts-noto-cjk-extra fonts-klee fonttools
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT

/usr/bin/python3 - "$work" <<'PYTHON'
import pathlib, sys

def characters(rows):
    found = set(map(chr, range(0x20, 0x250)))
    for row in rows:
        for cell in range(0xa1, 0xff):
            found.update(bytes([row, cell]).decode("euc_jp", "ignore"))
    for file in pathlib.Path("content").rglob("*"):
        if file.is_file():
            try:
                found.update(file.read_text("utf-8"))
            except UnicodeDecodeError:
                pass
    return "".join(sorted(character for character in found if character >= " "))

work = pathlib.Path(sys.argv[1])
work.joinpath("all").write_text(characters(range(0xa1, 0xf5)), "utf-8")
# Titles do without the rarer half of the characters.
work.joinpath("common").write_text(characters(range(0xa1, 0xd0)), "utf-8")
PYTHON

# The first font of each file is the Japanese one.
shrink() {
  pyftsubset "/usr/share/fonts/$1" --font-number=0 --text-file="$work/$2" --output-file="content/Fonts/$3" \
    --layout-features=ccmp,locl,kern,liga,calt,mark,mkmk,palt --no-hinting --name-IDs='*' --notdef-outline
}
shrink opentype/noto/NotoSansCJK-Regular.ttc all sans-400.otf
shrink opentype/noto/NotoSansCJK-Bold.ttc all sans-700.otf
shrink opentype/noto/NotoSerifCJK-Bold.ttc common serif-700.otf
# Names in letters.
shrink truetype/klee/KleeOne-SemiBold.ttf common hand-400.otf
