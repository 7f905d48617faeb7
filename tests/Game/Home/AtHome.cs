using Nerith.Home;

namespace Nerith.Game.Tests.Home;

/// <summary>What a player does on the terrace.</summary>
static class AtHome
{
    public static HomeManager Manager => HomeManager.Instance;

    public static HomeCharacterManager Heroines => Manager.HomeCharacterManager;

    public static MapLocator Locator => Manager.HomeStageManager.GetMapLocator!;

    public static List<int> Cast => Locator.ListCharacterData.ConvertAll(static place => place.CharacterId);

    /// <summary>The card that is shown in place of the stage.</summary>
    public static UI.FullStill? Still => Manager.Node.Below<UI.FullStill>();

    /// <summary>Has the server keep these cards for the home, and comes home to them.</summary>
    public static async Task ChooseCards(this TestPlayer player, params int[] cards)
    {
        await player.WaitFor(Networking.API.MyHomeMember(LocalUser.Instance.HomeMemberCharacterList, cards.Concat(new int[4]).Take(4)));
        await player.ComeHome();
    }

    public static async Task SwitchDisplay(this TestPlayer player)
    {
        await player.Tap("displaySwitchButton");
        await player.WaitFor(static () => !Loading.IsShown, "the other display");
    }

    public static async Task TurnStill(this TestPlayer player, string arrow)
    {
        await player.Tap(arrow);
        await player.Wait(1);
    }

    /// <summary>Comes home again, as after a quest.</summary>
    public static async Task ComeHome(this TestPlayer player)
    {
        var left = Scenes.Active;
        Assert.True(LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main));
        await player.WaitFor(() => Scenes.Active != left, "the way home");
        await player.WaitForHome();
    }

    /// <summary>Taps on the chest of the heroine at a place, and waits until the camera rests.</summary>
    public static async Task TapHeroine(this TestPlayer player, int index)
    {
        var chest = Locator.ListCharacterData[index].CharacterPosParent.FindBelow("SK_Spine02")!.Transform.Position;
        var seen = Camera.Main!.WorldToViewport(chest);
        await player.TapAt(seen.X * UI.CanvasEx.width, (1 - seen.Y) * UI.CanvasEx.height);
        await player.Rest();
    }

    public static async Task TapSky(this TestPlayer player)
    {
        await player.TapAt(120, 400);
        await player.Rest();
    }

    /// <summary>Swipes across half of the window: 1 to the right, −1 to the left.</summary>
    public static async Task Swipe(this TestPlayer player, int direction, bool waits = true)
    {
        await player.DragAt(UI.CanvasEx.width * (0.5f - direction * 0.22f), 300, direction * UI.CanvasEx.width * 0.44f, 0);
        if (waits)
            await player.Rest();
    }

    /// <summary>Turns the wheel in the middle: 1 goes closer, −1 back.</summary>
    public static async Task Zoom(this TestPlayer player, int direction)
    {
        await player.WheelAt(UI.CanvasEx.width / 2, 120, -direction);
        await player.Wait(0.7);
    }

    public static Task Rest(this TestPlayer player) => player.WaitFor(static () => !Heroines.IsInTransition, "the camera to rest");
}
