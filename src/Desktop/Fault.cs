using System.Runtime.InteropServices;
using Nerith.Engine;
using Nerith.Formats;
using Nerith.General;

namespace Nerith.Desktop;

/// <summary>
/// Says why the game cannot run and what to do, in a window and in the player's language. A player who starts it by a
/// double click sees no console; there the error stands in its own words.
/// </summary>
static class Fault
{
    const string Title = "Miravale を起動できません";
    const uint ErrorIcon = 0x10;

    public static void Tell(Exception error)
    {
        // An error in a static constructor comes wrapped.
        while (error is TypeInitializationException or AggregateException && error.InnerException is { } cause)
            error = cause;
        // For an unexpected error the console also has the stack trace.
        var isExpected = error is InvalidOperationException or InvalidDataException or IOException or UnauthorizedAccessException;
        Console.Error.WriteLine(isExpected ? error.Message : error);
        var text = Explain(error);
        // A window may be impossible, or have no Japanese letters.
        Console.Error.WriteLine($"\n{Title}\n{text}");
        try
        {
            Display.TellFault(Title, text);
        }
        catch (DllNotFoundException)
        {
            // The library that opens windows is what is missing. Windows has a message box without it.
            if (OperatingSystem.IsWindows())
                MessageBoxW(0, text, Title, ErrorIcon);
        }
    }

    [DllImport("user32", CharSet = CharSet.Unicode)]
    static extern int MessageBoxW(nint owner, string text, string title, uint kind);

    static string Explain(Exception error) => Hindrances.Find(error) switch
    {
        Hindrance.RunningAlready => "Miravale はすでに起動しています。\n開いているウィンドウをご確認ください。",
        Hindrance.RecordsInUse => "セーブデータが、ほかのプログラムで使用中です。\n少し待ってから、もう一度起動してください。",
        Hindrance.FullDisk => "ディスクの空き容量が不足しています。\n"
            + $"あと {MissingMegabytes} MB 以上の空きを作ってから、もう一度起動してください。\nセーブデータは失われていません。",
        Hindrance.DamagedRecords => "セーブデータが壊れていて、控えも見つかりませんでした。\n\n"
            + "バックアップがあれば、次のフォルダーに戻してください。\n"
            + $"はじめから遊ぶ場合は、このフォルダーを別の場所へ移してください。\n\n{DataFolder.Path}",
        Hindrance.NewerRecords => "セーブデータは、新しいバージョンの Miravale のものです。\n新しいバージョンの Miravale で起動してください。",
        Hindrance.NoGraphics => "画面を表示できませんでした。OpenGL 3.3 以上が必要です。\n"
            + $"グラフィックドライバーを更新してから、もう一度起動してください。\n\n{error.Message}",
        _ => error switch
        {
            _ when Disk.IsFullAt(DataFolder.Path) => Explain(new IOException().Because(Hindrance.FullDisk)),
            _ when Disk.IsRefusal(error) => "セーブデータのフォルダーに書き込めません。\n"
                + $"フォルダーのアクセス権をご確認ください。\n\n{DataFolder.Path}",
            DllNotFoundException when error.Message.Contains("fontconfig") =>
                "文字を表示するためのライブラリー fontconfig が見つかりません。\n"
                + "Ubuntu や Debian では、次の行を実行してから、もう一度起動してください。\n\n"
                + "Miravale needs the library fontconfig:\nsudo apt install libfontconfig1",
            DirectoryNotFoundException or FileNotFoundException or DllNotFoundException =>
                $"ゲームのファイルが足りません。\nMiravale のフォルダーを、もう一度まるごと展開してください。\n\n{error.Message}",
            _ => $"エラーが発生しました。もう一度起動してください。\n\n{error.Message}"
        }
    };

    /// <summary>What the player must free, so that an evening's records fit.</summary>
    static long MissingMegabytes =>
        Math.Max(DiskSpace.RoomForRecords - Math.Max(Disk.FreeSpaceAt(DataFolder.Path), 0), GameDefine.MiB) / GameDefine.MiB;
}
