using Google.Protobuf;
using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserInventory;

namespace Nerith.Balance;

// What a new player does at home: takes what is given, draws, forms the party anew, and makes it grow.
sealed partial class Beginner
{
    const int TutorialDraw = 1, FreeDraw = 8, TicketDraw = 21, TenDraw = 25, CardTicketDraw = 31, Dew = 301;

    /// <param name="element">The element of those who shall grow first.</param>
    public void GetStronger(int element = AutoFormation.None)
    {
        server.Now += Growing;
        device.Home();
        TakeGifts();
        Draw(FreeDraw);
        while (Draw(TenDraw) || Draw(TicketDraw) || Draw(CardTicketDraw))
        {
        }
        Form(element);
        BuyDew();
        foreach (var grow in new Action<Deck>[] { GrowCharacter, BreakLimit, GrowCards, GrowWeapon, OpenBoard })
            foreach (var row in Rows())
                grow(row);
    }

    /// <summary>The party that the game recommends: the strongest, or of the strongest with an element.</summary>
    void Form(int element = AutoFormation.None)
    {
        var rows = device.Read(player => new AutoFormation(player.Units, new(Element: element)).Form(player.Party(PartyNo)));
        device.Call<Api.Deck.ResponseSet>("deck/set", new Api.Deck.RequestSet { DeckList = { rows } });
    }

    /// <summary>Buys as much as the money allows to use: each one costs as much again when it is used.</summary>
    void BuyDew()
    {
        var price = master.Get<MShop>(Dew).ConsumeQuantity;
        var purchase = new Api.Shop.RequestBuy { ShopId = Dew, BuyCount = 1 };
        while (device.Read(SpareMoney) >= 2 * price && Try<Api.Shop.ResponseBuy>("shop/buy", purchase))
        {
        }

        int SpareMoney(Player player) => player.User.Money - master.Rows<MItem>()
            .Where(static item => item.Type == (int)GrowType.Character).Sum(item => item.EffectValue * player.Quantity(item.Id));
    }

    List<Deck> Rows() => device.Read(static player => player.Party(PartyNo));

    void TakeGifts()
    {
        foreach (var (tab, panel) in new[] { (1, 1), (1, 2), (2, 0), (3, 0), (4, 0) })
            Try<Api.Mission.ResponseAllReceive>("mission/all_receive",
                new Api.Mission.RequestAllReceive { TabType = tab, PanelNo = panel });
        Try<Api.Presentbox.ResponseReceive>("presentbox/receive", new Api.Presentbox.RequestReceive { Page = 1 });
    }

    bool Draw(int sell) => Try<Api.Gacha.ResponseDraw>("gacha/draw", new Api.Gacha.RequestDraw { GachaSellId = sell });

    void BreakLimit(Deck row)
    {
        var character = device.Read(player => player.Character(row.CharacterId)!);
        var pieces = GameDefine.GetRequireFragment(character.Rare);
        if (pieces > 0 && character.Fragment >= pieces)
            device.Call<Api.Character.ResponseIncrease>("character/increase",
                new Api.Character.RequestIncrease { CharacterId = character.CharacterId, FragmentCount = pieces });
    }

    void GrowCharacter(Deck row)
    {
        if (Choose(player => GrowthTarget.Of(master, player.Character(row.CharacterId)!), row) is var (ids, counts, _, price))
            device.Call<Api.Character.ResponseGrow>("character/grow", new Api.Character.RequestGrow
            {
                CharacterId = row.CharacterId, ItemIdList = { ids }, ItemQuantityList = { counts }, Money = price
            });
    }

    void GrowCards(Deck row)
    {
        foreach (var id in row.CardIds().Where(static id => id > 0))
        {
            if (Choose(player => GrowthTarget.Of(master, CardOf(player)), row) is var (ids, counts, _, price))
                device.Call<Api.Card.ResponseGrow>("card/grow", new Api.Card.RequestGrow
                {
                    BaseId = id, UserItemInventoryIdList = { ids }, ItemQuantityList = { counts }, Money = price
                });
            if (Choose(player => GrowthTarget.OfSkill(master, CardOf(player)), row) is var (_, notes, items, fee))
                device.Call<Api.Card.ResponseUpgradeSkill>("card/upgrade_skill", new Api.Card.RequestUpgradeSkill
                {
                    CardId = id, ItemIdList = { items }, ItemQuantityList = { notes }, Money = fee
                });

            TUserCardInventory CardOf(Player player) => player.Cards.First(card => card.CardId == id);
        }
    }

    void GrowWeapon(Deck row)
    {
        var id = device.Read(static player => player.HasUnlocked(TutorialDefine.eTutorialIds.WEAPON_CREATE_24))
            ? row.MainUserWeaponInventoryId
            : 0;
        if (id > 0 && Choose(player => GrowthTarget.Of(master, player.Weapons[id]), row) is var (ids, counts, _, price))
            device.Call<Api.Weapon.ResponseGrow>("weapon/grow", new Api.Weapon.RequestGrow
            {
                UserWeaponInventoryId = id, ItemIdList = { ids }, ItemQuantityList = { counts }, Money = price
            });
    }

    /// <summary>Opens what can be paid for of a growth board, from its start outwards.</summary>
    void OpenBoard(Deck row)
    {
        foreach (var node in master.BoardOf(row.CharacterId))
        {
            var flags = GrowthBoard.Flags(device.Read(player => player.Character(row.CharacterId)!.ReleaseNodeFlags));
            if (!GrowthBoard.IsReleased(flags, node.NodeId) && GrowthBoard.IsReachable(flags, node)
                && !Try<Api.Heartscope.ResponseRelease>("heartscope/release", new Api.Heartscope.RequestRelease
                {
                    CharacterId = row.CharacterId, NodeId = node.NodeId, ItemQuantityList = { node.ConsumeQuantity }
                }))
                return;
        }
    }

    /// <summary>
    /// What the button for an automatic choice picks. A share is kept for each of the party's later rows, unless the first may take all.
    /// </summary>
    (List<int> Records, List<int> Counts, List<int> Items, int Price)? Choose(Func<Player, GrowthTarget> target, Deck row) =>
        device.Read<(List<int>, List<int>, List<int>, int)?>(player =>
        {
            var rest = SharesEvenly ? Rows(player).Count(other => other.Idx >= row.Idx) : 1;
            var choice = new MaterialChoice(target(player), master.Rows<MItem>(),
                item => (player.Quantity(item.Id) + rest - 1) / rest);
            if (!choice.AutoSelect(player.User.Money / rest))
                return null;
            var chosen = choice.SelectedItems;
            var items = chosen.Select(static portion => portion.Item.Id).ToList();
            return (items.ConvertAll(id => player.Items.First(item => item.ItemId == id).Id),
                [.. chosen.Select(static portion => portion.Count)], items, choice.Money);
        });

    static List<Deck> Rows(Player player) => player.Party(PartyNo);

    /// <summary>Whether the server allows it.</summary>
    bool Try<T>(string path, IMessage request) where T : IMessage, new()
    {
        try
        {
            device.Call<T>(path, request);
            return true;
        }
        catch (GameError)
        {
            return false;
        }
    }
}
