using System.Diagnostics.CodeAnalysis;

namespace Nerith.Battle;

/// <summary>
/// The timelines that film the battle while it waits: a round of shots of both sides, and two shots of each heroine. Where
/// they are missing, the camera rig films both sides.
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

    /// <summary>Whether the present shot shows the whole party and not a single heroine.</summary>
    public bool IsParty => waitObject is null || WaitObjectLoop.Contains(waitObject);

    /// <summary>The round of shots for the size of this wave's enemies.</summary>
    List<ResultObject> WaitObjectLoop => roundsBySize[SizeOf(context.BattleData.FoughtWave)];

    /// <summary>The five poses of the party in a random order, in which the fifth is never next to the first.</summary>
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

    /// <summary>Starts the next shot unless one is playing. If a heroine is passed, half of the shots show her alone.</summary>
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

    /// <summary>Makes sure that a shot of both sides is playing. If there is one already, it goes on.</summary>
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

    /// <summary>Pauses or resumes the present shot. Shots that begin while it is paused are paused too.</summary>
    public void Pause(bool isPaused)
    {
        this.isPaused = isPaused;
        if (isPaused)
            waitObject?.Pause();
        else
            waitObject?.Resume();
    }

    /// <summary>
    /// Starts the next shot when one has ended in automatic play without skills. This may be in the middle of an action.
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
