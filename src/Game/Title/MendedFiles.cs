using System.Globalization;
using Nerith.UI;

namespace Nerith.Title;

/// <summary>Tells the player once which files were damaged when the game started, and what became of them.</summary>
public static class MendedFiles
{
    /// <summary>
    /// The time of the copy from which the server on this device had to restore its players; null if they were sound.
    /// </summary>
    public static DateTime? RecordsAreOf { get; set; }

    public static Observable<Unit> Tell()
    {
        var texts = Found().ToList();
        RecordsAreOf = null;
        return texts.Count == 0 ? Observable.Return(Unit.Default)
            : Dialog.Instance.AddConfirmDialog(Word.MENDED_DIALOG_TITLE, string.Join("\n\n", texts));
    }

    static IEnumerable<string> Found()
    {
        if (RecordsAreOf is { } time)
            yield return string.Format(Word.MENDED_RECORDS, time.ToString("M月d日 H:mm", CultureInfo.InvariantCulture));
        var identity = Preferences.Secret.TakeDamage();
        if (identity == FileDamage.Restored)
            yield return Word.MENDED_IDENTITY;
        // The server on this device has found the account again.
        else if (identity == FileDamage.Lost)
            yield return Deployment.Current.IsLocal ? Word.REMADE_IDENTITY : Word.LOST_IDENTITY;
        var settings = Preferences.Game.TakeDamage();
        if (settings != FileDamage.None)
            yield return settings == FileDamage.Restored ? Word.MENDED_SETTINGS : Word.LOST_SETTINGS;
    }
}
