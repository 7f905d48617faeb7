using Nerith.Battle;
using Nerith.Battle.UI;
using Nerith.UI;
using static Nerith.Game.Tests.Battle.HudScenes;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Game.Tests.Battle;

public sealed class HeaderAndMenuTests
{
    static int SavedAuto => Instance.GetInt(ePlayerPrefsType.BattleAuto);

    static int SavedSpeed => Instance.GetInt(ePlayerPrefsType.BattleSpeed);

    [Fact]
    public async Task Speed_and_auto_play_step_through_their_values_and_are_saved()
    {
        await using var player = await Ordinary.Start();
        await player.WaitForTurn();

        foreach (var (scale, saved) in new[] { (2f, 1), (4f, 2), (1f, 0) })
        {
            await player.Tap("tglX2");
            Assert.Equal((scale, saved), (Time.Scale, SavedSpeed));
            await player.Read($"×{scale}");
        }
        foreach (var auto in new[] { AutoType.On_SkillOff, AutoType.On_SkillOn, AutoType.Off })
        {
            await player.Tap("tglAuto");
            Assert.Equal((auto, (int)auto), (Fighting.Context.AutoType, SavedAuto));
        }
        await player.WaitUntilGone("btnAttack");
    }

    [Fact]
    public async Task Automatic_repetition_plays_at_full_speed_whatever_was_saved()
    {
        await using var player = await Ordinary.Start();
        await player.WaitForTurn();
        ResumeSettings.Instance.remainAutoQuestTimes.Value = 2;

        Hud.HeaderMenuView.Init(Fighting.Context, null, null);

        Assert.Equal((4f, AutoType.On_SkillOn, 2, 2), (Time.Scale, Fighting.Context.AutoType, SavedSpeed, SavedAuto));
    }

    [Fact]
    public async Task The_menu_pauses_auto_play_holds_the_options_and_closes_with_the_back_key()
    {
        await using var player = await (Ordinary with { Auto = AutoType.On_SkillOff }).Start();
        // The options count from the start, not only from their first change.
        Assert.True(Fighting.Context is { IsDouble: true, IsShowAttCircle: true });

        await player.Tap("btnMenu");
        Assert.Equal((AutoType.Off, 0), (Fighting.Context.AutoType, SavedAuto));
        await player.Read("すべてのミッションを達成する");
        await player.Tap("toggleShowCircle");
        await player.Back();

        await player.WaitUntilGone("btnRetire");
        Assert.Equal((AutoType.On_SkillOff, 1), (Fighting.Context.AutoType, SavedAuto));
        Assert.False(Fighting.Context.IsShowAttCircle || Part("attCircle").ActiveSelf);
        Assert.Equal(0, ResumeSettings.Instance.IsShowAttCircle.Value);
        Assert.Equal(0, Dialog.Instance.DialogCount);
    }

    [Fact]
    public async Task The_question_to_retire_goes_with_the_menu_and_only_yes_retires()
    {
        await using var player = await Ordinary.Start();
        await player.WaitForTurn();
        var retirements = 0;
        Fighting.Context.Retire = () => retirements++;

        await Ask();
        Hud.HeaderMenuView.ForceHide();
        await player.WaitUntilGone("btnOk");
        Assert.Equal(0, retirements);

        Hud.HeaderMenuView.SetButtonInteractable(true);
        await Ask();
        await player.Tap("btnOk");
        await player.WaitFor(() => retirements == 1, "the retirement");
        await player.WaitUntilGone("btnRetire");

        async Task Ask()
        {
            await player.Tap("btnMenu");
            await player.Tap("btnRetire");
            await player.Read("バトルをリタイアしますか？");
        }
    }

    [Fact]
    public async Task A_match_has_neither_treasure_nor_missions()
    {
        await using var player = await (Ordinary with { Type = BattleType.PvP, Assist = null, Waves = [[53, 54]] }).Start();
        await player.WaitForTurn();
        Assert.False(Part("drop").ActiveSelf);

        await player.Tap("btnMenu");

        await player.Read("ランク戦");
        await player.Read("ミッションはありません");
    }

    [Fact]
    public async Task Boxes_are_counted_under_their_own_colour_and_the_aim_by_its_own_measure()
    {
        await using var player = await Ordinary.Start();
        await player.WaitForTurn();
        var (battle, panel) = (Fighting.Context.BattleData, Hud.MissionPanelView);

        var counting = Routine.Start(Hud.HeaderMenuView.SetBoxNum([4, 2, 1, 0], anim: true));
        await player.WaitFor(() => counting.IsDone, "the counts");
        Assert.Equal(["1", "2", "4"], new[] { "gold", "silver", "bronze" }.Select(static box => Part(box).Transform.TextOf("count")));

        (battle.currentTurnNum, battle.overkill, battle.takenTotalDamage) = (3, 1234, 900);
        (MissionCondition Condition, int Value, string? Shown, SwitchMode Look)[] aims =
        [
            (MissionCondition.TurnsAtMost, 10, "03/10", SwitchMode.PatternB),
            (MissionCondition.OverkillAtLeast, 5000, "01234/05000", SwitchMode.PatternA),
            (MissionCondition.DamageTakenAtMost, 800, "00900/00800", SwitchMode.PatternD),
            (MissionCondition.NoRecovery, 0, "", SwitchMode.PatternC),
            (MissionCondition.Win, 0, null, SwitchMode.PatternC)
        ];
        foreach (var (condition, value, shown, look) in aims)
        {
            battle.missionDatas = [Mission("ほか", MissionCondition.TurnsAtMost, 1), Mission("目標", condition, value, isAim: true)];
            panel.Initialize(battle);
            Assert.Equal((shown, look), (panel.Node.ActiveSelf ? panel.TextOf("optionText") : null, panel.Node.Get<UISwitch>()!.Mode));
        }
    }

    [Fact]
    public async Task The_aim_stays_for_a_moment_or_until_a_tap_and_the_wave_follows()
    {
        await using var player = await Ordinary.Start();
        await player.WaitForTurn();
        var banner = Hud.WaveView;

        banner.Show(0, "目標", WaveView.BattleMission);
        await player.Wait(1.5);
        Assert.True(banner.IsUseUpdate);
        await player.Wait(0.5);
        Assert.False(banner.IsUseUpdate || banner.Shows(WaveView.BattleMission));

        banner.Show(11, "目標", WaveView.BattleMission);
        await player.Tap("waveView/fullScreen");
        await player.Read("12");
        await player.WaitFor(() => !banner.Node.ActiveSelf, "the banner to go");
    }
}
