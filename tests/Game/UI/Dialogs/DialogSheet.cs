using Nerith.UI;
using SkiaSharp;

namespace Nerith.Game.Tests.Dialogs;

/// <summary>
/// Opens the dialogs of an area one by one and checks that each fits the screen with no text cut, that keys begin in it at
/// nothing that costs, and that the back key leaves it.
/// Their pictures go to build/pictures/dialogs/AREA, and four at a time onto the sheets AREA-1, AREA-2 … beside that folder.
/// An area is a class with a table of rows.
/// </summary>
public abstract class DialogSheet(string area, bool isLoggedIn = true, int cellWidth = 1000)
{
    const int Columns = 2, Rows = 2, CellHeight = 750;

    /// <param name="Then">What the player does before the picture is taken.</param>
    protected sealed record Row(string Name, Func<Dialog, IDisposable> Open, Func<TestPlayer, Task>? Then);

    protected abstract IEnumerable<Row> Table { get; }

    /// <summary>Whether keys choose in the dialogs of this area. In a tutorial they only go on, and the back key waits for its end.</summary>
    protected virtual bool AnswersToKeys => true;

    /// <summary>Whether the back key leaves a dialog. One that needs an answer stays.</summary>
    protected virtual bool IsOptional(string name) => true;

    protected static Row Show<T>(string name, Func<Dialog, Observable<T>> factory, Func<TestPlayer, Task>? then = null) =>
        new(name, dialog => factory(dialog).Subscribe(), then);

    [Fact]
    public async Task Every_dialog_fits_the_screen_and_shows_its_texts_whole()
    {
        await using var player = await (isLoggedIn ? Session.LoggedIn() : Session.Offline());
        Loading.Instance.Hide();
        UIManager.Instance.BackGround.Node.ActiveSelf = true;
        var (pictures, faults) = (new List<(string Name, SKBitmap Picture)>(), new List<string>());
        foreach (var row in Table)
        {
            using var dialog = row.Open(Dialog.Instance);
            await player.Wait(1);
            await (row.Then?.Invoke(player) ?? Task.CompletedTask);
            await player.WaitFor(static () => !PendingWork.Any, "the dialog's pictures");
            await player.Wait(0.5);
            pictures.Add((row.Name, await player.Picture($"dialogs/{area}/{row.Name}")));
            var presenter = Dialog.Instance.AddDialogPresenter.Alive();
            faults.AddRange(FaultsOf(presenter?.Node).Select(fault => $"{row.Name}: {fault}"));
            if (presenter is not null && AnswersToKeys)
                faults.AddRange((await FaultsWithKeys(player, presenter, IsOptional(row.Name))).Select(fault => $"{row.Name}: {fault}"));
        }
        foreach (var (index, page) in pictures.Chunk(Columns * Rows).Index())
            WriteSheet($"dialogs/{area}-{index + 1}", page);
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    static IEnumerable<string> FaultsOf(Scenode? dialog)
    {
        if (dialog?.FindBelow("dialogRect")?.Transform is not Quadnode { LocalScale.Y: > 0.99f } frame)
            return ["is not open"];
        var cut = Legibility.FaultsOf(dialog);
        return frame.Width > Canvas.Reference.X || frame.Height > Canvas.Reference.Y ? cut.Append($"is {frame.Rect.Size} large") : cut;
    }

    static async Task<List<string>> FaultsWithKeys(TestPlayer player, DialogPresenter dialog, bool isOptional)
    {
        const int mostPages = 12;
        var faults = new List<string>();
        Selection.Show();
        await player.Wait(0.3);
        if (Selection.Current is not { Costs: false } first || !Selection.IsReady || !first.Node.IsBelow(dialog.Node))
            faults.Add($"has keys begin at {(Selection.IsReady ? Selection.Current!.Node.Name : "nothing")}");
        // In a guide's pages, the key turns back before it leaves.
        for (var page = 0; page < mostPages && dialog.Alive() is { IsAnswered: false }; page++)
        {
            await player.Back();
            await player.Wait(0.2);
        }
        if (dialog.Alive() is { IsAnswered: false } == isOptional)
            faults.Add(isOptional ? "is not left by the back key" : "is left without an answer");
        return faults;
    }

    void WriteSheet(string name, (string Name, SKBitmap Picture)[] page)
    {
        using var sheet = new PictureGrid(page.Length, Columns, cellWidth, CellHeight);
        foreach (var (label, picture) in page)
            using (picture)
                sheet.Add(picture, label, SKRect.Create((picture.Width - cellWidth) / 2f, 0, cellWidth, CellHeight));
        sheet.Save(name);
    }
}
