using Nerith.ADV;
using Nerith.Date;
using Nerith.Game.Tests.Heroine;
using Nerith.UI;
using Nerith.UI.Date;
using static Nerith.Date.DateStateManager;

namespace Nerith.Game.Tests.Outings;

/// <summary>What the robot does on an outing.</summary>
static class Outing
{
    static DateStateManager? States => Scenes.FindFirst<DateStateManager>(inactive: true);

    public static DateShare Share => States!.Share;

    public static bool IsIn(StateType state) => States?.GetState(state)?.Node.ActiveInHierarchy == true;

    /// <summary>Chooses a place from the heroine's list.</summary>
    public static async Task SetOut(this TestPlayer player, int heroine, string place, bool isPossible = true, bool goesOn = false)
    {
        await player.Visit(heroine);
        await player.Tap("dateButton");
        await player.WaitFor("scenarioListButton");
        await player.Wait(0.5);
        await player.Leave(place, isPossible, goesOn);
    }

    /// <param name="goesOn">Whether the outing is under way, which asks nothing.</param>
    public static async Task Leave(this TestPlayer player, string place, bool isPossible = true, bool goesOn = false)
    {
        var row = Scenes.FindAll<DateSpotElement>().First(spot => spot.Node.AllBelow<Text>().Any(text => text.Value == place));
        await player.TapMiddle(row.Button);
        if (!isPossible || goesOn)
            return;
        await player.WaitFor("btnOk");
        await player.Tap("btnOk");
    }

    public static Task WaitForState(this TestPlayer player, StateType state) => player.WaitFor(() => IsIn(state), $"the state {state}");

    /// <summary>Reads the story that leads to a state, which shows the heroine in her place from its first picture on.</summary>
    public static async Task ReadStory(this TestPlayer player, StateType until)
    {
        await player.WaitFor(static () => ADVCmds.Reference?.Share.ScenarioData is not null && !Story.HasEnded, "a story");
        await player.ReadToEnd();
        await player.WaitFor(static () => Share.DateScene!.Roots.Any(static root => root.ActiveSelf), "the outing");
        var view = Share.Date3D.Camera.Transform.Position;
        await player.WaitForState(until);
        await player.Wait(1);
        Assert.Equal(view, Share.Date3D.Camera.Transform.Position);
    }

    /// <param name="isFull">Whether the limit of presents is reached, so that the dialog says so.</param>
    public static async Task Choose(this TestPlayer player, int present, int count, bool isFull = false)
    {
        var icon = Scenes.FindFirst<PresentSelect>()!.Elements.First(icon => icon.ItemID == present);
        await player.TapMiddle(icon);
        await player.WaitFor(isFull ? "btnOk" : "btnPlus");
        if (isFull)
            await player.Read("プレゼントの選択数が上限です");
        for (var more = 0; more < count; more++)
            await player.Tap("btnPlus");
        await player.Tap("btnOk");
        await player.WaitFor(static () => Dialog.Instance.DialogCount == 0, "the dialog to close");
        await player.Wait(0.3);
    }

    /// <summary>
    /// Watches the gauges to their end, closes all celebrations, and leaves the result. Returns the names of the
    /// celebrations.
    /// </summary>
    /// <param name="isLeftByKey">Whether the robot leaves with the back key instead of the button.</param>
    public static async Task<List<string>> SeeResult(this TestPlayer player, string picture, bool isLeftByKey = false)
    {
        var celebrated = new List<string>();
        while (!player.CanTap("tapToNext"))
        {
            await player.WaitFor(() => player.CanTap("tapToNext") || MainCanvas.Instance.CurrentView is { IsAnimation: false },
                "the result to go on");
            if (MainCanvas.Instance.CurrentView is not { } view)
                continue;
            celebrated.Add(view.Presenter!.GetType().Name);
            await player.Wait(1.6);
            await player.Picture($"{picture}-{celebrated.Count}");
            view.Close();
            await player.WaitFor(() => !view.IsAlive, "the celebration to end");
        }
        await player.Picture(picture);
        // The charm can be tapped without leaving the result.
        await player.Tap("charm");
        await player.Read("このおでかけスポットのクリア記念として");
        await player.Tap("btnOk");
        await player.WaitFor(static () => Dialog.Instance.DialogCount == 0, "the dialog to close");
        Assert.True(IsIn(StateType.Result));
        await (isLeftByKey ? player.Back() : player.Tap("tapToNext"));
        return celebrated;
    }

    public static Task TapMiddle(this TestPlayer player, Component control)
    {
        var quad = (Quadnode)control.Transform;
        var middle = quad.ToScreen(quad.Rect.Center);
        return player.TapAt(middle.X, Canvas.Reference.Y - middle.Y);
    }
}
