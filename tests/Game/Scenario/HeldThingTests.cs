/*
 * Plays short scenario scripts on a stage and measures what lies on, hangs from or is touched by a
 * figure. Most tests open a bare stage with Story.Play and then hand rows to the local Play
 * helper, which lets one batch end before the next begins, so that the checks see a finished
 * scene. The figure and the things are then read from Story.Host, the running story's shared
 * state. Deleting the thing at the end of a test shows that the effect came from it and not from
 * the motion.
 */
using System.Numerics;
using Nerith.ADV;
using Nerith.Figures;

namespace Nerith.Game.Tests;

/// <summary>What figures of stories hold. The sheets in build/pictures/scenario/hands show every thing and every weapon.</summary>
public sealed class HeldThingTests
{
    const string Cup = "Assets/AssetBundle/Scenario/EventMacro/Prefab/Held/teacup.prefab";

    /// <summary>
    /// Looked up anew at each use. It works only once a STAY row has brought in figure 1, whose
    /// number is padded to chara001.
    /// </summary>
    static CharaModelInfo Her => Story.Host.CharacterModel.Find("chara001")!;

    /// <summary>
    /// The second number is how many texts the scenario shows, as ReadToEnd returns them.
    /// </summary>
    [Theory]
    [InlineData(90110, 6)]
    [InlineData(90111, 5)]
    [InlineData(90112, 5)]
    [InlineData(90113, 4)]
    [InlineData(90114, 5)]
    [InlineData(90115, 5)]
    public async Task A_tour_plays_to_its_end_and_leaves_nothing_in_their_hands(int scenario, int lines)
    {
        await using var player = await Story.Play(scenario);
        Assert.Equal(lines, (await player.ReadToEnd($"scenario/hands/{scenario}")).Count);
        // Inactive nodes are searched too, so a thing that was only hidden would still fail here.
        Assert.Empty(Story.Host.StageRoot.AllBelow<HeldThing>(inactive: true));
    }

    /// <summary>On her head it sits as on a straight one, and in her hand it stays upright.</summary>
    [Fact]
    public async Task What_is_put_on_a_bent_head_without_angles_sits_straight_on_it()
    {
        await using var player = await Story.Play("STAGE name=2 | main | 0,0,0 | Noon |");
        await player.WaitForEnd();
        // Neither ATTACH_PREFAB row gives angles after the bone, which is the case under test. The
        // head is bent before the hat comes, so a hat set upright in the world would need a local
        // rotation against that bend.
        Story.Begin($"""
            STAY name=1 | | | |
            MOVE_CHARA_A | 1 | 0 | 0,0,0 | 0,70,0
            SET_BONES name=1 | 20,0,-30 | 0,0,0 | 0,0,0 | 0
            WAIT | 10
            SET_PREFAB name=hat | {Cup}
            ATTACH_PREFAB name=hat position=0,0,0 | CHARA | 1 | SK_Head
            SET_PREFAB name=cup | {Cup}
            ATTACH_PREFAB name=cup position=0,0,0 | CHARA | 1 | SK_R_Weapon
            """);
        await player.WaitForEnd();
        var things = Story.Host.PrefabManager;
        // No rotation of its own means that the hat tilts with the head bone. The cup must differ
        // from its bone, because it has to make up for the turn of the hand.
        Assert.Equal(Quaternion.Identity, things.GetTransform("hat")!.LocalRotation);
        Assert.NotEqual(Quaternion.Identity, things.GetTransform("cup")!.LocalRotation);
    }

    /// <summary>The force has her direction, so that it blows from before her wherever she looks.</summary>
    [Fact]
    public async Task A_gust_blows_through_her_hair_until_it_is_taken_away()
    {
        await using var player = await Story.Play("STAGE name=2 | main | 0,0,0 | Noon |");
        await Play(player, """
            STAY name=1 | | | |
            SET_PREFAB name=gust | Assets/AssetBundle/Scenario/EventMacro/Prefab/GustOfWind.prefab
            ATTACH_PREFAB name=gust position=0,0,0 | CHARA | 1 | SK_Head | 0,0,0
            WAIT | 10
            """);
        var hair = Her.Model.Below<SpringBones>()!;
        // Force is a direction in the world. Adding it to the hair's own position and converting
        // the sum gives it in her axes, where a negative Z points to her back: (0, 0, -6) passes,
        // and (0, 0, 6), a wind from behind, does not.
        Assert.True(hair.Transform.ToLocal(hair.Transform.Position + hair.Force).Z < -5);
        await Play(player, "DEL_PREFAB name=gust\nWAIT | 10");
        Assert.Equal(Vector3.Zero, hair.Force);
    }

    /// <summary>Whatever else she does, also where she has to lean; and it goes back to the body when the thing is gone.</summary>
    [Theory]
    [InlineData(0.35, "idle", "wave", "kneel")]
    [InlineData(0.62, "idle", "wave", "nod")]
    public async Task A_hand_lies_on_what_it_touches_until_that_is_gone(double ahead, params string[] motions)
    {
        // The first number is how far before her the cup stands; the texts after it are gathered
        // into the motions to play in turn.
        await using var player = await Story.Play("STAGE name=2 | main | 0,0,0 | Noon |");
        // Here the attached name is not a thing but her right hand, 1-right, and the cup is the
        // target.
        await Play(player, $"""
            STAY name=1 | | | |
            SET_PREFAB name=cup position=.1,1,{ahead} | {Cup}
            ATTACH_PREFAB name=1-right position=0,0,0 | PREFAB | cup | | | .1
            """);
        // Kept as a value, because the last check still needs the place after the cup has been
        // deleted.
        var cup = Story.Host.PrefabManager.GetTransform("cup")!.Position;
        foreach (var motion in motions)
        {
            await Play(player, $"CHARA_MOTION name=1 | {motion} | | | 10\nWAIT | 80");
            Assert.InRange(Vector3.Distance(cup, Her.Rig!.RightHand.Position), 0, 0.02f);
        }
        // She goes back to idle first, so that the hand is compared in a plain stance and not in
        // the last motion.
        await Play(player, "CHARA_MOTION name=1 | idle | | | 10\nDEL_PREFAB name=cup\nWAIT | 80");
        Assert.True(Vector3.Distance(cup, Her.Rig!.RightHand.Position) > 0.2f);
    }

    /// <summary>A picture that begins with it shows no hand on its way.</summary>
    [Theory]
    [InlineData(0.35, 0.03)]
    [InlineData(0.62, 0.1)]
    public async Task A_hand_may_lie_on_something_at_once(double ahead, double near)
    {
        await using var player = await Story.Play("STAGE name=2 | main | 0,0,0 | Noon |");
        await Play(player, $"""
            STAY name=1 | | | |
            SET_PREFAB name=cup position=.1,1,{ahead} | {Cup}
            WAIT | 30
            """);
        // With anim=0 the hand gets a wait of only 3, against 80 in the test above, so one that
        // travelled there slowly would be caught on its way. The farther cup is allowed a wider
        // miss, 0.1 instead of 0.03.
        await Play(player, "ATTACH_PREFAB name=1-right anim=0 position=0,0,0 | PREFAB | cup | | | .1\nWAIT | 3");
        Assert.InRange(Vector3.Distance(Story.Host.PrefabManager.GetTransform("cup")!.Position, Her.Rig!.RightHand.Position), 0, near);
    }

    /// <summary>Both hands would leave the chest; the one with the cup only goes along with it.</summary>
    [Fact]
    public async Task A_hand_with_a_cup_keeps_still_in_gestures_and_moves_when_she_drinks()
    {
        await using var player = await Story.Play("STAGE name=2 | main | 0,0,0 | Noon |");
        await Play(player, $"""
            STAY name=1 | | | |
            SET_PREFAB name=cup | {Cup}
            ATTACH_PREFAB name=cup position=0,0,0 | CHARA | 1 | SK_L_Weapon | 0,0,0
            """);
        var held = await Way("idle");
        Assert.InRange(Vector3.Distance(held, await Way("wave")), 0, 0.01f);
        Assert.InRange(Vector3.Distance(held, await Way("cheer")), 0, 0.01f);
        Assert.InRange(Vector3.Distance(held, await Way("sit")), 0, 0.01f);
        Assert.True((await Way("drink")).Y > held.Y + 0.1f);
        // The same cheer that left the hand within 0.01 must now move it by more than 0.05, which
        // proves that the cup had kept it still.
        await Play(player, "DEL_PREFAB name=cup\nWAIT | 30");
        Assert.True(Vector3.Distance(held, await Way("cheer")) > 0.05f);

        // Plays a motion and returns the left hand's place in the axes of the chest bone. Movement
        // that chest and hand share drops out: if sitting lowers both by 0.4, the result stays the
        // same.
        async Task<Vector3> Way(string motion)
        {
            await Play(player, $"CHARA_MOTION name=1 | {motion} | | | 10\nWAIT | 80");
            return Her.Model.FindBelow("SK_Spine02")!.Transform.ToLocal(Her.Rig!.LeftHand.Position);
        }
    }

    /// <summary>The palm turns as the arm goes out, and what lies on it stays level.</summary>
    [Theory]
    [InlineData("idle")]
    [InlineData("holdOnPalmOut")]
    public async Task A_bowl_lies_on_the_palm_that_holds_it_out(string motion)
    {
        await using var player = await Story.Play("STAGE name=2 | main | 0,0,0 | Noon |");
        await Play(player, """
            STAY name=1 | | | |
            SET_PREFAB name=bowl | Assets/AssetBundle/Scenario/EventMacro/Prefab/Held/emptyBowl.prefab
            ATTACH_PREFAB name=bowl position=0,0,0 | CHARA | 1 | SK_L_Weapon | 0,0,0
            WAIT | 60
            """);
        await Play(player, $"CHARA_MOTION name=1 | {motion} | | | 10\nWAIT | 80");
        // Side -1 is the left hand, where the bowl hangs.
        var hand = new HandShape(Her.Model, side: -1);
        var surfaces = new NearSurfaces(LandedHand.Reach);
        // The bowl's triangles are gathered relative to the hand, so that the height found at the
        // palm can be compared with the skin's height there, however the arm is turned. Without a
        // surface at the palm, Top has no value and the test fails.
        surfaces.GatherOf(Story.Host.PrefabManager.GetTransform("bowl")!.Node, hand.Position, hand.Rotation);
        var (height, _) = LandedHand.Top(surfaces.Triangles, hand.Palm)!.Value;
        // The bowl may neither float nor sink in by more than 0.004: skin at 0.020 and bowl at
        // 0.023 pass, 0.025 does not.
        Assert.InRange(height - hand.SkinHeight, -0.004f, 0.004f);
    }

    /// <summary>
    /// Waits on both sides: before, so that the rows do not cut into a story that is still running,
    /// and after, so that the caller can measure at once.
    /// </summary>
    static async Task Play(TestPlayer player, string rows)
    {
        await player.WaitForEnd();
        Story.Begin(rows);
        await player.WaitForEnd();
    }
}
