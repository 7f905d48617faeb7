using Nerith.Game.Tests.Battle;
using Nerith.Home;
using Nerith.Photo;
using Nerith.UI;
using static Nerith.Robot.TestPlayer;

namespace Nerith.Game.Tests;

/// <summary>Keys also reach what a finger touches on the 3D stages.</summary>
public sealed class KeyStageTests
{
    [Fact]
    public async Task Keys_touch_a_heroine_at_home_who_comes_close_and_speaks()
    {
        await using var player = await Session.AtHome();
        await player.Press(Key.Down);
        await player.Wait(0.5);
        await GoTo(player, "heroine", Key.Down, Key.Left, Key.Right);
        await player.Picture("keys/heroine");
        await player.Press(Key.Enter);
        await player.WaitFor(static () => HomeManager.Instance.HomeCharacterManager.FocusedCharaId > 0, "a heroine who comes close");
        await player.Wait(3);
        Assert.StartsWith("heroine", KeysAt);
        await player.Press(Key.Enter);
        await player.WaitFor("messageText");
        await player.Back();
        await player.WaitFor(static () => HomeManager.Instance.HomeCharacterManager.FocusedCharaId < 0, "the way back");
    }

    [Fact]
    public async Task In_the_photo_studio_keys_begin_at_the_shutter_and_move_the_picture()
    {
        await using var player = await Session.AtHome();
        PhotoStudioSceneManager.Enter(1);
        await player.WaitFor("btnShutter");
        await player.Wait(2);
        await player.Press(Key.Up);
        await player.Wait(0.5);
        Assert.Equal("btnShutter", KeysAt);
        await GoTo(player, "stage", Key.Up, Key.Left);
        await player.Picture("keys/studio");
        await player.Press(Key.Enter);
        await player.WaitFor("btnDress");
        var before = Camera.Main!.Transform.Position;
        await Drag(player, Key.Right);
        Assert.NotEqual(before, Camera.Main!.Transform.Position);
        Assert.Equal("stage", KeysAt);
    }

    [Fact]
    public async Task In_the_dress_room_keys_turn_the_heroine_and_come_nearer()
    {
        await using var player = await Session.AtHome();
        new Nerith.DressRoom.DressRoomSceneArgument { HeroineID = 1 }.Enter();
        await player.WaitForFront<DressRoomSelectView>();
        await player.Wait(2);
        await player.Press(Key.Up);
        await player.Wait(0.5);
        await GoTo(player, "stage", Key.Left);
        await player.Picture("keys/dresses");
        var room = Scenes.FindFirst<Nerith.DressRoom.DressRoomOperator>()!;
        var turntable = Scenes.FindFirst<Nerith.DressRoom.DressRoomCharacterManager>()!.Transform;
        var (angle, size) = (turntable.LocalAngles.Y, room.Size);
        await Drag(player, Key.Left);
        Assert.NotEqual(angle, turntable.LocalAngles.Y);
        await player.Press(Key.PageUp);
        await player.Frames(3);
        Assert.True(room.Size < size);
    }

    [Fact]
    public async Task Battle_keys_count_skills_as_one_reads_and_tell_what_one_without_SP_does()
    {
        await using var player = await (HudScenes.Ordinary with
        {
            Prepare = static battle =>
            {
                HudScenes.Charge(battle);
                foreach (var friend in battle.friends)
                    friend.Skills[2].SP = 0;
            }
        }).Start();
        await player.WaitForTurn();
        await player.Wait(0.5);
        await player.Press(Key.Left);
        await player.Wait(0.3);
        await player.Picture("keys/commands");
        var fromLeft = new[] { "skill1", "skill2", "skill3" }.OrderBy(static name => HudScenes.Part(name).Transform.Position.X);
        Assert.Equal(["skill1", "skill2", "skill3"], fromLeft);
        for (var press = 0; Selection.Current?.Node.Parent?.Name != "skill2"; press++)
        {
            Assert.True(press < 5, $"Keys don't come to the skill, but to {Selection.Current}.");
            await player.Press(Key.Left);
            await player.Frames(2);
        }
        Input.Feed(new(DeviceEventKind.KeyDown, Key: Key.Enter));
        await player.Read(Fighting.Actor.Skills[2].Data.Name);
        Input.Feed(new(DeviceEventKind.KeyUp, Key: Key.Enter));
        await player.Frames(2);
        Assert.False(HudScenes.Part("skill2").Get<Nerith.Battle.UI.SkillIcon>()!.Selected);
    }

    static async Task GoTo(TestPlayer player, string name, params Key[] keys)
    {
        for (var press = 0; !KeysAt.StartsWith(name, StringComparison.Ordinal); press++)
        {
            Assert.True(press < 24, $"Keys don't come to {name}, but to {KeysAt}.");
            await player.Press(keys[press % keys.Length]);
            await player.Frames(3);
        }
        await player.Wait(0.3);
    }

    /// <summary>Holds Enter and an arrow.</summary>
    static async Task Drag(TestPlayer player, Key arrow)
    {
        Input.Feed(new(DeviceEventKind.KeyDown, Key: Key.Enter));
        Input.Feed(new(DeviceEventKind.KeyDown, Key: arrow));
        await player.Wait(0.5);
        Input.Feed(new(DeviceEventKind.KeyUp, Key: arrow));
        Input.Feed(new(DeviceEventKind.KeyUp, Key: Key.Enter));
        await player.Frames(2);
    }
}
