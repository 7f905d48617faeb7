using Nerith.Api.DataUserDeck;
using Nerith.Server;
using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>The robot's ways through the formation.</summary>
static class Forming
{
    /// <summary>
    /// Characters beside a newcomer's 1, 2, 3 and 7: a sword of five stars, a sword of three, a fist of two.
    /// </summary>
    public const int Princess = 49, Lioness = 52, Boxer = 46;

    public const int Sword = 101, Spear = 201;

    /// <summary>The one card of a newcomer that nobody has yet.</summary>
    public const int FirstCard = 1001;

    public static IReadOnlyList<Deck> Rows =>
        LocalUser.Instance.GetDeckCharactersByNumber(ResumeSettings.Instance.DeckId.Value);

    public static FormationTopPresenter Top =>
        MainCanvas.Instance.GetBottomContentView()!.Node.Get<FormationTopPresenter>()!;

    public static List<FormationCell> Cells =>
        [.. MainCanvas.Instance.GetTopContentView()!.Node.AllBelow<FormationCell>()];

    /// <summary>
    /// The page of the change screen, by the ids of the master data; 0 is the entry that empties the slot.
    /// </summary>
    public static List<int> Listed => [.. Cells.Select(static cell => Math.Max(cell.Icon.ItemID, 0))];

    /// <summary>A newcomer's things, three more characters, two more cards and a second sword.</summary>
    public static void Regular(Account account)
    {
        foreach (var id in (int[])[Princess, Lioness, Boxer])
            account.Give(eRewardTypes.Character, id, 1);
        account.Character(Princess)!.Rare = 5;
        account.Give(eRewardTypes.Card, 1004, 1);
        account.Give(eRewardTypes.Card, 1005, 1);
        account.Give(eRewardTypes.Weeapon, Sword + 1, 1);
    }

    public static Arrival Start(Action<Account>? seed) =>
        Session.In(LevelManager.SceneType.Formation, seed, static arguments =>
            arguments[SendParameter.FORMATION_MAIN_KEY] = "formation");

    public static List<Deck> OnServer(int deckNo) =>
        Backstage.Own(account => account.Decks.Where(row => row.DeckNo == deckNo).ToList());

    public static int WeaponOf(int weaponId) =>
        LocalUser.Instance.GetTUserWeaponInventoryAll().First(owned => owned.WeaponId == weaponId).Id;

    /// <summary>Taps something and waits until the screen to which it leads has come to rest.</summary>
    public static async Task Enter(this TestPlayer player, string control, string screen)
    {
        await player.Tap(control);
        await player.RestAt(screen);
    }

    public static Task RestAt(this TestPlayer player, string screen) => player.WaitFor(() => !Loading.IsShown
        && MainCanvas.Instance.CurrentView is { IsAnimation: false, IsClosing: false } view
        && view.Node.Name == $"{screen}(Clone)", screen);

    public static async Task Edit(this TestPlayer player, int unit)
    {
        await player.RestAt(AssetPath.VIEW_FORMATION_TOP);
        await player.Enter($"unit[{unit}]", AssetPath.VIEW_FORMATION_EDIT_UNIT);
    }

    public static Task ChangeMain(this TestPlayer player) =>
        player.Enter("charaInfo/icon", AssetPath.VIEW_FORMATION_CHARACTER_CHANGE);

    public static Task ChangeSub(this TestPlayer player, int slot) =>
        player.Enter($"sub[{slot}]", AssetPath.VIEW_FORMATION_CHARACTER_CHANGE);

    public static Task ChangeCard(this TestPlayer player, int slot) =>
        player.Enter($"card[{slot}]", AssetPath.VIEW_FORMATION_SUPPORT_CHANGE);

    public static Task ChangeWeapon(this TestPlayer player) =>
        player.Enter("weapon", AssetPath.VIEW_FORMATION_WEAPON_CHANGE);

    public static Task Pick(this TestPlayer player, int id) => player.Tap($"cell[{Listed.IndexOf(id)}]/icon");

    public static async Task Take(this TestPlayer player, int id)
    {
        await player.Pick(id);
        await player.Enter("decisionButton", AssetPath.VIEW_FORMATION_EDIT_UNIT);
    }

    public static async Task BackTo(this TestPlayer player, string screen)
    {
        await player.Back();
        await player.RestAt(screen);
    }

    public static Task RestAtDeck(this TestPlayer player, int deckNo) =>
        player.WaitFor(() => ResumeSettings.Instance.DeckId.Value == deckNo
        && !Loading.IsShown && Top.Node.Get<FormationTopView>()!.Swipe.Enabled, $"deck {deckNo}");
}
