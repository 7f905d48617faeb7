using System.Numerics;

namespace Nerith.Game.Tests;

public sealed class StillArmsTests
{
    /// <summary>
    /// She holds her own wrist. Gestures are made for her bearing, in which that hand lies on her breast, 16 cm away; a sigh alone lifts it
    /// by 5 with the shoulders.
    /// </summary>
    [Theory]
    [InlineData("nod", 0, 0.08f)]
    [InlineData("sigh", 0, 0.08f)]
    [InlineData("talk4", 0, 0.08f)]
    [InlineData("wave", 0.3f, 2)]
    public async Task An_arm_leaves_its_posture_only_for_a_gesture_that_needs_it(string gesture, float least, float most)
    {
        await using var player = await Story.Play("""
            STAGE name=2 | main | 0,0,0 | Noon |
            STAY name=1 | | | |
            CHARA_MOTION_A name=1 anim=0 | wrist
            SET_BASE_ANIM name=1 | wrist
            WAIT | 40
            """);
        await player.WaitForEnd();
        var figure = Story.Host.CharacterModel.Find("chara001")!;
        var chest = figure.Model.FindBelow("SK_Spine02")!.Transform;
        var before = Hand();
        Story.Begin($"CHARA_MOTION_A name=1 anim=26 | {gesture}\nWAIT | 150");
        var furthest = 0f;
        for (var frame = 0; frame < 150; frame++)
        {
            await player.Frames(1);
            furthest = MathF.Max(furthest, Vector3.Distance(Hand(), before));
        }
        Assert.InRange(furthest, least, most);
        Assert.InRange(Vector3.Distance(Hand(), before), 0, 0.04f);

        Vector3 Hand() => chest.ToLocal(figure.Rig!.RightHand.Position);
    }
}
