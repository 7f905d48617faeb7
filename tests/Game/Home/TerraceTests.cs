using Nerith.Home;
using Nerith.UI;
using static Nerith.Game.Tests.Home.AtHome;

namespace Nerith.Game.Tests.Home;

/// <summary>What mouse and keys do on the stage.</summary>
public sealed class TerraceTests
{
    static float Yaw => MapLocator.Calibration(Locator.GetCameraAngle(Manager.CharacterData!.Character_ID), 180, 360).Y;

    [Theory]
    [InlineData(1334, 750)]
    [InlineData(640, 480)]
    public async Task Swipes_drags_and_the_wheel_lead_from_the_overview_to_a_close_up_and_back_in_any_window(int width,
        int height)
    {
        await using var player = await Session.AtHome();
        Display.Current!.Resize(width, height);
        await player.Wait(0.5);
        var lens = Camera.Main!.FieldOfView;

        await player.DragAt(900, 300, -400, 0);
        Assert.Equal((0, 5), (Locator.BaseCameraPos, MathF.Round(Yaw)));
        await player.DragAt(900, 300, -440, 0);
        Assert.Equal(10, Yaw, 0.01);
        await player.Swipe(-1);
        Assert.Equal((7, 0), (Locator.BaseCameraPos, MathF.Round(Yaw)));

        await player.Zoom(1);
        Assert.Equal(Cast[7], Heroines.FocusedCharaId);
        await player.Swipe(1);
        Assert.Equal(Cast[0], Heroines.FocusedCharaId);

        await player.Zoom(1);
        await player.Swipe(1);
        await player.Wait(1);
        Assert.Equal((Cast[0], 30), (Heroines.FocusedCharaId, MathF.Round(Yaw)));
        await player.Zoom(-1);
        Assert.Equal((false, true), (Locator.IsCameraUp, Locator.IsCameraFocused));

        await player.Back();
        await player.Rest();
        Assert.Equal((-1, 7, lens), (Heroines.FocusedCharaId, Locator.BaseCameraPos, Camera.Main.FieldOfView));
        Assert.All(Locator.ListCharacterData, static place => Assert.True(place.CharacterPosParent.ActiveSelf));
        await player.Back();
        await player.Confirm("タイトルに戻りますか", "btnCancel");
    }

    [Fact]
    public async Task A_heroine_answers_one_touch_at_a_time_speaks_when_she_is_left_alone_and_keeps_the_focus_behind_a_window()
    {
        await using var player = await Session.AtHome();
        await player.TapHeroine(1);
        var (animator, face) = (Locator.ListCharacterData[1].Animator!, Heroines.Get(Cast[1])!.Figure!.Face);
        await player.Wait(0.5);

        await player.TapHeroine(1);
        await player.WaitFor(() => face.Says != Vowel.Closed && animator.GetBool("IsLipSyncing"), "her lips");
        await player.Wait(0.5);
        // The heroine answers without getting up from her chair.
        Assert.InRange(animator.Node.FindBelow("SK_Hips")!.Transform.Position.Y, 0.4f, 0.55f);
        await player.TapHeroine(1);
        await player.WaitUntilGone("messageObject");
        Assert.Equal(("Default", false), (animator.Current().Name, animator.GetBool("IsLipSyncing")));
        await player.WaitFor("messageObject");
        Assert.StartsWith("Neglect", animator.Next()?.Name);

        await player.Tap("homeSettingButton");
        await player.Wait(0.5);
        await player.TapSky();
        await player.Back();
        await player.Wait(0.5);
        WindowManager.Instance.ChangeTo(WindowType.Simple);
        await player.Frames(2);
        Assert.Null(Atmosphere.Current);
        WindowManager.Instance.ChangeTo(WindowType.Home);
        await player.Wait(0.5);
        Assert.Equal(Cast[1], Heroines.FocusedCharaId);
        await player.TapSky();
        Assert.Equal(-1, Heroines.FocusedCharaId);
    }

    [Fact]
    public async Task Who_is_not_seen_rests_and_is_back_before_the_camera_arrives()
    {
        await using var player = await Session.AtHome();
        using var strip = new PictureGrid(16, 4, 500, 281);
        Assert.InRange(Awake(), 4, 5);
        foreach (var direction in new[] { 1, -1, -1 })
        {
            await player.Swipe(direction, waits: false);
            for (var moment = 0; moment < 4; moment++)
            {
                await player.Wait(0.1);
                Assert.All(Locator.ListCharacterData.Where(static place => IsInPicture(place.CharacterPosParent)),
                    static place => Assert.True(place.Animator!.IsActive));
                strip.Add(await player.Look(), $"swipe {moment}");
            }
            await player.Rest();
        }
        await player.WheelAt(667, 120, -1);
        for (var moment = 0; moment < 4; moment++)
        {
            strip.Add(await player.Look(), $"focus {moment}");
            await player.Frames(2);
        }
        strip.Save("home/moves");
        Assert.Equal(1, Awake());

        static int Awake() => Locator.ListCharacterData.Count(static place => place.Animator!.IsActive);

        static bool IsInPicture(Scenode place) =>
            Camera.Main!.WorldToViewport(place.Transform.Position) is { X: > -0.1f and < 1.1f, Z: > 0 };
    }
}
