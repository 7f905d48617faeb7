using Nerith.Game.Tests.Gacha;
using Nerith.Game.Tests.Quests;
using Nerith.Game.Tests.Title;
using Nerith.Robot;
using Nerith.UI;

namespace Nerith.Game.Tests.Evening;

// What makes her and her party stronger.
sealed partial class Beginner
{
    /// <summary>As much as any battle of the story asks for.</summary>
    const int EnoughStamina = 10;

    static int Stamina => LocalUser.Instance.Stamina.CurrentValue;

    /// <summary>Eats and drinks what she has before she gets too tired to fight. When all is gone, she comes back the next day.</summary>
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

    /// <summary>All that a sensible player does when she wants to get on.</summary>
    public async Task GetStronger()
    {
        await TakeGifts();
        await Draw();
        await Form();
        await Grow();
    }

    /// <summary>Draws ten at a time for as long as her crystals last.</summary>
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

    /// <summary>Lets the game put the best she has into her party.</summary>
    async Task Form()
    {
        await GoTo("formation");
        await Open("autoFormationButton");
        await player.Tap("decideButton");
        await GoOn();
        Note("forms her party");
    }

    /// <summary>Spends her materials on her party, with its stars, and then on her best cards and weapons.</summary>
    async Task Grow()
    {
        foreach (var kind in (string[])["chara", "card", "weapon"])
        {
            await GoTo("growup");
            await player.Tap(kind == "weapon" ? "weaponStrengthenButton" : $"{kind}Button");
            await GoOn();
            // Weapons are locked until the middle of the first chapter.
            for (var rank = 0; rank < 4 && Front is StrengthenListView; rank++)
                await GrowUnit(rank);
        }
        Note("grows her party");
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

    async Task GrowUnit(int rank)
    {
        var list = ((StrengthenListView)Front!).CurrentListManager;
        var units = list.SortList.ToList();
        if (rank >= units.Count)
            return;
        var unit = units.OrderByDescending(Worth).ElementAt(rank);
        await player.Tap($"{list.Node.Name}/cell{units.IndexOf(unit)}/icon");
        await GoOn();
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
