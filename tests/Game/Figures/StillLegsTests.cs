namespace Nerith.Game.Tests;

public sealed class StillLegsTests
{
    /// <summary>
    /// Whoever has settled somewhere acts from the hips up, be it a gesture or a pose that lasts. Hands that would hang beside her if she
    /// stood stay where they rest, and to go she gets up.
    /// </summary>
    [Theory]
    [InlineData("sit", "point", true, 0.15f)]
    [InlineData("sit", "weep", true, 0.15f)]
    [InlineData("sit", "relaxed", true, 0)]
    [InlineData("kneel", "wave", true, 0.15f)]
    [InlineData("leanRail", "offer", true, 0)]
    [InlineData("sit", "walk", false, 0)]
    public async Task Gestures_leave_a_figure_where_she_has_settled(string posture, string motion, bool stays, float raised)
    {
        await using var player = await Story.Play($"""
            STAGE name=2 | main | 0,0,0 | Noon |
            STAY name=1 | | | |
            CHARA_MOTION_A name=1 anim=0 | {posture}
            SET_BASE_ANIM name=1 | {posture}
            WAIT | 40
            """);
        await player.WaitForEnd();
        var figure = Story.Host.CharacterModel.Find("chara001")!;
        var (hips, chest, hand) = (figure.Model.FindBelow("SK_Hips")!.Transform, figure.Model.FindBelow("SK_Spine02")!.Transform,
            figure.Rig!.RightHand);
        var (seat, rest) = (hips.Position.Y, chest.ToLocal(hand.Position).Y);
        Story.Begin($"CHARA_MOTION_A name=1 anim=26 | {motion}\nWAIT | 150");
        var (rise, highest, lowest) = (0f, rest, rest);
        for (var frame = 0; frame < 150; frame++)
        {
            await player.Frames(1);
            rise = MathF.Max(rise, MathF.Abs(hips.Position.Y - seat));
            var height = chest.ToLocal(hand.Position).Y;
            (highest, lowest) = (MathF.Max(highest, height), MathF.Min(lowest, height));
        }
        Assert.Equal(stays, rise < 0.02f);
        if (!stays)
            return;
        Assert.True(highest - rest >= raised, $"The hand rises by {highest - rest:0.00}.");
        Assert.InRange(rest - lowest, 0, 0.06f);
    }
}
