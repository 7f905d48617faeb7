using System.Numerics;
using Nerith.UI;

namespace Nerith.Game.Tests.Dialogs;

public sealed class DetailDialogTests
{
    readonly List<string> seen = [];

    static Scenode Newest => Dialog.Instance.AddDialogPresenter!.Node;

    static string TextOf(string name) => Newest.FindBelow(name)!.Get<Text>()!.Value;

    static Task TapBeside(TestPlayer player) => player.TapAt(40, 400);

    static Task Settle(TestPlayer player) => player.Wait(0.6);

    static Arrival Arrive() => Session.LoggedIn(static _ =>
    {
        Loading.Instance.Hide();
        return Task.CompletedTask;
    });

    [Fact]
    public async Task Holding_an_icon_of_any_kind_shows_its_details_over_a_dialog_and_uncovers_that_again()
    {
        await using var player = await Arrive();
        (ItemIconType Kind, int Id, string Words)[] things =
        [
            (ItemIconType.Item, 1, MasterData.GetMItem(1)!.Name),
            (ItemIconType.Weapon, 105, MasterData.GetMWeapon(105)!.Name),
            (ItemIconType.Memoribilia, 23, MasterData.GetMemorabiliaName(23)!),
            (ItemIconType.GachaTicket, 1, MasterData.GetMGachaTicket(1)!.Name),
            (ItemIconType.Title, 11, MasterData.GetMTitle(11)!.Name),
            (ItemIconType.CharacterFragment, 50, GameDefine.GetFragmentName(50)),
            (ItemIconType.PassiveSkill, MasterData.GetMPassiveAll()[0].Id, MasterData.GetMPassiveAll()[0].Name),
            (ItemIconType.Scenario, 11, MasterData.GetRewardName(eRewardTypes.Scenario, 11)!),
            (ItemIconType.Money, 0, "Lume"),
            (ItemIconType.Crystal, 0, "Varcite"),
            (ItemIconType.ExchangePoint, 1, "衣装ポイント"),
            (ItemIconType.Card, 169, MasterData.GetMCard(169)!.Name),
            (ItemIconType.CharacterBUC, 49, MasterData.GetMCharacter(49)!.Name),
        ];
        Dialog.Instance.OpenDialogRewardItem(eRewardTypes.Item, 1, 1).Subscribe(_ => seen.Add("reward"));
        var (below, icon) = (Dialog.Instance.AddDialogPresenter!, Newest.Below<ItemIcon>()!);
        await player.Wait(1);

        foreach (var (index, (kind, id, words)) in things.Index())
        {
            icon.ShowBare(kind, id);
            await player.Hold("itemIcon", 1);
            await Settle(player);
            Assert.True(Dialog.Instance.DialogCount == 2 && !below.IsCurrent, $"{kind} has opened no details.");
            Assert.Contains(Newest.AllBelow<Text>(), text => text.Value.Contains(words));
            if (index == 0)
                (await player.Picture("dialogs/details/over-a-dialog")).Dispose();
            await (kind == ItemIconType.Weapon ? TapBeside(player) : player.Back());
            await Settle(player);
            Assert.True(Dialog.Instance.DialogCount == 1 && below.IsCurrent, $"The details of {kind} have not gone.");
        }

        Assert.Empty(seen);
        await player.Tap("btnOk");
        await Settle(player);
        Assert.Equal(["reward"], seen);
    }

    [Fact]
    public async Task Each_dialog_answers_the_back_key_and_a_tap_beside_it_in_its_own_way()
    {
        await using var player = await Arrive();
        var (dialog, tomorrow) = (Dialog.Instance, Session.Clock.GetUtcNow().AddDays(1).ToUnixTimeSeconds());
        Observable<string> Words<T>(Observable<T> answer) => answer.Select(value => $"{value}");
        (Observable<string> Dialog, bool ClosesOutside, string Seen)[] cases =
        [
            (Words(dialog.AddCardInfoDialog(-1, (_, _) => seen.Add("decide"))), true, "decide Confirm"),
            (Words(dialog.AddCharmInfoDialog(null, true)), true, "Confirm"),
            (Words(dialog.AddItemBuyDialog([], () => seen.Add("closed"))), true, "closed ()"),
            (Words(dialog.AddVoicePlayDialog(403)), true, "()"),
            (Words(dialog.AddHeartScopeReleaseYesNoDialog(new() { NoEvent = () => seen.Add("no") })), false, "no False"),
            (Words(dialog.AddHeartScopeReleasedDetailDialog(new(new() { CharacterID = 54 }, 1), () => seen.Add("close"))),
                false, "close ()"),
            (Words(dialog.AddWeaponCreateYesNoDialog(null)), false, "False"),
            (Words(dialog.AddBoostGrowthDialog(new(0))), false, "False"),
            (Words(dialog.AddBoostGrowthDialog(new(tomorrow))), true, "True"),
            (Words(dialog.AddHeroineLevelRewardDialog(99, 1)), false, "Confirm"),
        ];
        foreach (var (answer, closesOutside, expected) in cases)
        {
            seen.Clear();
            answer.Subscribe(seen.Add);
            await Settle(player);
            await TapBeside(player);
            await Settle(player);
            Assert.Equal(closesOutside, seen.Count > 0);
            await player.Back();
            await Settle(player);
            Assert.Equal(expected, string.Join(' ', seen));
        }
    }

    [Fact]
    public async Task In_the_tutorial_a_node_is_released_through_the_lifted_button_alone()
    {
        await using var player = await Arrive();
        Dialog.Instance
            .AddHeartScopeReleaseYesNoDialog(new() { NodeData = new() { NodeID = 101002 }, YesEvent = () => seen.Add("yes") }, true)
            .Subscribe(answer => seen.Add($"{answer}"));
        await player.Wait(1);
        (await player.Picture("dialogs/growth/release-taught")).Dispose();
        await player.Back();
        await Settle(player);
        Assert.Empty(seen);
        await player.Tap("ok");
        await Settle(player);
        Assert.Equal(["yes", "True"], seen);
    }

    [Fact]
    public async Task Counts_are_those_of_the_board_and_of_what_the_player_owns()
    {
        await using var player = await Arrive();
        var voice = MasterData.GetMHeartScopeByCharacterId(1).Single(row => row.RewardType == (int)eRewardTypes.Voice).NodeId;
        foreach (var (released, text) in new[] { (voice - 1, "0/1"), (voice, "1/1") })
            using (Dialog.Instance.AddHeartScopeReleasedDetailDialog(new(GrowthDialogSheet.Board(released), 1)).Subscribe())
            {
                Assert.Equal((text, "Skill Lv. 1"), (TextOf("voiceNum"), TextOf("skillLevel")));
                Assert.DoesNotContain(Newest.AllBelow<Text>(), shown => shown.Value == "キャラクター");
            }

        var recipe = MasterData.GetMWeapon(103)!;
        var (weapons, metal) = (LocalUser.Instance.GetTUserWeaponInventoryAll().Count(owned => owned.WeaponId == 102),
            LocalUser.Instance.GetTUserItemMaterialQuantity(recipe.ConsumeValue1));
        using var forge = Dialog.Instance.AddWeaponCreateYesNoDialog(new WeaponData(103, 1)).Subscribe();
        var counts = Newest.AllBelow<Text>().Where(text => text.Node.Name == "count").Select(text => text.Value).ToList();
        Assert.Equal((3, $"{weapons}/1", $"{metal}/{recipe.ConsumeQuantity1}"), (counts.Count, counts[0], counts[1]));
    }

    [Fact]
    public async Task The_level_rewards_begin_at_the_next_one_although_levels_lie_apart()
    {
        await using var player = await Arrive();
        using var dialog = Dialog.Instance.AddHeroineLevelRewardDialog(1, 9).Subscribe();
        await Settle(player);
        var rows = Newest.AllBelow<HeroineLevelRewardElement>().ToList();
        var reached = rows.Count(row => row.Node.AllBelow<Text>().Any(text => text.Value == "獲得済み"));
        Assert.Equal(4, reached);
        Assert.Equal(rows[0].Transform.LocalPosition.Y - rows[reached].Transform.LocalPosition.Y,
            Newest.Below<ScrollView>()!.Content.AnchoredPosition.Y, tolerance: 1);
    }

    [Fact]
    public async Task A_rare_find_centres_its_letters_and_shows_three_rewards_at_most()
    {
        await using var player = await Arrive();
        foreach (var (count, shown) in new[] { (1, 1), (4, 3) })
        {
            using var dialog = Dialog.Instance
                .OpenDialogRareItem("ABC", "", [.. Enumerable.Repeat(RewardDialogSheet.Finds[1], count)], "OK")
                .Subscribe();
            await player.Wait(1.5);
            Assert.Equal(shown, Newest.AllBelow<RewardCell>().Count());
            Assert.Equal([new(-54, 0), new(0, 0), new Vector2(54, 0)],
                Newest.FindBelow("heading")!.AllBelow<Text>().Select(letter => ((Quadnode)letter.Transform).AnchoredPosition));
        }
    }

    [Theory]
    [InlineData(null, false, false)]
    [InlineData(-3600, true, false)]
    [InlineData(3600, true, true)]    // less than the nine hours that the game's calendar is ahead
    public async Task A_boost_runs_until_its_end(int? secondsLeft, bool wasBought, bool runs)
    {
        await using var player = await Session.Offline();
        TimeEx.SetServerTime(Session.Clock.GetUtcNow().ToUnixTimeSeconds());
        var boost = new BoostGrowthDialogArgument(TimeEx.NowUnixTime + secondsLeft ?? 0);
        Assert.Equal((wasBought, runs), (boost.IsPurchesed, boost.IsPurchasing));
    }

    [Fact]
    public async Task A_greyed_cell_hints_at_cards_only_while_it_shows_one()
    {
        await using var player = await Arrive();
        var cell = Snippet.Read("""
            <HitArea with="MasterUnitDataListElement"><ItemIcon name="icon"/><IconButton name="hintButton" sign="question"/></HitArea>
            """).Instantiate().Get<MasterUnitDataListElement>()!;
        var hint = cell.Node.FindBelow("hintButton")!.Get<Button>()!;
        cell.SetData(MasterData.GetMCard(1001)!);
        cell.SetGrayout(true);
        hint.Click();
        Assert.Equal(1, Dialog.Instance.DialogCount);
        Dialog.Instance.RemoveCurrentDialog();
        cell.SetData(MasterData.GetMWeapon(101)!);
        hint.Click();
        Assert.Equal(0, Dialog.Instance.DialogCount);
    }

    [Fact]
    public async Task The_first_weapon_can_only_be_agreed_to()
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        LocalUser.Instance.UpdateTutorialFlags(1L << (int)TutorialDefine.eTutorialIds.WEAPON_CREATE_24);
        var answers = Dialog.Instance.AddWeaponCreateYesNoDialog(new WeaponData(101, 1)).ToLiveList();
        await player.WaitFor("highlightObject");
        await player.Back();
        await player.Wait(0.5);
        await player.Picture("dialogs/growth/forge-tutorial");
        Assert.Empty(answers);
        await player.Tap("okButton");
        await player.WaitFor(() => answers.IsCompleted, "the answer");
        Assert.Equal([true], answers);
    }
}
