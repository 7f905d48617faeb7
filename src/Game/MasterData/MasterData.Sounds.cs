using static Nerith.General.SoundDefine;

namespace Nerith.General;

/// <summary>The rows of music and effects, which the client knows without any download.</summary>
public sealed partial class MasterData
{
    const int FirstMusic = 1001, FirstEffect = 10001;

    static readonly BuiltTable<MSoundData> sounds = new(SoundDataList, static row => row.Id);

    public static MSoundData? GetMSound(int id) => sounds[id];
    public static MSoundData GetMSound(eSoundIDs id) => sounds[(int)id]!;
    public static IEnumerable<MSoundData> GetMSoundAllDatas() => sounds.Rows;

    public static MSoundData CreateSoundData(int id, int heroineId, string name, string voiceName, int cueSheetId, string cueSheet) =>
        CreateSoundData(id, heroineId, 0, 0, name, voiceName, cueSheetId, cueSheet);

    public static MSoundData CreateSoundData(
        int id, int heroineId, int tag, int param, string name, string voiceName, int cueSheetId, string cueSheet) => new()
    {
        Id = id, HeroineId = heroineId, Tag = tag, Param = param, Name = name,
        VoiceName = voiceName, CueSheetId = cueSheetId, CueSheet = cueSheet
    };

    public static MSoundData CreateTutorialSoundData(int id, int tag, string name, string voiceName, string cueSheet) =>
        CreateSoundData(id, 0, tag, 0, name, voiceName, 0, cueSheet);

    static IReadOnlyList<MSoundData> SoundDataList() =>
    [
        CreateSoundData(1, 0, "voice_name", "", 0, ""),
        .. from cue in Enum.GetValues<eSoundIDs>()
           let id = (int)cue
           select CreateSoundData(id, 0, "", cue.ToString(), id - (id < FirstEffect ? FirstMusic : FirstEffect), cue.CueSheet())
    ];
}
