/*
 * Plans one step per bank of sounds, whose cues are rendered to Vorbis when the step's action
 * runs. Plan groups the effect cues by sheet and takes the voice sheets from voices.txt, which it
 * must read at once to know them. Both kinds go through Bank, which differs for them just in the
 * function that turns a cue and a Foley into bytes.
 */
using Nerith.Makers.Content;

namespace Nerith.Makers.Sounds;

/// <summary>Makes the banks of effects from Sounds/Effects, and those of the voices from Sounds/voices.txt.</summary>
public sealed class CueMaker : IContentMaker
{
    /// <summary>Sounds that are heard before the download are also shipped with the program.</summary>
    static readonly string[] comesWithTheProgram = ["TitleSE", VoiceLibrary.TitleCalls];

    public IReadOnlyList<string> Code =>
        ["Sounds/Signal", "Sounds/Vorbis", "Sounds/Instruments", "Sounds/Cues", "/Protocol/Sounds"];

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var folder = Path.Combine(content, "Sounds");
        if (!Directory.Exists(folder))
            yield break;
        var sounds = Path.Combine(folder, "Effects", "sounds.txt");
        var rules = Path.Combine(folder, "Effects", "cues.txt");
        // Parsed when the first effect bank is rendered, then shared by the others.
        var effects = new Lazy<SoundLibrary>(() => new SoundLibrary(sounds, rules));
        // SoundLibrary cuts names by position, so the prefix matters: "se_0004_btl_hit" gives
        // number 4 and name "btl_hit".
        var effectCues = Enum.GetValues<SoundDefine.eSoundIDs>().Where(id => id.ToString().StartsWith("se_"));
        foreach (var sheet in effectCues.GroupBy(id => id.CueSheet(), id => id.ToString()))
            yield return Bank(build, sheet.Key, [.. sheet], [rules, sounds], (cue, foley) => effects.Value.Make(cue, foley));

        var source = Path.Combine(folder, "voices.txt");
        var voices = new VoiceLibrary(source);
        foreach (var (sheet, cues) in voices.Sheets)
            yield return Bank(build, sheet, [.. cues.Keys], [source], (cue, foley) => cues[cue].Make(foley));
    }

    static ContentStep Bank(string build, string sheet, string[] cues, string[] sources, Func<string, Foley, byte[]> make)
    {
        var bank = BankWriter.BankPath(build, sheet);
        // Empty for other sheets, so the last Zip below yields nothing.
        string[] clips = comesWithTheProgram.Contains(sheet)
            ? [.. cues.Select(cue => BankWriter.ClipPath(build, sheet, cue))] : [];
        return new ContentStep(sources, [bank, .. clips], () =>
        {
            var foley = new Foley();
            // A list, because bank and clips both go through it; a lazy query would render shipped
            // cues twice.
            var oggs = cues.Select(cue => make(cue, foley)).ToList();
            BankWriter.Write(bank, cues.Zip(oggs));
            foreach (var (clip, ogg) in clips.Zip(oggs))
                File.WriteAllBytes(clip, ogg);
        });
    }
}
