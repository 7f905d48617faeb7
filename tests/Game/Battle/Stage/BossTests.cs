/*
 * Checks how a boss comes into a battle and how it falls. The tests start variants of one shared
 * fight and follow its opening through IsOpening, which is true as long as the scene has a
 * WaveDirector. Times are taken around a tap or the last blow and compared with a range.
 */
using Nerith.Battle;
using static Nerith.Game.Tests.Battle.Fighting;

namespace Nerith.Game.Tests.Battle;

public sealed class BossTests
{
    const int Leader = Foe.Alpha + 3;

    /// <summary>
    /// Shared by all tests, which change it only through with, so each variant is a copy and this
    /// one stays as it is.
    /// </summary>
    static readonly Fight fight = new() { Party = [49, 50, 51, 52], Waves = [[Leader, Foe.Wolf + 3]], Stage = "Bmap_05_C" };

    static bool IsOpening => Scenes.FindFirst<WaveDirector>() is not null;

    [Fact]
    public async Task A_boss_enters_alone_and_with_its_name_until_a_tap()
    {
        await using var player = await fight.Start();
        await player.Read("嵐牙の長");
        await player.Wait(0.4);
        await player.Screenshot("battle/stage/boss-name");
        Assert.Equal([true, false], Context.Enemies.Select(static foe => foe.IsVisible));
        await player.TapAt(667, 375);
        var begun = Time.Now;
        await player.WaitFor(static () => !IsOpening, "the end of the opening");
        Assert.InRange(Time.Now - begun, 0, 0.3);
        Assert.All(Context.Enemies, static foe => Assert.True(foe.IsVisible));
        await player.Command();
    }

    [Fact]
    public async Task A_boss_in_a_repeated_battle_enters_like_all_others()
    {
        await using var player = await (fight with
        {
            Prepare = static _ => ResumeSettings.Instance.remainAutoQuestTimes.Value = 2
        }).Start();
        // The opening must be seen first, or the later wait for its end could pass before it has
        // begun.
        await player.WaitFor(static () => IsOpening, "the opening");
        Assert.All(Context.Enemies, static foe => Assert.True(foe.IsVisible));
        await player.WaitFor(static () => !IsOpening, "the end of the opening");
        Assert.DoesNotContain("BOSS", player.Texts());
    }

    [Fact]
    public async Task A_boss_is_held_in_its_last_pose_and_falls_apart_before_the_victory()
    {
        // A single foe with 1 HP lets the first blow that hurts it end the battle.
        await using var player = await (fight with
        {
            Waves = [[Leader]], Prepare = static data => data.waveDatas[0].enemies[0].HP = 1
        }).Start();
        await player.Command();
        await player.WaitFor(static () => Context.Enemies[0].Locator.CharacterAnimator.Animator!.Current().Name == "Dead", "the last blow");
        // Real time, so that slow motion at the end does not distort the measure.
        var begun = Time.UnscaledNow;
        await player.Film("battle/stage/boss-end", moments: 12, every: 0.2, columns: 3);
        await player.WaitFor(static () => Manager!.Step is BattleWon, "the victory");
        Assert.InRange(Time.UnscaledNow - begun, 1.5, 4.2);
    }
}
