using System.Text;

namespace Nerith.Formats;

/// <summary>
/// The file "Master.strings": cues that have no sound of their own and play another's. Each line holds two paths of the
/// form bank/cue, first the borrower's. The borrower's bank then has no file, and the lender's is loaded under its
/// name.
/// </summary>
public sealed class CueNames
{
    readonly Dictionary<string, string> files = [];
    readonly Dictionary<string, string> cues = [];

    public static CueNames None { get; } = new();

    public static byte[] Write(IEnumerable<(string Borrower, string Lender)> paths) =>
        Encoding.UTF8.GetBytes(string.Concat(paths.Select(static pair => $"{pair.Borrower} {pair.Lender}\n")));

    public static CueNames Read(byte[] file)
    {
        var names = new CueNames();
        foreach (var line in Encoding.UTF8.GetString(file).Split('\n'))
            if (line.Split(' ', '/') is [var bank, var cue, var lendingBank, var lendingCue])
            {
                names.files[bank] = lendingBank;
                names.cues[cue] = lendingCue;
            }
        return names;
    }

    public string FileOf(string bank) => files.GetValueOrDefault(bank, bank);

    public string CueOf(string cue) => cues.GetValueOrDefault(cue, cue);
}
