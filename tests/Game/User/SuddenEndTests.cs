/*
 * Drives the game's screens through a choice, then kills the game and checks that the choice
 * survived. Each case in the table pairs the taps with a question to the server, to the device, or
 * both if need be. The one test starts a prepared account, waits at the formation screen, makes
 * the choice, asks the server, kills the game and only then asks the device.
 */
using Nerith.Server;
using Nerith.UI;
using static Nerith.Game.Tests.Forming;
using static Nerith.UI.AssetPath;

namespace Nerith.Game.Tests;

/// <summary>What the game has told the player, or shows as chosen, is kept however the game ends in the next moment.</summary>
public sealed class SuddenEndTests
{
    /// <param name="Make">Ends when the player can see that it is done.</param>
    /// <param name="IsKept">Asks the server; null for what only the device keeps.</param>
    /// <param name="IsOnDevice">Asks the device after the end.</param>
    sealed record Choice(Func<TestPlayer, Task> Make, Func<Account, bool>? IsKept = null, Func<bool>? IsOnDevice = null);

    /// <summary>
    /// Keys become the test names. Where a choice has a visible sign, such as a message or the new
    /// deck, Make waits for it, because the promise holds only from that moment.
    /// </summary>
    static readonly Dictionary<string, Choice> choices = new()
    {
        ["a character"] = new(static async player =>
        {
            await player.Edit(0);
            await player.ChangeMain();
            await Decide(player, Princess, "キャラクターを変更しました");
        }, static account => account.Decks[1, 0]!.CharacterId == Princess),
        ["a sub character"] = new(static async player =>
        {
            await player.Edit(1);
            await player.ChangeSub(0);
            await Decide(player, Lioness, "サブキャラクターを変更しました");
        }, static account => account.Decks[1, 1]!.SubCharacterId1 == Lioness),
        ["a card"] = new(static async player =>
        {
            // Places count from zero while the fields count from one, so ChangeCard(1) is checked
            // in CardId2.
            await player.Edit(0);
            await player.ChangeCard(1);
            await Decide(player, 1004, "サポートカードを変更しました");
        }, static account => account.Decks[1, 0]!.CardId2 == 1004),
        ["a weapon"] = new(static async player =>
        {
            // The deck holds the id of an owned weapon, not its kind, so the check goes through
            // the account's weapons to reach WeaponId.
            await player.Edit(0);
            await player.ChangeWeapon();
            await Decide(player, Sword + 1, "武器を変更しました");
        }, static account => account.Weapons[account.Decks[1, 0]!.MainUserWeaponInventoryId]!.WeaponId == Sword + 1),
        ["the deck that is shown"] = new(static async player =>
        {
            await player.Tap("rightArrowButton");
            await player.RestAtDeck(2);
        }, IsOnDevice: static () => ResumeSettings.Instance.DeckId.Value == 2),
        ["the order of a list"] = new(static async player =>
        {
            await player.Edit(0);
            await player.ChangeMain();
            await player.Tap("orderToggle");
            await player.Read("降順");
        }, IsOnDevice: static () => Preferences.Game.GetInt("FormationCharacterChangeSettingsOrderCategory")
            == (int)SortUtility.OrderCategory.Descending),
        ["no more news today"] = new(static async player =>
        {
            // The 12 given here must come back under DayKey, next to the 1 under HideKey.
            MainCanvas.AddNoticeView(new(12, Environment.WebNoticeServerURLRoot, checkEnable: true));
            await player.Tap("hideToday");
        }, IsOnDevice: static () =>
            (Preferences.Game.GetInt(NoticePresenter.HideKey), Preferences.Game.GetInt(NoticePresenter.DayKey)) == (1, 12))
    };

    public static TheoryData<string> Names => [.. choices.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public async Task What_was_chosen_is_kept_when_the_game_ends_in_the_next_moment(string name)
    {
        var choice = choices[name];
        await using var player = await Start(static account =>
        {
            Regular(account);
            account.Character(2)!.Rare = 3;
        });
        await player.RestAt(VIEW_FORMATION_TOP);
        await choice.Make(player);
        // Asked before the kill: once the message has been read, the server must already have the
        // change.
        Assert.True(choice.IsKept is null || Backstage.Own(choice.IsKept));
        player.Kill();
        // Asked after the kill, so a value that would be written only on an orderly exit fails
        // here.
        Assert.True(choice.IsOnDevice?.Invoke() ?? true);
    }

    static async Task Decide(TestPlayer player, int id, string message)
    {
        await player.Pick(id);
        await player.Tap("decisionButton");
        await player.Read(message);
    }
}
