using Nerith.ADV;
using Nerith.Scenario;

namespace Nerith.Game.Tests;

/// <summary>What the robot does with a running story, whichever way it has been started.</summary>
static class Reader
{
    /// <summary>A limit for taps, which is higher than any story needs.</summary>
    const int MostTaps = 300;

    /// <summary>Pictures of which a sheet consists at most; graphics libraries refuse images of more than 16,384 pixels.</summary>
    const int MostInSheet = 120;

    /// <summary>A place in the picture that no control covers.</summary>
    public static Task TapPicture(this TestPlayer player) => player.TapAt(120, 300);

    /// <summary>The line, subtitle or caption that waits for the player; null between two of them.</summary>
    public static string? Line => ADVScenarioCommonUI.Reference is not { } screen ? null
        : Timeline is { } scene ? LineOf(scene)
        : screen.Presenter.Talk.IsOpen ? screen.Presenter.TextEscapementer.Text
        : screen.SubtitlePresenter.IsOpen ? screen.SubtitlePresenter.Node.Below<TextEscapementer>(inactive: true)!.Text
        : screen.Telop.IsOpen ? screen.Telop.Node.Below<Text>(inactive: true)!.Value
        : null;

    /// <summary>The running timeline scene; null if there is none.</summary>
    public static Presenter? Timeline => Scenes.FindFirst<Presenter>();

    /// <summary>Lets the story run, without a tap, until it has ended.</summary>
    public static Task WaitForEnd(this TestPlayer player) => player.WaitFor(Ending(), "the story's end");

    /// <summary>Waits until the next text is complete, and returns it.</summary>
    /// <param name="isHurried">Whether the robot taps to complete the text at once.</param>
    public static async Task<string> WaitForLine(this TestPlayer player, bool isHurried = false)
    {
        await player.WaitFor(static () => Line is not null, "a line");
        var line = Line!;
        if (isHurried && IsAppearing)
            await player.TapPicture();
        await player.WaitFor(static () => !IsAppearing, "the whole line");
        if (!isHurried)
            await player.Frames(6);
        return line;
    }

    /// <summary>Waits for the next text, closes it with a tap, and returns it.</summary>
    public static async Task<string> ReadOn(this TestPlayer player)
    {
        var line = await player.WaitForLine();
        await player.TapPicture();
        return line;
    }

    /// <summary>Reads until a text that contains these words is complete.</summary>
    public static async Task ReadTo(this TestPlayer player, string words)
    {
        for (var taps = 0; !(await player.WaitForLine()).Contains(words); taps++)
        {
            Assert.True(taps < MostTaps, $"The story does not get past \"{Line}\".");
            await player.TapPicture();
        }
    }

    public static async Task ChooseAnswer(this TestPlayer player, string words)
    {
        await player.WaitFor(() => player.CanTap("choice0"), "a choice");
        var answers = Windows.Tree().Where(static node => node.Name.StartsWith("choice") && node.Get<Button>() is not null);
        await player.Tap(answers.First(node => node.Below<Text>()!.Value.Contains(words)).Name);
    }

    /// <summary>
    /// Reads the story to its end, takes the same answer in every choice, and confirms every dialog. Returns all texts,
    /// and checks that each is legible.
    /// </summary>
    /// <param name="pictures">Name of a sheet with pictures of the texts; null to take none.</param>
    /// <param name="isHurried">
    /// Whether the robot completes texts with a tap, except for pictures. A text that cannot be closed yet is then
    /// returned twice.
    /// </param>
    /// <param name="onLine">What to do at each complete text before it is closed.</param>
    /// <param name="isFilm">
    /// Whether the sheet has a row for each text, with its beginning, its middle and its end, so that the camera's way and
    /// people's motions show. Where something happens meanwhile, there are further rows.
    /// </param>
    public static async Task<List<string>> ReadToEnd(this TestPlayer player, string? pictures = null, int oneIn = 1, int answer = 0,
        bool isHurried = false, Func<string, Task>? onLine = null, bool isFilm = false)
    {
        var hasEnded = Ending();
        var lines = new List<string>();
        var looks = new List<SkiaSharp.SKImage>();
        string[] buttons = [$"choice{answer}", "choice0", "btnOk", "btnYes"];
        for (var taps = 0; ; taps++)
        {
            Assert.True(taps < MostTaps, $"The story does not get past \"{Line}\".");
            await player.WaitFor(() => hasEnded() || Line is not null || WaitsForTap || buttons.Any(player.CanTap), "the story to go on");
            if (hasEnded())
                break;
            var isPictured = pictures is not null && taps % oneIn == 0;
            if (isPictured && isFilm)
                await player.Film(looks);
            if (Line is not null)
            {
                lines.Add(await player.WaitForLine(isHurried && !isPictured));
                await (onLine?.Invoke(lines[^1]) ?? Task.CompletedTask);
            }
            else
                await player.Wait(0.3);
            Assert.Empty(Legibility.Faults());
            if (isPictured)
                looks.Add(await player.Look());
            if (buttons.FirstOrDefault(player.CanTap) is { } button)
                await player.Tap(button);
            else if (Line is not null || WaitsForTap)
                await player.TapPicture();
        }
        if (pictures is not null)
            Save(looks, pictures);
        return lines;
    }

    /// <summary>
    /// Pictures a text until it can be read and everything that happens in it is over, but for the last picture of its
    /// row.
    /// </summary>
    static async Task Film(this TestPlayer player, List<SkiaSharp.SKImage> looks)
    {
        var executor = Story.Host.ScenarioExecutor;
        var isLively = executor.HasCues;
        await player.Wait(0.25);
        looks.Add(await player.Look());
        do
        {
            await player.Wait(isLively ? 0.35 : 1.1);
            looks.Add(await player.Look());
        }
        while (executor.HasCues || looks.Count % 3 != 2);
        if (isLively)
            await player.Wait(0.35);
    }

    /// <summary>The picture alone, without the windows over it.</summary>
    public static async Task<SkiaSharp.SKImage> LookBehindWindows(this TestPlayer player)
    {
        var windows = Windows;
        windows.ActiveSelf = false;
        var look = await player.Look();
        windows.ActiveSelf = true;
        return look;
    }

    /// <summary>Presses a button of the story's menu, and opens the menu first if necessary.</summary>
    public static async Task TapInMenu(this TestPlayer player, string button)
    {
        await player.WaitFor(() => player.CanTap("menuToggle"), "the story's menu");
        if (!Windows.Below<EventMenuView>()!.IsExpanded)
            await player.Tap("menuToggle");
        await player.Tap(button);
    }

    /// <summary>Skips the running story, or the one that is about to start, with the menu.</summary>
    public static async Task SkipScenario(this TestPlayer player)
    {
        await player.TapInMenu("btnSkip");
        await player.Tap("btnOk");
        await player.WaitUntilGone("textScroll");
    }

    static Scenode Windows => Timeline?.ScenarioUI.Node ?? Story.Host.CommonUI.Node;

    static bool IsAppearing => Windows.AllBelow<TextEscapementer>().Any(static text => text.IsWorking) ||
        Timeline?.LineEscapementer.IsWorking == true ||
        Story.Host.CommonUI.Telop is { IsOpen: true, IsAnimating: true };

    static bool WaitsForTap => ADVCmds.Reference?.ScenarioExecutor.IsWaiting(WaitKind.ByClick) == true;

    /// <summary>The text that waits for a tap. It is empty in a pause without a line.</summary>
    static string? LineOf(Presenter scene) => scene.CurrentState != Presenter.State.Pause ? null
        : scene.TextEscapementer.Text is { Length: > 0 } talk ? talk : scene.LineEscapementer.Text;

    /// <summary>
    /// Returns a function that tells whether the story that is running now has ended, even if the next one is already
    /// there.
    /// </summary>
    static Func<bool> Ending()
    {
        var (host, story) = (Story.Host, Story.Host.Share.ScenarioData);
        return () => !host.IsAlive || host.Share.ScenarioData != story || Story.HasEnded;
    }

    /// <summary>Writes a sheet, and further ones with a number for what does not fit on it.</summary>
    static void Save(List<SkiaSharp.SKImage> looks, string name)
    {
        foreach (var (number, part) in looks.Chunk(MostInSheet).Index())
        {
            using var sheet = new PictureGrid(part.Length, columns: 3, width: 667, height: 375);
            foreach (var look in part)
                using (look)
                    sheet.Add(look);
            sheet.Save(number == 0 ? name : $"{name}-{number + 1}");
        }
    }
}
