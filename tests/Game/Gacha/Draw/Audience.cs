using Nerith.Gacha;
using static Nerith.Gacha.GachaProduction;

namespace Nerith.Game.Tests.Gacha;

/// <summary>Watches the presentation of prizes that a test has chosen, without the screens around it.</summary>
sealed class Audience
{
    readonly TestPlayer player;
    readonly GachaProduction production;
    readonly Routine routine;

    public Audience(TestPlayer player, CardDatas draw, bool readsAhead = false)
    {
        this.player = player;
        var house = Scenes.FindNode("house") ?? Snippet.Read("""
            <Node name="house">
              <DrawCamera/>
              <Node name="root"/>
              <Canvas order="-10" layer="interface"><Node each="back, views, buttons" name="{each}" fill="0"/></Canvas>
            </Node>
            """).Instantiate();
        house.Name = "house";
        Scenes.Keep(house);
        production = Assets.Load<Scenode>("Prefabs/Gacha/ViewGachaProduction")!.Instantiate(house.FindBelow("views"))
            .Get<GachaProduction>()!;
        production.ReadsAhead = readsAhead;
        production.Init(house.Find("root")!.Transform, house.FindBelow("buttons")!.Transform, house.FindBelow("back")!);
        routine = production.Run(production.Execute(draw));
        routine.WhenEnded(production.Term);
    }

    public GachaProduction Production => production;

    public bool IsOver => routine.IsDone;

    public GachaProductionView View => production.Node.Get<GachaProductionView>()!;

    /// <summary>The piece that is seen.</summary>
    public GachaProductionObject? Piece => production.Playing is { IsActive: true } piece ? piece : null;

    public double Time => Piece!.Director.Time;

    public double Duration => Piece!.Director.Duration;

    /// <param name="rolls">Those of its own reveal and of its shard among the others; 0 keeps the colour.</param>
    public static CardData Prize(int id, bool isCard = false, bool isNew = false, params int[] rolls)
    {
        var left = new Queue<int>(rolls);
        var rarity = isCard ? MasterData.GetMCard(id)!.Rare : MasterData.GetMCharacter(id)?.Rare ?? 1;
        return new(isCard ? GachaItemType.Card : GachaItemType.Character, id, GetProductionType(rarity),
            () => left.TryDequeue(out var roll) ? roll : 0) { NewCard = isNew };
    }

    /// <summary>A draw without teasers.</summary>
    public static CardDatas Draw(params CardData[] prizes)
    {
        var draw = new CardDatas();
        Array.ForEach(prizes, draw.CardAdd);
        return draw;
    }

    public Task Until(double seconds) =>
        player.WaitFor(() => Piece is not null && Time >= Math.Min(seconds, Duration), $"{seconds} s");

    public Task Tap() => player.TapAt(667, 300);

    /// <summary>Does something that ends the piece that is seen, and waits for the next one or the end.</summary>
    public async Task Leave(Func<Task> how)
    {
        var former = Piece;
        await how();
        await player.WaitFor(() => IsOver || Piece is { } next && next != former, "what follows");
    }

    /// <summary>Taps from the first teaser to the first prize.</summary>
    public async Task Hurry()
    {
        await Until(0);
        await Tap();
        await player.Frames(2);
        await Tap();
        await player.WaitFor("openTap");
        await Tap();
        await player.Frames(2);
        await Leave(Tap);
    }
}
