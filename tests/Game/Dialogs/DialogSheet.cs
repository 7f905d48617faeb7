using Nerith.Engine;
using Nerith.General;
using Nerith.Robot;
using Nerith.UI;
using R3;
using SkiaSharp;

namespace Nerith.Game.Tests.Dialogs;

/// <summary>
/// Opens the dialogs of an area one by one and checks that each fits the screen with no text cut.
/// Their pictures go to build/pictures/dialogs/AREA, and four at a time onto the sheets AREA-1, AREA-2 … beside that folder.
/// An area is a class with a table of rows.
/// </summary>
[Collection("Game")]
public abstract class DialogSheet(string area, bool isLoggedIn = true, int cellWidth = 1000)
{
    const int Columns = 2, Rows = 2, CellHeight = 750;

    /// <param name="Then">What the player does before the picture is taken.</param>
    protected sealed record Row(string Name, Func<Dialog, IDisposable> Open, Func<Player, Task>? Then);

    protected abstract IEnumerable<Row> Table { get; }

    protected static Row Show<T>(string name, Func<Dialog, Observable<T>> factory, Func<Player, Task>? then = null) =>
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
            faults.AddRange(FaultsOf(Dialog.Instance.AddDialogPresenter.Alive()?.Node).Select(fault => $"{row.Name}: {fault}"));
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

    void WriteSheet(string name, (string Name, SKBitmap Picture)[] page)
    {
        using var sheet = new PictureGrid(page.Length, Columns, cellWidth, CellHeight);
        foreach (var (label, picture) in page)
            using (picture)
                sheet.Add(picture, label, SKRect.Create((picture.Width - cellWidth) / 2f, 0, cellWidth, CellHeight));
        sheet.Save(name);
    }
}
