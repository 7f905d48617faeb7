using Nerith.Api.DataUserInventory;
using Nerith.Game.Tests.Battle;
using Nerith.Game.Tests.Quests;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.Game.Tests.Quests.Outset;
using static Nerith.General.TutorialDefine;

namespace Nerith.Game.Tests.Enhancement;

/// <summary>Its pictures are in build/pictures/growth.</summary>
public sealed class StrengtheningTests
{
    const int Riese = 1, HerCard = 1001, HerSword = 101;

    static LocalUser User => LocalUser.Instance;

    static CharacterData Character => new(User.GetTUserCharacterInventoryByCharaId(Riese));

    static CardData Card => new(User.GetTUserCardInventoryByCardId(HerCard));

    static IEnumerable<UIView> Windows
    {
        get
        {
            var windows = MainCanvas.Instance.GetOverlayCanvas()!;
            return Enumerable.Range(0, windows.ViewCount).Select(below => windows.GetFrontView(-below)!);
        }
    }

    static WeaponData Weapon => OwnedUnitLists.Weapons().First(static weapon => weapon.Weapon_ID == HerSword);

    [Fact]
    public async Task Everything_grows_as_its_preview_said_and_the_next_battle_uses_it()
    {
        await using var player = await Session.AtHome(IsWellOff);
        await player.Tap("growupToggle");
        await player.WaitForFront<StrengthenPortalView>();
        await player.Screenshot("growth/portal");
        await player.Tap("charaButton");
        await player.WaitForFront<StrengthenListView>();
        await player.Screenshot("growth/list-characters");

        await Open<StrengthenCharaView>(player, Character);
        await player.Tap("material0/increment");
        await player.Tap("material2/increment10");
        var power = Character.Power + Number(Says("sheet", "difference"));
        await Grow(player, "chara", "updateLevelText", static () => Character.Level);
        Assert.Equal(power, Character.Power);

        await player.Tap("limitBreakToggle");
        await player.ObeyGuide(static () => TutorialFlag.Instance.IsFlag(TutorialFlag.Local_Flag.LIMIT_BREAK));
        await Grow(player, "limit", "maxLevelText", static () => Character.Max_Level, "limitBreakButton");
        Assert.Equal((2, 5), (Character.Rare, Character.Fragment));
        Assert.False(Front.Node.FindBelow("limitBreakButton")!.Get<Button>()!.Interactable);
        await player.BackTo<StrengthenListView>();

        await player.Tap("cardToggle");
        await player.ObeyGuide(eTutorialIds.CARD_GROWTH_34);
        await player.Screenshot("growth/list-cards");
        await Open<StrengthenCardView>(player, Card);
        await player.Tap("autoButton");
        await Grow(player, "card", "updateLevelText", static () => Card.Level);
        await player.Tap("autoButton");
        await player.Read(Word.MAX_LEVEL_TOAST);
        await player.Tap("abilityToggle");
        await player.Tap("material0/increment10");
        await Grow(player, "skill", "growLevel", static () => Card.Ability_Lv);
        await player.BackTo<StrengthenListView>();

        await player.Tap("weaponToggle");
        await player.Screenshot("growth/list-weapons");
        await Open<StrengthenWeaponView>(player, Weapon);
        await player.Tap("weaponLock");
        await player.Wait(0.5);
        await player.Tap("autoButton");
        await Grow(player, "weapon", "updateLevelText", static () => Weapon.Level);
        Assert.Equal((20, true), (Weapon.Level, Weapon.Is_Lock));

        ResumeSettings.Instance.WorldMapChapterID.Value = 1;
        MissionUtility.GoToWorldMap(ResumeSettings.QuestType.MainQuest);
        await player.WaitForFront<QuestSelectView>();
        await player.OpenInfo(102);
        await player.Tap("battleButton");
        await player.WaitForFront<QuestEnemyView>();
        await player.Tap("battleButton");
        await player.ObeyGuide(static () => Fighting.Manager is not null);
        await player.WaitForTurn();
        var fighter = Fighting.Context.BattleData.friends.First(static friend => friend?.Data.CharacterID == Riese)!;
        var expected = new UnitStatus();
        expected.SetDeckStatus(new DeckCharacterData(User.GetDeckCharactersByNumber(1).First()));
        Assert.Equal((Character.Level, expected.Atk), (fighter.Data.Level, fighter.Params.PATK.BaseValue));
        Assert.Contains((Card.MCard!.AbilityId, Card.Ability_Lv), fighter.Data.Skills.Select(static skill => (skill.SkillID, skill.Level)));
    }

    [Fact]
    public async Task A_skill_at_its_highest_level_promises_no_more()
    {
        await using var player = await Session.AtHome(static account =>
        {
            IsWellOff(account);
            account.User.TutorialFlags = -1;
            var card = account.All<TUserCardInventory>().First(static card => card.CardId == HerCard);
            (card.SkillLevel, card.SkillExp) = (GameDefine.MAX_SKILL_LEVEL, 1_000_000);
        });
        MainCanvas.AddStrengthCardView(new(Card, [Card]));
        await player.WaitForFront<StrengthenCardView>();
        await player.Tap("abilityToggle");
        await player.Read("スキルレベルは最大です");
        await player.Screenshot("growth/skill-highest");
    }

    [Fact]
    public async Task Keys_go_on_beside_the_button_that_a_finger_has_pressed()
    {
        await using var player = await Session.AtHome(IsWellOff);
        await player.Tap("growupToggle");
        await player.WaitForFront<StrengthenPortalView>();
        await player.Tap("charaButton");
        await player.WaitForFront<StrengthenListView>();
        await Open<StrengthenCharaView>(player, Character);
        await player.Tap("material0/increment");
        await player.Tap("growButton");
        await player.Tap("okButton");
        await player.Tap("buttonEx");
        await player.ChooseByKeys("closeButton");
        await player.WaitForFront<StrengthenCharaView>();
        await player.WaitFor(static () => Selection.IsReady, "a selected control");
        Assert.Equal("autoButton", Selection.Current?.Node.Name);
    }

    [Fact]
    public async Task Who_presses_back_twice_skips_the_animation_and_reads_its_result()
    {
        await using var player = await Session.AtHome(IsWellOff);
        MainCanvas.AddStrengthCharaView(new(Character, [Character]));
        await player.WaitForFront<StrengthenCharaView>();
        await player.Tap("material0/increment");
        await player.Tap("growButton");
        await player.Tap("okButton");
        await player.WaitFor(
            static () => !Front.IsAnimation && Front.Node.Get<StrengthenAnimPresenter>() is not null, "the animation");
        await player.Back();
        await player.Wait(0.3);
        await player.Back();
        await player.Wait(0.5);
        Assert.NotNull(Front.Node.Get<StrengthenCharaResultPresenter>());
        await player.Back();
        await player.WaitForFront<StrengthenCharaView>();
    }

    [Fact]
    public async Task What_is_lacking_is_told_and_paging_leads_round_the_list()
    {
        await using var player = await Session.In(LevelManager.SceneType.Formation, static account =>
        {
            Units.Collector.OwnsEverything(account);
            account.User.Money = 99;
        }, static arguments => arguments[SendParameter.FORMATION_MAIN_KEY] = "growUp");
        await player.WaitForFront<StrengthenPortalView>();
        await player.Tap("weaponStrengthenButton");
        await player.Read("クリアすると解放");
        await player.Screenshot("growth/portal-locked");
        await player.Tap("charaButton");
        await player.WaitForFront<StrengthenListView>();
        var list = ((StrengthenListView)Front).CurrentListManager.SortList.ToList();
        await Open<StrengthenCharaView>(player, list[0]);
        await player.Tap("previewButton");
        Assert.Equal(list[^1].InventoryID, Front.Node.Get<StrengthenCharaPresenter>()!.Selected.InventoryID);

        await player.Tap("autoButton");
        await player.Read(Word.NEED_MONEY_TOAST);
        await player.Tap("material0/increment");
        await player.Tap("growButton");
        await player.Screenshot("growth/chara-poor");
        Assert.IsType<StrengthenCharaView>(Front);
        await player.Tap("releaseButton");
        Assert.Equal("0", Says("money", "price"));
        await player.Tap("material3/navigate");
        await player.WaitFor(static () => Dialog.Instance.AddDialogPresenter is ItemNavigateDialogPresenter, "where it is found");
        await player.Screenshot("growth/where-to-get");
        await player.Confirm("入手場所");

        foreach (var (name, open) in new (string, Func<UIView?>)[]
        {
            ("chara", MainCanvas.AddStrengthCharaSelectView), ("card", MainCanvas.AddStrengthCardSelectView),
            ("weapon", MainCanvas.AddStrengthWeaponSelectView)
        })
        {
            await player.Wait(0.5);
            open();
            await player.WaitForFront<PlainView>();
            await player.Tap("cell1/icon");
            await player.Screenshot($"growth/select-{name}");
            var chosen = Front.Node.Below<ListManager>()!.SortList[1].InventoryID;
            await player.Tap("decisionButton");
            await player.WaitForFront<StrengthenView>();
            Assert.Equal(chosen, ((StrengthenView)Front).LevelInfo.InventoryData!.InventoryID);
        }
    }

    [Fact]
    public async Task The_tutorial_on_weapons_leads_to_one_level_up_and_a_refusal_to_the_title()
    {
        await using var player = await Session.In(LevelManager.SceneType.Formation, static account => account.User.TutorialFlags |=
                BitOf(eTutorialIds.WEAPON_CREATE_24) | BitOf(eTutorialIds.WEAPON_GROW_PREPARATION_25),
            static arguments => arguments[SendParameter.FORMATION_MAIN_KEY] = "growUp");
        Assert.Equal(["weaponStrengthenButton", "icon", "increment", "growButton", "okButton"],
            await player.ObeyGuide(eTutorialIds.WEAPON_GROW_26));
        await player.TapUntil(() => player.CanTap("closeButton"));
        await player.Tap("closeButton");
        await player.ObeyGuide(static () => LevelManager.Instance.CurrentSceneType == LevelManager.SceneType.Quest && !Loading.IsShown);
        Assert.Equal(1, OwnedUnitLists.Weapons().Count(static weapon => weapon.Exp > 0));

        MissionUtility.GoToWeaponStrengthenView();
        await player.WaitForFront<StrengthenListView>();
        User.UpdateGold(1_000_000);
        User.ReplaceTUserItemQuantity(140, 99);
        await Open<StrengthenWeaponView>(player, Weapon);
        await player.Tap("autoButton");
        await player.Tap("growButton");
        await player.Tap("okButton");
        await player.Confirm("タイトルに戻ります");
        await player.WaitFor("btnTapStart");
    }

    [Fact]
    public async Task Whom_the_first_tutorial_has_strengthened_stands_first_afterwards_too()
    {
        const int rarer = 50;
        await using var player = await Session.In(LevelManager.SceneType.Formation, static account =>
        {
            account.User.TutorialFlags = BitOf((eTutorialIds)1) | BitOf((eTutorialIds)2) | BitOf((eTutorialIds)3);
            account.Give(eRewardTypes.Character, rarer, 1);
            account.Give(eRewardTypes.Item, 131, 12);
        }, static arguments => arguments[SendParameter.FORMATION_MAIN_KEY] = "growUp");
        Assert.Equal(["charaButton", "icon", "increment", "growButton", "okButton"],
            await player.ObeyGuide(eTutorialIds.CHARACTER_GROWTH_4));
        Assert.True(User.GetTUserCharacterInventoryByCharaId(rarer)!.Exp > 0);
        await player.ObeyGuide(static () => MainCanvas.Instance.CurrentView is Nerith.Home.HomeTopView && !Loading.IsShown);
        MainCanvas.AddStrengthenUnitListView(new(StrengthenListPresenter.ListMode.Grow, ListManager.DisplayType.Character));
        await player.WaitForFront<StrengthenListView>();
        Assert.Equal(rarer, ((CharacterData)((StrengthenListView)Front).CurrentListManager.SortList[0]).Character_ID);
    }

    static UIView Front => MainCanvas.Instance.CurrentView!;

    static void IsWellOff(Account account)
    {
        Travel.Before(103)(account);
        account.User.Money = 500_000;
        account.User.TutorialFlags |= BitOf(eTutorialIds.WEAPON_CREATE_24) | BitOf(eTutorialIds.WEAPON_GROW_PREPARATION_25)
            | BitOf(eTutorialIds.WEAPON_GROW_26) | BitOf(eTutorialIds.FRIEND_ASSIST_12);
        foreach (var item in (int[])[23, 131, 141, 142, 202, 211, 222])
            account.Give(eRewardTypes.Item, item, 12);
        account.Give(eRewardTypes.Fragment, Riese, 25);
        account.Give(eRewardTypes.Card, HerCard, 1);
        account.Decks.First().CardId1 = HerCard;
        account.Decks.First().MainUserWeaponInventoryId = account.Weapons.First(static weapon => weapon.WeaponId == HerSword).Id;
    }

    static async Task Open<T>(TestPlayer player, InventoryData unit) where T : UIView
    {
        var list = ((StrengthenListView)Front).CurrentListManager;
        await player.Tap($"{list.Node.Name}/cell{list.SortList.ToList().FindIndex(other => other.InventoryID == unit.InventoryID)}/icon");
        await player.WaitForFront<T>();
    }

    /// <summary>Goes the whole road from a choice on, and holds level and price against what the screen has promised.</summary>
    static async Task Grow(TestPlayer player, string name, string preview, Func<int> level, string button = "growButton")
    {
        var screen = Front;
        var (promised, gold) = (Number(Says(preview)), User.Gold.CurrentValue - Number(Says("money", "price")));
        Assert.True(promised > level());
        await player.Screenshot($"growth/{name}", 1.2);
        await player.Tap(button);
        await player.WaitFor(() => player.CanTap("okButton"), "the confirmation");
        await player.Screenshot($"growth/{name}-confirm");
        await player.Tap("okButton");
        await player.WaitFor(static () => Front.Node.Get<StrengthenAnimPresenter>() is not null, "the animation");
        await player.Screenshot($"growth/{name}-animation", 2.2);
        await player.Tap("buttonEx");
        // One picture passes into the other, and the screen below is never seen between them.
        await player.WaitFor(() =>
        {
            Assert.Contains(Windows, static window => window.Node.Get<CanvasGroup>()!.Alpha == 1);
            return player.CanTap("closeButton");
        }, "the result");
        await player.Screenshot($"growth/{name}-result", 1.2);
        await player.Tap("closeButton");
        await player.WaitFor(() => Front == screen && !screen.IsAnimation, "the screen");
        await player.Wait(0.3);
        Assert.Equal((promised, gold), (level(), User.Gold.CurrentValue));
    }

    static int Number(string text) => int.Parse(string.Concat(text.Split('>', '<').Where(static part => !part.Contains('#'))
        .SelectMany(static part => part.Where(char.IsDigit))));
}
