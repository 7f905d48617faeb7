/*
 * Keeps the evening's record: Note adds a diary line with the state of the player, and Remember
 * takes a picture and checks that the screen is legible.
 */
using System.Diagnostics;
using System.Text;
using Nerith.UI;

namespace Nerith.Game.Tests.Evening;

// What the player remembers of the evening: pictures, and what each step has taken.
sealed partial class Beginner
{
    const string Folder = "evening";

    static readonly string pictures = Path.Combine(ContentFolder.Built, "..", "pictures", Folder);

    readonly StringBuilder diary = new("played minutes | what | real seconds | level | power | stamina | Lume | Varcite\n");
    readonly Stopwatch sinceLastNote = Stopwatch.StartNew();
    readonly double begun = Time.UnscaledNow;

    void Note(string what)
    {
        var user = LocalUser.Instance;
        diary.AppendLine($"{(Time.UnscaledNow - begun) / 60:F1} | {what} | {sinceLastNote.Elapsed.TotalSeconds:F0} | {user.PlayerLv.CurrentValue} | "
            + $"{CharaMenuUtility.DeckPower(1)} | {user.Stamina.CurrentValue} | {user.Gold.CurrentValue} | {user.TotalCrystal}");
        // The whole diary is rewritten with each note, so a run that breaks off leaves everything
        // up to its last note.
        File.WriteAllText(Path.Combine(Directory.CreateDirectory(pictures).FullName, "diary.txt"), diary.ToString());
        sinceLastNote.Restart();
    }

    async Task Remember(string moment)
    {
        await player.Wait(0.7);
        (await player.Picture($"{Folder}/{moment}")).Dispose();
        // Checked after the picture is taken, so an illegible screen can still be looked at.
        Assert.Empty(Legibility.Faults());
    }
}
