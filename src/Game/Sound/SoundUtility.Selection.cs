/*
 * Filters rows down to those that fit an occasion and draws one at random. The rows come from the
 * table of a kind or from the caller; alternatively an id is drawn from a list and then looked up.
 * These paths meet in GetRandom, and where nothing fits the result is null. The Play variants hand
 * the chosen row to PlayVoice, while the others only return it.
 */
using static Nerith.General.SoundDefine;
using Rows = System.Collections.Generic.IEnumerable<Nerith.Master.MasterData2.Types.MSoundData>;
using Rule = System.Func<Nerith.Master.MasterData2.Types.MSoundData, bool>;

namespace Nerith.General;

/// <summary>
/// Picks one of the lines that fit an occasion. Every pick draws one number from the game's generator.
/// </summary>
public static partial class SoundUtility
{
    /// <summary>
    /// An unlisted kind gives null, which the pickers treat like an empty table. Dressroom rows
    /// have a type of their own and are converted lazily, while the picker enumerates them.
    /// </summary>
    public static Rows? GetKindSounds(SoundKinds kind) => kind switch
    {
        SoundKinds.Common => MasterData.GetMSoundAllDatas(),
        SoundKinds.Battle => MasterData.GetMBattleVoiceAll(),
        SoundKinds.Dating => MasterData.GetMDatingVoiceAll(),
        SoundKinds.Gacha => MasterData.GetMGachaVoiceAll(),
        SoundKinds.Home => MasterData.GetMHomeVoiceAll(),
        SoundKinds.Lesson => MasterData.GetMTrainingVoiceAll(),
        SoundKinds.Reward => MasterData.GetMRewardVoiceAll(),
        SoundKinds.Dressroom => MasterData.GetMDressroomVoiceAll().Select(Convert),
        _ => null
    };

    public static MSoundData Convert(MDressroomVoice voice) => MasterData.CreateSoundData(
        voice.Id, voice.HeroineId, voice.Tag, voice.Param, voice.Name, voice.VoiceName, voice.CueSheetId, voice.CueSheet);

    /// <summary>
    /// A lazy query is copied to a list first, because the pick needs a count. Null or empty input
    /// draws no number and gives the default: null for a row, but 0 for an int, which OneOf relies
    /// on.
    /// </summary>
    public static T? GetRandom<T>(IEnumerable<T>? list) =>
        (list as IReadOnlyList<T> ?? list?.ToList()) is { Count: > 0 } choices ? Chance.Game.Pick(choices) : default;

    /// <summary>Whether a line needs no particular circumstance.</summary>
    public static bool SimpleSoundData(MSoundData row) => row.Param == 0;

    /// <summary>
    /// Passed as the narrowing rule, this turns "no row fits" into null instead of a fallback line.
    /// </summary>
    public static bool AllReject(MSoundData row) => false;

    /// <summary>
    /// Narrows the rows by one rule after the other. At a rule that leaves none, <paramref name="narrow"/> takes its
    /// place and is the last.
    /// </summary>
    public static MSoundData? RandomSoundData(Rows? voices, Rule? narrow = null, params Rule[] predicates)
    {
        // Always a copy, since RemoveAll below would otherwise delete rows from the caller's list.
        var candidates = voices?.ToList() ?? [];
        foreach (var predicate in predicates)
        {
            // The fallback draws from the rows that passed the earlier rules, not from the full
            // input. With Params 0, 0 and 3, a rule for 3 leaves one row; a rule for 5 leaves
            // none, so SimpleSoundData as the narrowing rule offers the two rows with 0. If that
            // rule matches nothing either, the result is null.
            if (!candidates.Any(predicate))
                return GetRandom(narrow is null ? candidates : candidates.Where(narrow));
            candidates.RemoveAll(row => !predicate(row));
        }
        return GetRandom(candidates);
    }

    /// <summary>
    /// A random line for an occasion, of one heroine if she is named. If a circumstance is given, a line for it is
    /// preferred; otherwise a line without a circumstance is taken.
    /// </summary>
    public static MSoundData? RandomSoundData(Rows? voices, eSoundTags tag, int? heroineId = null, int? param = null)
    {
        var fitting = voices?.Where(row => row.Tag == (int)tag && (heroineId is null || row.HeroineId == heroineId));
        // Without a param the draw covers all fitting rows, whatever their Param.
        return param is null ? GetRandom(fitting) : RandomSoundData(fitting, SimpleSoundData, row => row.Param == param);
    }

    public static MSoundData? RandomSoundData(SoundKinds kind, Rule? narrow, params Rule[] predicates) =>
        RandomSoundData(GetKindSounds(kind), narrow, predicates);

    public static MSoundData? RandomSoundData(SoundKinds kind, eSoundTags tag, int? heroineId = null,
        int? param = null) =>
        RandomSoundData(GetKindSounds(kind), tag, heroineId, param);

    public static iSound? RandomVoicePlay(Rows? voices, Rule? narrow, params Rule[] predicates) =>
        PlayVoice(RandomSoundData(voices, narrow, predicates));

    public static iSound? RandomVoicePlay(Rows? voices, eSoundTags tag, int? heroineId = null, int? param = null) =>
        PlayVoice(RandomSoundData(voices, tag, heroineId, param));

    public static MSoundData? GetRandomSound(IEnumerable<int>? idList) => OneOf(idList, MasterData.GetMSound);
    public static MSoundData? GetRandomBattleVoice(IEnumerable<int>? idList) => OneOf(idList, MasterData.GetMBattleVoice);
    public static MSoundData? GetRandomDateVoice(IEnumerable<int>? idList) => OneOf(idList, MasterData.GetMDatingVoice);
    public static MSoundData? GetRandomGachaVoice(IEnumerable<int>? idList) => OneOf(idList, MasterData.GetMGachaVoice);
    public static MSoundData? GetRandomHomeVoice(IEnumerable<int>? idList) => OneOf(idList, MasterData.GetMHomeVoice);
    public static MSoundData? GetRandomDressroomVoice(IEnumerable<int>? idList) => GetRandomHomeVoice(idList);

    public static iSound? RandomBattleVoicePlay(IEnumerable<int>? idList) => PlayVoice(GetRandomBattleVoice(idList));
    public static iSound? RandomDateVoicePlay(IEnumerable<int>? idList) => PlayVoice(GetRandomDateVoice(idList));
    public static iSound? RandomGachaVoicePlay(IEnumerable<int>? idList) => PlayVoice(GetRandomGachaVoice(idList));
    public static iSound? RandomHomeVoicePlay(IEnumerable<int>? idList) => PlayVoice(GetRandomHomeVoice(idList));
    public static iSound? RandomDressroomVoicePlay(IEnumerable<int>? idList) =>
        PlayVoice(GetRandomDressroomVoice(idList));

    static MSoundData? OneOf(IEnumerable<int>? ids, Func<int, MSoundData?> find)
    {
        var id = GetRandom(ids);
        // An empty or null list has drawn 0 here, so only positive ids are looked up.
        return id > 0 ? find(id) : null;
    }
}

/// <summary>The tables that sounds are picked from.</summary>
public enum SoundKinds { Invalid, Common, Battle, Dating, Gacha, Home, Lesson, Reward, Dressroom }
