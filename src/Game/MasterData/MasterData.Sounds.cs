/*
 * Builds two lookup tables that need none of the downloaded files: sounds from the values of
 * eSoundIDs, guide lines from the program's own text table. Each table pairs a function that makes
 * its rows with the key by which the getters look them up. The Create methods fill the rows of the
 * sound table and also serve callers that need a row of their own.
 */
using static Nerith.General.SoundDefine;
using static Nerith.General.TutorialVoiceDefine;

namespace Nerith.General;

/// <summary>The rows of music, effects and the tutorial's guide, which the client knows without any download.</summary>
public sealed partial class MasterData
{
    const int FirstMusic = 1001, FirstEffect = 10001;

    static readonly BuiltTable<MSoundData> sounds = new(SoundDataList, static row => row.Id);
    static readonly BuiltTable<MTutorialVoiceData> tutorialVoices = new(ReadTutorialVoices, static row => row.id);

    public static MSoundData? GetMSound(int id) => sounds[id];
    /// <summary>
    /// SoundDataList makes a row for each declared value, and the ! relies on that; a number merely
    /// cast to the enum may have none.
    /// </summary>
    public static MSoundData GetMSound(eSoundIDs id) => sounds[(int)id]!;
    public static IEnumerable<MSoundData> GetMSoundAllDatas() => sounds.Rows;

    public static MTutorialVoiceData? GetMTutorialVoice(int id) => tutorialVoices[id];
    public static IEnumerable<MTutorialVoiceData> GetMTutorialVoiceAllDatas() => tutorialVoices.Rows;
    public static IReadOnlyList<MTutorialVoiceData> TutorialVoiceDataList() => tutorialVoices.Rows;

    /// <summary>A new row whose name is the line's text; its voice name is empty if the line is only shown.</summary>
    public static MSoundData? GetMTutorialVoiceFromTag(TutorialVoiceTag tag) =>
        tutorialVoices[(int)tag] is { } line
            ? CreateTutorialSoundData(line.id, (int)tag, line.text, line.voice_name, line.sheet_name) : null;

    public static MSoundData CreateSoundData(int id, int heroineId, string name, string voiceName, int cueSheetId,
        string cueSheet) =>
        CreateSoundData(id, heroineId, 0, 0, name, voiceName, cueSheetId, cueSheet);

    public static MSoundData CreateSoundData(
        int id, int heroineId, int tag, int param, string name, string voiceName, int cueSheetId, string cueSheet) => new()
    {
        Id = id, HeroineId = heroineId, Tag = tag, Param = param, Name = name,
        VoiceName = voiceName, CueSheetId = cueSheetId, CueSheet = cueSheet
    };

    public static MSoundData CreateTutorialSoundData(int id, int tag, string name, string voiceName, string cueSheet) =>
        CreateSoundData(id, 0, tag, 0, name, voiceName, 0, cueSheet);

    /// <summary>
    /// Row 1 doesn't come from the enum. For the others, the cue sheet id counts from the start of
    /// their range: 1003 gives 1003 − 1001 = 2, and 10005 gives 10005 − 10001 = 4.
    /// </summary>
    static IReadOnlyList<MSoundData> SoundDataList() =>
    [
        CreateSoundData(1, 0, "voice_name", "", 0, ""),
        .. from cue in Enum.GetValues<eSoundIDs>()
           let id = (int)cue
           select CreateSoundData(id, 0, "", cue.ToString(), id - (id < FirstEffect ? FirstMusic : FirstEffect),
               cue.CueSheet())
    ];

    /// <summary>
    /// A line holds the id, the voice name and then the text, so it needs at least two words. A
    /// voice name of - becomes empty, and the text is joined again with single blanks.
    /// </summary>
    static IReadOnlyList<MTutorialVoiceData> ReadTutorialVoices() =>
    [
        .. from line in TableText.Lines("tutorial_voices")
           let id = int.Parse(line[0])
           select new MTutorialVoiceData(id, $"{(TutorialVoiceTag)id}", string.Join(' ', line[2..]),
               line[1].TrimStart('-'), "Tutorial")
    ];
}
