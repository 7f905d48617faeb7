using Nerith.Gacha;
using static Nerith.Game.Tests.Gacha.Audience;

namespace Nerith.Game.Tests.Gacha;

/// <summary>Draws the teasers and every reveal into build/pictures/draws.</summary>
public sealed class DrawStrips
{
    const int Width = 500, Height = 281;

    [Fact]
    public async Task Every_teaser_leads_to_the_shards_and_waits_there()
    {
        await using var player = await Session.LoggedIn();

        await Film("plain", Draw(Prize(1001, isCard: true)), before: [0.9, 1.45, 2.3, 3.8, 4.7, 5.2, 5.8, 6.45],
            after: [], closes: true);

        var golden = Draw([
            .. Enumerable.Range(1, 4).Select(id => Prize(1000 + id, isCard: true)), Prize(3), Prize(1009, isCard: true),
            Prize(42, rolls: [0, 99]), Prize(44), Prize(169, isCard: true), Prize(49, rolls: [0, 75])
        ]);
        (golden.LoadingDirect, golden.CommonEffectDirect, golden.CommonPrayerEffectDirect) = (1, 3, 2);
        golden.GateMotionDirect = golden.WarpEffectDirect = true;
        await Film("golden", golden, before: [0.9, 2.3, 3.8, 4.7, 5.2, 7.6], after: [10.95, 11.45, 12.1]);

        var featured = Draw(Prize(50, rolls: [0, 90]));
        featured.LoadingDirect = 3;
        featured.WinkDirect = featured.DuoDirect = true;
        await Film("featured", featured, before: [2.05, 2.35, 3.45, 3.95, 4.9, 5.55], after: [8.4, 8.85, 9.4]);

        async Task Film(string name, GachaProduction.CardDatas draw, double[] before, double[] after, bool closes = false)
        {
            using var sheet = new PictureGrid(12, 4, Width, Height);
            var audience = new Audience(player, draw);
            await player.Wait(0.6);
            await Add(sheet, player, "loading");
            foreach (var time in before)
                await At(time);
            await player.WaitFor("openTap");
            await player.Wait(0.3);
            sheet.Add(await player.Picture($"draws/{name}_tap"), "tap");
            await audience.Tap();
            foreach (var time in after)
                await At(time);
            if (closes)
            {
                await audience.Leave(static () => Task.CompletedTask);
                await At(0.1);
                await At(1);
            }
            sheet.Save($"draws/{name}");
            while (!audience.IsOver)
            {
                if (player.CanTap("skipButton"))
                    await player.Tap("skipButton");
                await player.Wait(0.5);
            }

            async Task At(double time)
            {
                await audience.Until(time);
                await Add(sheet, player, $"{time:0.0}");
            }
        }
    }

    /// <param name="moments">Seconds before its end at which each reveal is seen, besides its held picture.</param>
    [Theory]
    [InlineData(1, 1, new double[0])]
    [InlineData(2, 41, new[] { 1.2 })]
    [InlineData(3, 49, new[] { 1.75, 1.0 })]
    public async Task Every_character_has_her_own_reveal(int stars, int first, double[] moments)
    {
        await using var player = await Session.LoggedIn();
        var ids = Enumerable.Range(first, 8).ToList();
        var audience = new Audience(player, Draw([.. ids.Select(id => Prize(id, isNew: id % 2 == 1))]));
        using var sheet = new PictureGrid(ids.Count * (moments.Length + 1), stars == 3 ? 6 : 4, Width, Height);
        await audience.Hurry();

        foreach (var id in ids)
        {
            await Reveal(player, audience, sheet, $"character_{id}", moments);
            Assert.Contains(MasterData.GetMCharacter(id)!.Name, player.Texts());
            var face = Camera.Main!.WorldToViewport(audience.Piece!.Node.FindBelow("Face")!.Transform.Position);
            Assert.InRange(face.X, 0.5, 0.85);
            Assert.InRange(face.Y, 0.45, 0.92);
            await audience.Leave(audience.Tap);
        }
        sheet.Save($"draws/characters_{stars}");
    }

    [Fact]
    public async Task Cards_are_revealed_by_their_rarity_and_shards_crack_into_it()
    {
        await using var player = await Session.LoggedIn();
        (int Id, int Roll, double[] Moments)[] cards =
            [(1002, 0, [0.6]), (1012, 99, [1.7, 1.3, 0.95]), (1027, 75, [1.95, 1.65, 1.2]),
                (171, 99, [5.4, 3.3, 1.8, 1.2, 0.6])];
        var audience = new Audience(player,
            Draw([.. cards.Select(card => Prize(card.Id, isCard: true, isNew: true, card.Roll))]));
        using var sheet = new PictureGrid(16, 4, Width, Height);
        await audience.Hurry();

        foreach (var (id, _, moments) in cards)
        {
            await Reveal(player, audience, sheet, $"card_{id}", moments);
            Assert.Contains(MasterData.GetMCard(id)!.Name, player.Texts());
            Assert.Equal(id == 171, audience.View.SkeletalObject.ActiveSelf);
            await audience.Leave(audience.Tap);
        }
        sheet.Save("draws/cards");
    }

    static async Task Reveal(TestPlayer player, Audience audience, PictureGrid sheet, string name, double[] moments)
    {
        foreach (var left in moments)
        {
            await audience.Until(audience.Duration - left);
            await Add(sheet, player, $"{audience.Time:0.0}");
        }
        await audience.Until(audience.Duration);
        await player.Wait(0.8);
        sheet.Add(await player.Picture($"draws/held/{name}"), name);
        Assert.Empty(Legibility.Faults());
    }

    static async Task Add(PictureGrid sheet, TestPlayer player, string label)
    {
        using var picture = await player.Look();
        sheet.Add(picture, label);
    }
}
