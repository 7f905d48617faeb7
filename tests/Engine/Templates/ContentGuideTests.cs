using Nerith.Formats;
using Nerith.Robot;

namespace Nerith.Engine.Tests;

/// <summary>The view of the dialog with which content/README.md explains templates.</summary>
public sealed class AmountView : Component
{
    [Authored] public Text Amount { get; } = null!;
    [Authored] public Button BtnOk { get; } = null!;
    [Authored] public Text? Hint { get; }
    [Authored] public int Most { get; } = 99;

    void Change(int by) => Amount.Value = $"{Math.Clamp(int.Parse(Amount.Value) + by, 1, Most)}";
}

public sealed class ContentGuideTests
{
    [Fact]
    public async Task The_dialog_in_the_guide_works()
    {
        await using var player = await TestPlayer.Start(() =>
        {
            var screen = Canvas.Create("screen").Node;
            var guide = File.ReadAllText(ContentFolder.At("README.md")).Split("```xml")[1].Split("```")[0].Trim();
            foreach (var xml in new[] { "<Page title='ショップ' overline='SHOP'/>", "<Shape style='dim' fill='0'/>", guide })
                Snippet.Read(xml).Instantiate(screen);
        });
        for (var i = 0; i < 12; i++)
            await player.Tap("IconButton[1]");
        await player.Picture("guide");
        Assert.Equal("10", Scenes.FindFirst<AmountView>()!.Amount.Value);
    }
}
