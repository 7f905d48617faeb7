using Nerith.UI;

namespace Nerith.Game.Tests;

[Collection("Game")]
public sealed class ScreenPictures
{
    [Fact]
    public async Task A_screen_without_a_template_opens_as_a_sheet_that_closes()
    {
        await using var player = await Session.Offline();
        var content = MainCanvas.AddTrainingView()!;
        await player.Wait(0.5);
        await player.Picture("screens/placeholder");
        await player.Tap("btnOk");
        await player.WaitFor(() => content.IsGone(), "the sheet to close");
        Assert.Null(MainCanvas.Instance.CurrentView);
    }
}
