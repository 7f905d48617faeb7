using System.Diagnostics;
using System.Runtime.InteropServices;

// Starts the game. When somebody has moved this program alone, it says so, because Windows would show nothing at all.
const uint errorIcon = 0x10;
var game = Path.Combine(AppContext.BaseDirectory, "game", "miravale.exe");
if (File.Exists(game))
{
    Process.Start(new ProcessStartInfo(game, args));
    return 0;
}
MessageBoxW(0, "「game」フォルダーが見つかりません。\n\n"
    + "Miravale.exe は、もとのフォルダーに置いたまま起動してください。\nデスクトップに置くときは、ショートカットを作成してください。",
    "Miravale を起動できません", errorIcon);
return 1;

[DllImport("user32", CharSet = CharSet.Unicode)]
static extern int MessageBoxW(nint owner, string text, string title, uint kind);
