using Nerith.Auralis;
using Nerith.Battle.UI;
using Nerith.Quests;
using Nerith.UI;
using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

// How the battle and each of its waves begin.
public sealed partial class BattleManager
{
    const int DefaultMusic = 1001;
    const float MatchBannerSeconds = 4, BreathSeconds = 0.5f;

    int currentMusic;

    /// <summary>Plays a piece of music, whose name is its id as text. A piece that is playing already goes on.</summary>
    void PlayBGM(string? name)
    {
        var id = int.TryParse(name, out var named) ? named : DefaultMusic;
        if (id == currentMusic)
            return;
        currentMusic = id;
        SoundManager.Instance.AudioPlayer.Stop(SoundUtility.FADE);
        SoundUtility.PlayBGM((eSoundIDs)id, SoundUtility.FADE);
    }

    /// <summary>Plays the entrance of a random heroine. The screen is covered when it ends.</summary>
    IEnumerator<Wait> PlayEntrance()
    {
        if (IsRankedMatch)
            yield break;
        var leader = Chance.Game.Pick(Context.Friends.FindAll(static friend => friend.Status.IsAlive()));
        var heroine = leader.Status.Data.HeroineID;
        StartObject? entrance = null;
        yield return Context.Load<Scenode>(Context.Path.ToStartWaveDirectorPrefab(heroine),
            template => entrance = template.Instantiate().Get<StartObject>());
        yield return Wait.For(Fade.Instance.FadeIn(0));
        Loading.Instance.Hide();
        if (entrance is null)
            yield break;
        battleCamera.WhiteOut();
        Context.Friends.ShowOnly(leader);
        entrance.Play(Context.Camera.Node, ruleTransition, leader.Locator);
        SoundUtility.RandomVoicePlay(MasterData.GetMBattleVoiceAll(), eSoundTags.BATTLE_START, heroine);
        yield return Wait.For(entrance.Wait());
        yield return Wait.For(Fade.Instance.FadeIn());
        entrance.Node.DestroyNow();
    }

    IEnumerator<Wait> OpenWave(WaveOpens opening)
    {
        hud.HeaderMenuView.Hide(true);
        // The first wave finds the screen covered.
        var isFirst = Context.Enemies.Count == 0;
        if (!isFirst)
            yield return Wait.For(Fade.Instance.FadeIn());
        Time.Scale = 1;
        SkillMenu.Hide(true);
        hud.WaveTrick.Hide();
        waiting.Stop();
        registry.Dispose();
        Context.ClearSkillObjects();
        PlayBGM(opening.Wave.bgmName);
        yield return Wait.For(Run(arena.Show(opening.Wave)), Run(bodies.EnemyLoad()));
        yield return Wait.For(ResourceLoadError());
        if (isBrokenOff)
            yield break;
        if (!Data.IsWaveEnd)
            Run(bodies.Fetch(Data.WaveData.enemies));
        else
            FetchVictories();
        if (Context.IsAgainstParty)
            hud.HeaderMenuView.SetPvPStatusView();
        tutorials.StartWave();
        if (isFirst)
            LayDown();
        yield return Wait.For(PlayOpening(opening));
        SetUpWave(opening.Number);
    }

    /// <summary>Plays the opening of a wave with its banner.</summary>
    IEnumerator<Wait> PlayOpening(WaveOpens opening)
    {
        battleCamera.SetWaitingSR(false);
        hud.SkillMenuView.SkipForecast(Context);
        Context.Characters.Reseat();
        Context.Characters.Show();
        battleCamera.BirdEye(Team.Enemy, opening.Wave.IsBoss);
        if (IsRankedMatch)
            waiting.CreateWaitObject(isFirstAction: true);
        else
        {
            waveDirector.Node.ActiveSelf = ruleTransition.ActiveSelf = true;
            waveDirector.Play(Context, Context.Friends.Select(ToAlivePlayAnimation),
                presentsBoss: !QuestUtility.IsRepeating, WavePlayComplete);
        }
        Loading.Instance.Hide();
        Fade.Instance.FadeOut().Subscribe().AddTo(this);
        yield return Wait.For(Context.Kind.ShowBanner(this, opening));
        if (IsRankedMatch)
            yield break;
        yield return Wait.For(waveDirector.Wait());
        if (!waveDirector.IsSkipped)
            yield break;
        hud.WaveView.Hide();
        hud.WaveBossView.Hide();
    }

    static IEnumerator<Wait>? ToAlivePlayAnimation(IBattleCharacter friend)
    {
        friend.Show(friend.Status.IsAlive());
        return friend.Status.IsAlive() ? friend.PlayAnimation(CharacterAnimation.Run) : null;
    }

    void WavePlayComplete()
    {
        waveDirector.Node.ActiveSelf = ruleTransition.ActiveSelf = false;
        friendTeamLocator.LayOut();
        waiting.CreateWaitObject(isFirstAction: true);
    }

    internal IEnumerator<Wait> ShowWaveBanner(WaveOpens opening)
    {
        var banner = Data.IsWaveEnd && opening.Wave.IsBoss ? hud.WaveBossView : hud.WaveView;
        banner.Show(opening.Number - 1, opening.Number == 1 ? WinCondition?.Title : null, WaveView.BattleMission);
        yield return Wait.Until(() => !banner.IsUseUpdate);
    }

    internal IEnumerator<Wait> ShowMatchBanner()
    {
        hud.WavePvPView.Initialize(Context.Status.Friends, Context.Status.Enemies);
        yield return Wait.Seconds(MatchBannerSeconds);
        hud.WavePvPView.Hide();
    }

    internal IEnumerator<Wait> ShowFloorBanner()
    {
        hud.WaveTowerView.Initialize(QuestKind.Tower.Floor);
        yield return Wait.Until(() => !hud.WaveTowerView.IsUseUpdate);
        hud.WaveTowerView.Hide();
    }

    void SetUpWave(int number)
    {
        ListEnemyBars();
        EnemyBars.ShowBreakIcon(false, null);
        hud.Binding.RaidLocator =
            Context.Enemies.FirstOrDefault(static foe => foe.Status.IsAlive() && foe.Status.Data.IsAccentHpBar)?.Locator;
        hud.Targets.ActiveSelf = true;
        hud.HeaderMenuView.Wave(number);
        hud.HeaderMenuView.ApplySpeed();
    }

    /// <summary>
    /// Shows the HUD before the first command of a wave. In the first wave of a manual battle, plates beside each heroine
    /// tell the effects of her passive skills before that; a tap ends them.
    /// </summary>
    IEnumerator<Wait> PlayFirstMove(WaveFirstMove first)
    {
        yield return Wait.Until(() => !waveDirector.Node.ActiveSelf);
        if (first.IsFirstWave && !Context.IsAuto && Data.friends.Any(static friend => friend.Data.PassiveSkills.Length > 0))
        {
            LookAtParty();
            var plates = Data.friends
                .Select((friend, slot) => Run(hud.Binding.PassiveAnims[slot].Play(Context, friend.Data.PassiveSkills))).ToList();
            yield return Wait.Until(() => Directing.IsTapped || plates.TrueForAll(static plate => plate.IsDone));
            plates.ForEach(static plate => plate.Stop());
            waiting.CreateWaitObject(isFirstAction: true);
        }
        ShowBossBar();
        hud.HeaderMenuView.Show();
        hud.StatusView.Init(Context, first.Actor);
        hud.StatusView.Aim = hud.Binding.Takes = Selector.Take;
        SkillMenu.Prepare(true);
        SkillMenu.Init(Context, Data.friends[0], Data.friends[0].Skills);
        SkillMenu.StatusShow();
        yield return Wait.Seconds(BreathSeconds);
    }
}
