using Nerith.Game.Tests.Gacha;
using Nerith.UI;

namespace Nerith.Game.Tests.Evening;

// What makes the player and the party stronger.
sealed partial class Beginner
{
    /// <summary>As much as any battle of the story asks for.</summary>
    const int EnoughStamina = 10;

    const int PartySize = 4;

    static int Stamina => LocalUser.Instance.Stamina.CurrentValue;

    /// <summary>Eats and drinks before the stamina is too low to fight. When there is nothing left, comes back the next day.</summary>
    async Task Refresh()
    {
        if (Stamina >= EnoughStamina)
            return;
        await player.Tap("addStaminaButton");
        await player.WaitFor("crystal/use");
        if (Array.Find(["item-1/use", "item-2/use", "item-3/use"], player.CanTap) is { } food)
        {
            await player.Tap(food);
            await player.Tap("btnPluses");
            await player.Tap("btnOk");
            await player.Read("回復しました");
            Note("eats");
        }
        else
        {
            Session.Clock.Advance(TimeSpan.FromHours(12));
            Note("sleeps");
        }
        await player.Tap("btnClose");
        await GoOn();
    }

    /// <summary>All that a sensible player does to get on.</summary>
    /// <param name="element">The element of those who shall grow first.</param>
    public async Task GetStronger(eElementType? element = null)
    {
        await TakeGifts();
        await Draw();
        await Form(element);
        await BuyDew();
        await Grow();
    }

    /// <summary>Draws ten at a time for as long as the crystals last.</summary>
    async Task Draw()
    {
        await GoTo("gacha");
        for (; LocalUser.Instance.TotalCrystal >= 1500; Note("draws ten"))
        {
            await player.Tap("drawTen");
            await TapEither("okButton", "btnOk");
            await player.WaitForResult();
            await player.Tap("backTop");
            await GoOn();
        }
    }

    /// <summary>Lets the game put the best units into the party, or the best with an element.</summary>
    async Task Form(eElementType? element)
    {
        await GoTo("formation");
        await Open("autoFormationButton");
        if (element is not null)
        {
            await Open("detailSettingsButton");
            await player.Tap($"{element}".ToLowerInvariant());
        }
        await player.Tap(element is null ? "decideButton" : "decisionButton");
        await GoOn();
        Note("forms a party");
    }

    /// <summary>Spends the materials on the party, with its stars, and then on the best cards and weapons.</summary>
    async Task Grow()
    {
        foreach (var kind in (string[])["chara", "card", "weapon"])
        {
            await GoTo("growup");
            await player.Tap(kind == "weapon" ? "weaponStrengthenButton" : $"{kind}Button");
            await GoOn();
            // Weapons are locked until the middle of the first chapter.
            if (Front is not StrengthenListView { CurrentListManager.SortList: var owned })
                continue;
            var units = owned.OrderByDescending(Worth).Take(PartySize).Select(static unit => unit.InventoryID).ToList();
            foreach (var (index, unit) in units.Index())
                await GrowUnit(unit, sharers: units.Count - index);
        }
        Note("grows the party");
    }

    /// <summary>How soon it is a unit's turn to grow: in the party, whoever has fallen behind comes first.</summary>
    static int Worth(InventoryData unit) => unit switch
    {
        CharacterData character => IsInParty(character.Character_ID) ? 1_000_000 - character.Level : character.Power,
        CardData card => 100 * card.Rare + card.Level,
        WeaponData weapon => weapon.BattlePower,
        _ => 0
    };

    static bool IsInParty(int character) =>
        LocalUser.Instance.GetDeckCharactersByNumber(1).Any(member => member.CharacterId == character);

    /// <summary>Chooses a part of every material and of the money, so that the others who are to grow have theirs.</summary>
    async Task Share(int sharers)
    {
        var picker = Front!.Node.AllBelow<StrengthenItemSelect>().First();
        var purse = LocalUser.Instance.Gold.CurrentValue / sharers;
        foreach (var cell in picker.DisplayElementList.Where(static cell => cell.Stack.Held > 0).ToList())
        {
            var part = (cell.Stack.Held + sharers - 1) / sharers;
            var count = Math.Min(part, (purse - picker.Choice.Money) / cell.Stack.Item.EffectValue);
            while (count > 0 && cell.Increment.Interactable)
            {
                var step = count < 10 ? 1 : 10;
                await player.Tap($"{cell.Node.Name}/increment{(step == 1 ? "" : step)}");
                count -= step;
            }
        }
    }

    async Task GrowUnit(int id, int sharers)
    {
        var list = ((StrengthenListView)Front!).CurrentListManager;
        var index = list.SortList.ToList().FindIndex(unit => unit.InventoryID == id);
        var unit = list.SortList[index];
        await player.Tap($"{list.Node.Name}/cell{index}/icon");
        await GoOn();
        if (unit is CharacterData)
            await Share(sharers);
        else
            await player.Tap("autoButton");
        await Agree("growButton");
        if (unit is CharacterData)
        {
            await player.Tap("limitBreakToggle");
            await GoOn();
            await Agree("limitBreakButton");
        }
        else if (unit is CardData)
        {
            await player.Tap("abilityToggle");
            await player.Tap("autoButton");
            await Agree("growButton");
        }
        await player.Back();
        await GoOn();

        async Task Agree(string button)
        {
            await player.Wait(0.3);
            if (!player.CanTap(button))
                return;
            await player.Tap(button);
            await player.Wait(0.5);
            if (player.CanTap("okButton"))
                await player.Tap("okButton");
            await player.Wait(0.5);
            await GoOn();
        }
    }
}
