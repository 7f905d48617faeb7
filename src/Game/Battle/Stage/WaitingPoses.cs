using System.Diagnostics.CodeAnalysis;

namespace Nerith.Battle;

/// <summary>
/// The timelines that film the battle while nothing else does: a round of shots of both sides, and two of each heroine.
/// Without them, the rig's own shot of both sides is seen.
/// </summary>
sealed class WaitingPoses(BattleContext context, Scenode parent)
{
    const int OpeningPose = 3, HeroinePoses = 3;

    readonly Dictionary<int, List<ResultObject>> roundsBySize = [];
    readonly Dictionary<ICharacterStatus, List<ResultObject>> waitObjectActiveChara = [];
    ResultObject? waitObject;
    int prevWaitCameraIndex, openingIndex;
    bool isPaused;

    public bool IsNeedCreateWaitObject => waitObject is not { HasEnd: false };

    public bool IsPlaying => waitObject is not null;

    /// <summary>Whether the whole party is seen, rather than one heroine.</summary>
    public bool IsParty => waitObject is null || WaitObjectLoop.Contains(waitObject);

    /// <summary>The larger the foes of this wave, the further away its shots stand.</summary>
    List<ResultObject> WaitObjectLoop => roundsBySize[SizeOf(context.BattleData.FoughtWave)];

    /// <summary>The five poses of the party in an order by chance, in which the fifth is never next to the first.</summary>
    public static List<int> Round(Chance chance)
    {
        var poses = Enumerable.Range(1, 4).OrderBy(_ => chance.Value).ToList();
        poses.Insert(chance.Pick([.. Enumerable.Range(0, 4).Where(i => poses[i] != 1 && poses[(i + 3) % 4] != 1)]), 5);
        return poses;
    }

    public IEnumerator<Wait> CreateWaitObjectList()
    {
        var poses = Round(Chance.Game);
        openingIndex = poses.IndexOf(OpeningPose);
        var rounds = context.BattleData.waveDatas.Select(SizeOf).Distinct().ToDictionary(static size => size, size =>
            poses.Select((pose, i) => context.Path.ToWaitDirectorAllPrefab(pose, poses[(i + 1) % poses.Count], size)).ToList());
        var own = context.BattleData.friends.ToDictionary(static friend => friend, OwnPoses);

        yield return Wait.For(own.Values.Concat(rounds.Values).SelectMany(static paths => paths)
            .Select(path => context.Loading<Scenode>(path)).Merge());
        foreach (var (size, paths) in rounds)
            roundsBySize[size] = [.. Make(paths)];
        foreach (var (friend, paths) in own)
            waitObjectActiveChara[friend] = [.. Make(paths)];
    }

    /// <summary>Begins the next unless one is playing. A heroine who waits for the player has half of them to herself.</summary>
    public void CreateWaitObject(IBattleCharacter? character = null, bool isFirstAction = false)
    {
        if (!IsNeedCreateWaitObject)
            return;
        Stop();
        context.Characters.Reseat();
        context.Enemies.Show();
        context.BattleCamera.SetWaitingSR(true);
        if (character is not null && waitObjectActiveChara[character.Status] is [_, ..] own && Chance.Game.Value <= 0.5f)
        {
            context.Effects.AreMarksShown = false;
            context.Friends.ShowOnly(character);
            waitObject = Chance.Game.Pick(own);
            waitObject.Node.ActiveSelf = true;
            waitObject.Play(context.VirtualScenode, character, context);
        }
        else
        {
            context.Effects.AreMarksShown = true;
            context.Friends.Show();
            context.BattleCamera.BirdEye(Team.Enemy, isBoss: false);
            if (WaitObjectLoop.Count == 0)
                return;
            TakeFromRound(character, isFirstAction);
        }
        Start();
    }

    /// <summary>Both sides are seen from now on; a shot of them that is playing goes on.</summary>
    public void ShowParty()
    {
        if (!IsParty)
            Stop();
        CreateWaitObject();
    }

    public void Stop()
    {
        context.BattleCamera.SetWaitingSR(false);
        waitObject?.Stop();
        waitObject?.Node.ActiveSelf = false;
        waitObject = null;
    }

    /// <summary>Also holds for the shots that begin meanwhile.</summary>
    public void Pause(bool isPaused)
    {
        this.isPaused = isPaused;
        if (isPaused)
            waitObject?.Pause();
        else
            waitObject?.Resume();
    }

    /// <summary>
    /// In automatic play without skills one shot follows the other, also in the middle of an action, which goes on undisturbed.
    /// </summary>
    void ReplaceWaitObject()
    {
        if (context.AutoType != AutoType.On_SkillOff || !IsParty)
            return;
        waitObject?.Stop();
        waitObject?.Node.ActiveSelf = false;
        TakeFromRound(character: null, isFirstAction: false);
        Start();
    }

    [MemberNotNull(nameof(waitObject))]
    void TakeFromRound(IBattleCharacter? character, bool isFirstAction)
    {
        prevWaitCameraIndex = (isFirstAction ? openingIndex : prevWaitCameraIndex + 1) % WaitObjectLoop.Count;
        waitObject = WaitObjectLoop[prevWaitCameraIndex];
        waitObject.Node.ActiveSelf = true;
        waitObject.OnComplete = ReplaceWaitObject;
        waitObject.Play(context, character);
    }

    void Start()
    {
        waitObject?.Play();
        if (isPaused)
            waitObject?.Pause();
    }

    static int SizeOf(WaveData wave) => wave.enemies.Max(static foe => foe.Data.SizeType);

    List<AssetPath> OwnPoses(ICharacterStatus friend) =>
    [
        .. Enumerable.Range(1, HeroinePoses).OrderBy(static _ => Chance.Game.Value).Take(2)
            .Select(pose => context.Path.ToWaitDirectorPrefab(friend.Data.HeroineID, pose))
    ];

    IEnumerable<ResultObject> Make(IEnumerable<AssetPath> paths)
    {
        foreach (var template in paths.Select(context.Loaded<Scenode>).OfType<Scenode>())
        {
            var copy = template.Instantiate(parent);
            copy.ActiveSelf = false;
            yield return copy.Get<ResultObject>()!;
        }
    }
}
