using Google.Protobuf;
using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserInventory;

namespace Nerith.Balance;

// What she does at home: takes what she is given, draws, makes her party grow, and forms it anew.
sealed partial class Beginner
{
    const int TutorialDraw = 1, FreeDraw = 8, SureDraw = 9;

    /// <summary>Ten draws of characters and of cards for crystals, and one for a ticket. She buys both in turn.</summary>
    static readonly int[] TenDraws = [25, 35], TicketDraws = [21, 31];

    int tenDraws;

    /// <param name="element">That of those whom she would rather see grow now.</param>
    public void GoHome(int element = AutoFormation.None)
    {
        if (!thinks)
            return;
        device.Home();
        TakeGifts();
        Draw(FreeDraw, SureDraw);
        while (Draw(TicketDraws))
        {
        }
        while (Draw(TenDraws[tenDraws % TenDraws.Length]))
            tenDraws++;
        Form(element);
        foreach (var grow in new Action<Deck>[] { BreakLimit, GrowCharacter, GrowCards, Arm, GrowWeapon, OpenBoard })
            foreach (var row in Rows())
                grow(row);
    }

    /// <summary>The party that the game recommends: the strongest, or of the strongest with an element.</summary>
    void Form(int element = AutoFormation.None)
    {
        var rows = device.Read(player => new AutoFormation(player.Units, new(Element: element)).Form(player.Party(PartyNo)));
        device.Call<Api.Deck.ResponseSet>("deck/set", new Api.Deck.RequestSet { DeckList = { rows } });
    }

    List<Deck> Rows() => device.Read(static player => player.Party(PartyNo));

    void TakeGifts()
    {
        foreach (var (tab, panel) in new[] { (1, 1), (1, 2), (2, 0), (3, 0), (4, 0) })
            Try<Api.Mission.ResponseAllReceive>("mission/all_receive",
                new Api.Mission.RequestAllReceive { TabType = tab, PanelNo = panel });
        Try<Api.Presentbox.ResponseReceive>("presentbox/receive", new Api.Presentbox.RequestReceive { Page = 1 });
    }

    bool Draw(params int[] sells)
    {
        var hasDrawn = false;
        foreach (var sell in sells)
            hasDrawn |= Try<Api.Gacha.ResponseDraw>("gacha/draw", new Api.Gacha.RequestDraw { GachaSellId = sell });
        return hasDrawn;
    }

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
        var id = row.MainUserWeaponInventoryId;
        if (id > 0 && Choose(player => GrowthTarget.Of(master, player.Weapons[id]), row) is var (ids, counts, _, price))
            device.Call<Api.Weapon.ResponseGrow>("weapon/grow", new Api.Weapon.RequestGrow
            {
                UserWeaponInventoryId = id, ItemIdList = { ids }, ItemQuantityList = { counts }, Money = price
            });
    }

    /// <summary>Makes a weapon for her who has none, or only a lesser one.</summary>
    void Arm(Deck row)
    {
        var recipe = device.Read(player =>
        {
            var type = (int)player.Units.WeaponTypeOf(row.CharacterId);
            var present = player.Units.Weapon(row.MainUserWeaponInventoryId).Record is { } weapon
                ? master.Get<MWeapon>(weapon.WeaponId).Rare : 0;
            return master.Rows<MWeapon>().LastOrDefault(weapon =>
                weapon.WeaponType == type && weapon.HasRecipe() && weapon.ConsumeWeaponId == 0 && weapon.Rare > present
                && weapon.Materials().All(material => player.Quantity(material.Id) >= material.Quantity));
        });
        if (recipe is not null)
            Try<Api.Weapon.ResponseCreate>("weapon/create", new Api.Weapon.RequestCreate
            {
                WeaponId = recipe.Id,
                ItemIdList = { recipe.Materials().Select(static material => material.Id) },
                ItemQuantityList = { recipe.Materials().Select(static material => material.Quantity) }
            });
    }

    /// <summary>Spends her hearts on whatever is nearest.</summary>
    void OpenBoard(Deck row)
    {
        while (device.Read(player => NextNode(player, player.Character(row.CharacterId)!)) is { } node
            && Try<Api.Heartscope.ResponseRelease>("heartscope/release", new Api.Heartscope.RequestRelease
            {
                CharacterId = row.CharacterId, NodeId = node.NodeId, ItemQuantityList = { node.ConsumeQuantity }
            }))
        {
        }
    }

    static MHeartScope? NextNode(Player player, TUserCharacterInventory character)
    {
        var flags = GrowthBoard.Flags(character.ReleaseNodeFlags);
        var heroine = player.Realm.Master.Get<MCharacter>(character.CharacterId).HeroineId;
        return player.Realm.Master.Rows<MHeartScope>().Where(node => node.CharacterId == character.CharacterId
            && !GrowthBoard.IsReleased(flags, node.NodeId) && GrowthBoard.IsReachable(flags, node)
            && GrowthBoard.ItemOf((RequireType)node.ConsumeType, heroine) is > 0 and var item
            && player.Quantity(item) >= node.ConsumeQuantity).MinBy(static node => (node.ConsumeType, node.ConsumeQuantity));
    }

    /// <summary>What the button for an automatic choice picks. She keeps a share for each of the party's later rows.</summary>
    (List<int> Records, List<int> Counts, List<int> Items, int Price)? Choose(Func<Player, GrowthTarget> target, Deck row) =>
        device.Read<(List<int>, List<int>, List<int>, int)?>(player =>
        {
            var rest = Rows(player).Count(other => other.Idx >= row.Idx);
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

    /// <summary>Whether the server lets her.</summary>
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
