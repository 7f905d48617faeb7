using Nerith.Battle.UI;
using Nerith.Networking;
using Nerith.Quests;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

// Victory and defeat. A victory is reported as soon as it is certain, and a lost ranked match when its result opens; other
// defeats are reported when the player has seen them.
public sealed partial class BattleManager
{
    const string WinMusic = "1028";
    const float BannerSeconds = 6, LoseSoundDelay = 0.6f;

    MissionData? WinCondition => Array.Find(Data.missionDatas, static mission => mission.IsWinCondition);

    /// <summary>Loads the timelines of victories in advance, so that one can begin right after the last blow.</summary>
    void FetchVictories()
    {
        var own = Data.friends.Select(friend => Context.Path.ToResultWinDirectorPrefab(friend.Data.HeroineID));
        foreach (var path in own.Append(Context.Path.ToResultWinAllDirectorPrefab()))
            Context.Loading<Scenode>(path).Subscribe().AddTo(this);
    }

    IEnumerator<Wait> Win(ICharacterStatus? lastFriend)
    {
        var report = Report(BattleEndType.Win);
        PlayBGM(WinMusic);
        ResultObject? pose = null;
        var isAlone = IsWonAlone();
        var winner = lastFriend.IsAlive() ? lastFriend : Data.friends.First(static friend => friend.IsAlive());
        var path = isAlone
            ? Context.Path.ToResultWinDirectorPrefab(winner.Data.HeroineID)
            : Context.Path.ToResultWinAllDirectorPrefab();
        yield return Context.Load<Scenode>(path, template => pose = template.Instantiate().Get<ResultObject>());
        WindowClose();
        LookAtParty();
        PlayVictory(pose, Context.GetCharacter(winner)!, isAlone);

        if (IsRankedMatch)
            hud.WaveWinView.Show(0, LocalUser.Instance.UserName.CurrentValue, WaveView.PvPResultWin);
        else
            hud.WaveWinView.Show(0);
        var aim = IsRankedMatch ? null : WinCondition;
        var isAchieved = aim is not null && Data.UpdateMission(aim, Context.Master);
        yield return Wait.For(HoldBanner(hud.WaveWinView, aim, isAchieved));
        pose?.Skip(true);
        hud.WaveWinView.Hide();
        if (Context.BattleType == BattleType.PvPMock)
            QuestUtility.ExitBattle();
        else
            ShowResult(BattleEndType.Win, report);
    }

    /// <summary>
    /// Whether the victory shows one heroine alone: by chance in half of all battles, and always if the same heroine is in
    /// the party twice.
    /// </summary>
    bool IsWonAlone() =>
        Chance.Game.Range(0, 2) == 1 && TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.FIRST_BATTLE_CLEAR_2)
        || Data.friends.CountBy(static friend => friend.Data.HeroineID).Any(static heroine => heroine.Value > 1);

    void PlayVictory(ResultObject? pose, IBattleCharacter winner, bool isAlone)
    {
        if (pose is null)
            return;
        pose.Node.Get<VoiceMarkerReceiver>()?.HeroineIds = [winner.Status.Data.HeroineID];
        if (isAlone)
        {
            Context.Friends.ShowOnly(winner);
            pose.Play(Context.VirtualScenode, winner, Context);
        }
        else
            pose.Play(Context, winner);
        Run(pose.Wait());
    }

    IEnumerator<Wait> Lose()
    {
        WindowClose();
        Context.Characters.Show();
        waiting.Stop();
        battleCamera.BirdEye(Team.Enemy, Data.FoughtWave.IsBoss);
        Run(PlayLoseSound());
        if (Context.BattleType == BattleType.Raid)
            hud.WaveLoseView.Show(0, string.Format(Word.RAID_DAMAGE, Data.totalDamage), WaveView.BattleEnd);
        else
            hud.WaveLoseView.Show(0);
        yield return Wait.For(HoldBanner(hud.WaveLoseView, WinCondition, isAchieved: false));

        yield return Wait.For(Context.Kind.AfterDefeat(this));
    }

    /// <summary>Shows how to become stronger, as soon as the defeat is reported.</summary>
    internal IEnumerator<Wait> ShowAdviceAfter(Observable<Unit> report)
    {
        report.Subscribe(_ => Run(ShowLoseTips())).AddTo(this);
        yield break;
    }

    internal void ShowLostMatch()
    {
        hud.WaveLoseView.Hide();
        ShowResult(BattleEndType.Lose, Report(BattleEndType.Lose));
    }

    static IEnumerator<Wait> PlayLoseSound()
    {
        yield return Wait.Seconds(LoseSoundDelay);
        SoundUtility.PlaySE(eSoundIDs.se_0274_sys_tap_btl_start);
    }

    /// <summary>Hides the HUD and everything else that belongs to the fight.</summary>
    void WindowClose()
    {
        Time.Scale = 1;
        Context.ClearSkillObjects();
        hud.StatusView.PopupClose();
        EnemyBars.Close();
        BossBar.Hide();
        hud.WaveTrick.Hide();
        SkillMenu.Hide(true);
        hud.HeaderMenuView.ForceHide();
        hud.HeaderMenuView.Hide(true);
        hud.Targets.ActiveSelf = false;
        friendTeamLocator.SetActiveCursorAll(false);
    }

    /// <summary>
    /// Shows a banner until a tap or for some seconds. Then, for a battle with an aim, it tells whether the aim was reached.
    /// </summary>
    static IEnumerator<Wait> HoldBanner(WaveView banner, MissionData? aim, bool isAchieved)
    {
        yield return Wait.For(UntilTapped(banner, BannerSeconds));
        if (aim is null)
            yield break;
        banner.Next();
        banner.Show(0, aim.Title + (isAchieved ? "を達成！" : "失敗"),
            isAchieved ? WaveView.MissionAccomplished : WaveView.MissionNotAccomplished);
        yield return Wait.For(UntilTapped(banner, BannerSeconds));
    }

    static IEnumerator<Wait> UntilTapped(WaveView banner, float seconds)
    {
        banner.FullScreen.Node.ActiveSelf = true;
        using var tap = banner.FullScreen.Clicked.AsSignal();
        var end = Time.UnscaledNow + seconds;
        yield return Wait.Until(() => tap.IsSignaled || Time.UnscaledNow >= end);
    }

    IEnumerator<Wait> ShowLoseTips()
    {
        if (QuestUtility.IsRepeating)
        {
            QuestUtility.EndAutoQuest();
            yield return Dialog.WaitForNotice(Word.AUTO_QUEST, "バトルに敗北したため\nオート周回を終了します");
        }
        hud.WaveLoseView.Hide();
        hud.AutoTip.ActiveSelf = Context.AutoType == AutoType.On_SkillOff;
        hud.WaveLoseTipsView.Show(0);
        yield return Wait.For(UntilTapped(hud.WaveLoseTipsView, float.PositiveInfinity));
        hud.WaveLoseTipsView.Hide();
        QuestUtility.LoseBattle();
    }

    /// <summary>
    /// Tells the server how the battle has ended. Its answer comes while the banner stands; should the game end before the
    /// player has seen it, the next start goes on from what the device keeps of a victory.
    /// </summary>
    IReport? Report(BattleEndType end)
    {
        var report = QuestKind.Current.End(end, Data);
        if (end == BattleEndType.Win && report is not null)
            UnseenVictory.Send(Data, report);
        return report;
    }

    void ShowResult(BattleEndType end, IReport? report) => ResourceLoader.Load<Scenode>(ResultPresenter.Template)!
        .Instantiate(Node).Get<ResultPresenter>()!.OnAwake(end, Data, report);
}
