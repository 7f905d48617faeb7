using Nerith.UI;
using static Nerith.General.GameDefine;

namespace Nerith.Game.Tests.Heroine;

/// <summary>The moving stills as they fill the screen, to be looked at.</summary>
public sealed class StillStrips
{
    const int Moments = 6, Width = 520;

    /// <summary>Seconds into the blinking.</summary>
    const double FirstBlink = 2.43;

    [Fact]
    public async Task Every_rarest_card_breathes_and_blinks()
    {
        await using var player = await Session.LoggedIn();
        var cards = MasterData.GetMCardAll().Where(static card => SHOW_SKELETAL_LIST.Contains(card.Id)).ToList();
        using var sheet = new PictureGrid(cards.Count * Moments, Moments, Width, Width * 9 / 16);
        foreach (var card in cards)
        {
            var still = Snippet.Read("<FullStill/>").Instantiate(UIManager.Instance.GetLoadAchievementTransform().Node).Get<FullStill>()!;
            still.SetCard(card.Id);
            await player.WaitFor(() => still.IsSkeletal, $"the still of card {card.Id}");
            List<double> changes = [];
            SkiaSharp.SKBitmap? before = null;
            for (var moment = 0; moment < Moments; moment++)
            {
                if (moment == 3)
                    still.Node.Below<SkeletalPicture>()!.Play(track: 1, "blink", loops: true, mix: 0);
                await player.Wait(moment == 3 ? FirstBlink : 0.65);
                var now = await player.Picture("units/still");
                sheet.Add(now, $"{card.Id}");
                if (before is not null)
                    changes.Add(Picture.ContactSheet.Difference(before, now));
                before = now;
            }
            Assert.All(changes, static change => Assert.True(change > 0.002, "The still does not move."));
            still.Node.Destroy();
        }
        sheet.Save("units/stills");
    }
}
