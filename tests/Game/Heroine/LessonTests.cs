using Nerith.Developer;
using Nerith.Game.Tests.Quests;
using Nerith.Server;
using Nerith.Training;
using Nerith.Tutorial;
using Nerith.UI;
using Nerith.UI.SHOP;
using static Nerith.General.TutorialDefine;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Game.Tests.Heroine;

public sealed class LessonTests
{
    const int Riese = 1, RieseInSummer = 41, Mireille = 2, Karin = 3;
    const int HalfHour = 400, EightHours = 402, Ticket = 410;

    static TrainingView View => Scenes.FindFirst<TrainingView>()!;

    static TrainingData Data => LocalUser.Instance.GetTrainingData();

    static IEnumerable<int> Pupils => Data.TrainingFrameDatas.Select(static frame => frame.CharacterID);

    [Fact]
    public async Task Lessons_are_filled_and_charged_and_pay_after_hours_and_a_bought_frame_takes_another_pupil()
    {
        await using var player = await Session.AtHome(Rich);
        await player.Visit(Riese);
        await player.Tap("lessonButton");
        await player.WaitFor(static () => Scenes.FindFirst<TrainingView>() is { IsSetUp: true, IsAnimation: false }, "the lessons");
        await player.Screenshot("lesson/empty");
        await player.Seat(1, Riese);
        await player.Charge(EightHours, taps: 3);
        // The second night already reaches beyond what can be held, so a third is not taken.
        await player.Read("レッスン時間を12:00:00チャージしました");
        Assert.Equal(3, Backstage.Own(static account => account.Quantity(EightHours)));
        await player.Screenshot("lesson/one");

        await player.Tap("frame2");
        await player.Confirm("レッスン枠拡張チケット");
        await player.Confirm("所持数");
        await player.Tap("buttonEx");
        await player.WaitForFront<ShopListView>();
        await player.BackTo<TrainingView>();
        await player.Wait(6);
        Assert.Equal(2, Data.AvarableFrame);
        await player.Seat(2, Mireille);
        await player.Screenshot("lesson/two");
        await player.Tap("hideUIButton");
        await player.Screenshot("lesson/film");
        Assert.False(player.CanTap("frame1"));
        await player.TapAt(667, 300);
        await player.WaitFor(() => player.CanTap("frame1"), "the frames");

        Session.Clock.Advance(TimeSpan.FromHours(9));
        await player.WaitFor(static () => MainCanvas.Instance.CurrentView is PlainView, "what they have earned");
        await player.WaitForFront<HeroineLvUpView>();
        await player.Screenshot("lesson/levels");
        await player.Tap("buttonEx");
        await player.WaitForFront<PlainView>();
        await player.Screenshot("lesson/result");
        await player.TapAt(667, 700);
        await player.WaitForFront<TrainingView>();
        await player.Screenshot("lesson/later");
        foreach (var id in new[] { Riese, Mireille })
        {
            Assert.True(LocalUser.Instance.GetTUserCharacterInventoryByCharaId(id)!.Fragment >= 2);
            Assert.Equal(Backstage.Own(account => account.Heroines.First(heroine => heroine.HeroineId == id)),
                LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(id));
        }
        await player.BackTo<HeroineTopView>();
        await player.Read("Lv");
    }

    [Fact]
    public async Task Whoever_cannot_join_is_refused_and_the_frame_keeps_its_pupil()
    {
        await using var player = await AtLessons(static account =>
        {
            Rich(account);
            account.Give(eRewardTypes.Item, Ticket, 1);
            account.Give(eRewardTypes.Character, RieseInSummer, 1);
        });
        await player.Seat(1, Riese);
        await player.Tap("frame2");
        await player.WaitForFront<PlainView>();
        await player.Choose(Riese);
        await player.Read("選択したキャラクターは既に配置されています。");
        await player.Choose(RieseInSummer);
        await player.Read("レッスン中に同一のヒロインがいる為、選択できません。");
        await player.Screenshot("lesson/taken");
        await player.BackTo<TrainingView>();

        // On the server the player has parted with the character; the client does not know yet.
        Backstage.Change(Backstage.OwnCode, static account => account.Character(Karin)!.GetAt = "");
        await player.Tap("frame1");
        await player.WaitForFront<PlainView>();
        await player.Choose(Karin);
        await player.Tap("okButton");
        await player.Confirm("経過時間はリセットされます");
        await player.Read("所持していないキャラクター");
        await player.Screenshot("lesson/refused");
        await player.Tap("btnOk");
        Assert.Equal([Riese, 0], Pupils);
        await player.WaitForFront<TrainingView>();

        await player.Tap("frame1");
        await player.WaitForFront<PlainView>();
        await player.Tap("cancelButton");
        await player.Confirm("経過時間はリセットされます");
        await player.WaitFor(static () => Pupils.First() == 0, "her leave");
    }

    [Fact]
    public async Task When_the_charge_is_used_up_the_way_leads_to_items_and_to_the_shop_that_has_them()
    {
        await using var player = await AtLessons(static account =>
        {
            Rich(account);
            foreach (var item in account.Items.Where(static item => item.ItemId is > HalfHour and <= EightHours))
                item.Quantity = 0;
            account.Items.First(static item => item.ItemId == HalfHour).Quantity = 1;
        });
        await player.Seat(1, Riese);
        // What the player lacks can be bought on the spot.
        await player.Tap("chargeButton");
        await player.WaitForFront<PlainView>();
        await player.Tap("item401/purchaseButton");
        await player.Confirm("アイテム個数選択", "btnCancel");
        await player.WaitForFront<ShopListView>();
        await player.BackTo<TrainingView>();

        await player.Charge(HalfHour, taps: 2);
        Session.Clock.Advance(TimeSpan.FromMinutes(31));
        await player.Read("チャージの残り時間が0になりました。");
        await player.Screenshot("lesson/used-up");
        await player.Confirm("チャージの残り時間");
        await player.Read("ショップで入手");
        await player.Tap("transitionButton");
        await player.WaitForFront<ShopListView>();
        await player.Read("小さな砂時計");
        await player.Screenshot("lesson/shop");
    }

    [Fact]
    public async Task A_lost_answer_books_nothing_twice()
    {
        const string Charge = "api/training/charge", SetMember = "api/training/set_member";
        await using var player = await AtLessons(Rich);
        var wire = new Wiretap(player);
        wire.LoseAnswer(SetMember);
        wire.LoseAnswer(Charge);
        await player.Seat(1, Riese);
        await player.Charge(EightHours, taps: 1);
        Assert.Equal((2, 2), (wire.Sent<Api.Training.RequestSetMember>(SetMember).Count, wire.Sent<Api.Training.RequestCharge>(Charge).Count));
        Assert.Equal((4, 4), Held());
        Assert.InRange(Data.ChargedTime, 7 * 3600, 8 * 3600);

        static (int, int) Held() => (Backstage.Own(static account => account.Quantity(EightHours)),
            LocalUser.Instance.GetTUserItemInventoryFromItemID(EightHours)!.Quantity);
    }

    [Fact]
    public async Task Whoever_has_pieces_enough_is_led_from_the_result_to_her_next_star()
    {
        await using var player = await AtLessons(static account =>
        {
            Rich(account);
            foreach (var character in account.Realm.Master.Rows<MCharacter>().OrderByDescending(static row => row.Name.Length).Take(2))
                account.Give(eRewardTypes.Character, character.Id, 1);
            (account.Character(Riese)!.Rare, account.Character(Mireille)!.Fragment) = (5, 19);
        });
        var longest = LocalUser.Instance.GetTUserCharacterInventoryPossessAll().Select(static owned => owned.CharacterId)
            .OrderByDescending(static id => MasterData.GetMCharacter(id)!.Name.Length).First();
        MainCanvas.AddLessonResultView(new([new(Riese, 12), new(Mireille, 3), new(longest, 1)], [], null));
        await player.WaitForFront<PlainView>();
        await player.Wait(2);
        await player.Screenshot("lesson/result-full");
        Assert.Single(Scenes.FindFirst<TrainingResultAnimPresenter>()!.Node.AllBelow<Button>(),
            static button => button.Node.Name == "limitBreakButton");
        await player.Tap("limitBreakButton");
        await player.Confirm("限界突破画面に移動します。");
        await player.WaitForFront<StrengthenCharaView>();
        await player.Screenshot("lesson/limit-break");
    }

    [Fact]
    public async Task Her_heroine_keeps_what_she_has_learned_when_the_way_leads_on_to_the_next_star()
    {
        await using var player = await AtLessons(static account =>
        {
            Rich(account);
            account.Character(Mireille)!.Fragment = 500;
        });
        await player.Seat(1, Mireille);
        await player.Charge(EightHours, taps: 1);
        Session.Clock.Advance(TimeSpan.FromHours(9));
        await player.WaitForFront<HeroineLvUpView>();
        await player.Tap("buttonEx");
        await player.WaitForFront<PlainView>();
        await player.Tap("limitBreakButton");
        await player.Confirm("限界突破画面に移動します。");
        await player.WaitForFront<StrengthenCharaView>();
        Assert.Equal(Backstage.Own(static account => account.Heroines.First(static heroine => heroine.HeroineId == Mireille)),
            LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(Mireille));
    }

    [Fact]
    public async Task The_guide_has_a_newcomer_fill_a_frame_and_charge()
    {
        await using var player = await AtLessons(static account =>
        {
            Rich(account);
            foreach (var step in new[] { eTutorialIds.LESSON_SET_CHARACTER_17, eTutorialIds.LESSON_CHARGE_18, eTutorialIds.LESSON_37 })
                account.User.TutorialFlags &= ~BitOf(step);
        });
        var pointed = await player.ObeyGuide(static () => TutorialFlag.Instance.IsFlag(eTutorialIds.LESSON_37));
        Assert.Equal(["frame1", "icon", "okButton", "chargeButton", "plusButton", "okButton"], pointed);
        Assert.True(Pupils.First() > 0 && Data.ChargedTime > 0);
    }

    [Fact]
    public async Task Local_lessons_need_no_server_and_follow_the_same_rules()
    {
        await using var player = await Session.LoggedIn();
        var debug = TrainingDebug.Instance;
        debug.IsLocalTraining = true;
        Assert.False(debug.IsLocalTraining, "The shipped game has such a switch.");
        DeveloperMenu.Start();
        try
        {
            var (before, held) = (Pieces(), LocalUser.Instance.GetTUserItemInventoryFromItemID(HalfHour)!.Quantity);
            var begin = TimeEx.NowUnixTime;
            Session.StopClockAt(begin);
            await player.WaitFor(Training.Utility.APICharge([new(HalfHour, 3)], static _ => { }));
            await player.WaitFor(Training.Utility.APICharacterChange(Data, 0, Riese, static _ => { }));
            Session.StopClockAt(begin + 3600);
            debug.IsDebugGUITraining = true;
            debug.RewardSpan = 1500;
            var answer = await player.WaitFor(Training.Utility.APIGet(static _ => { }));
            Assert.Equal(before + 2, Assert.Single(answer.News.TUserCharacterInventoryList).Fragment);
            Assert.Equal((600, 1800, held - 3), (Data.TrainingFrameDatas[0].ProgressCount, Data.ChargedTime,
                LocalUser.Instance.GetTUserItemInventoryFromItemID(HalfHour)!.Quantity));
        }
        finally
        {
            debug.IsLocalTraining = debug.IsDebugGUITraining = false;
        }

        static int Pieces() => LocalUser.Instance.GetTUserCharacterInventoryByCharaId(Riese)!.Fragment;
    }

    [Theory]
    [InlineData(3600, true, 1400, 13000)]
    [InlineData(100, false, 14400, 0)]
    [InlineData(100, true, 14000, 15000, 400)]  // what is due already is not the next one
    [InlineData(0, true, -1, 15000)]
    [InlineData(43200, false, -1)]
    public async Task The_next_reward_can_be_foreseen(long charged, bool isExpected, long seconds, params int[] progress)
    {
        await using var player = await Session.Offline();
        var data = new TrainingData
        {
            StartTime = Training.Utility.CurrentUnixTime, ChargedTime = charged, AvarableFrame = progress.Length,
            TrainingFrameDatas = [.. progress.Select(static trained => new TrainingFrameData { CharacterID = 1, ProgressCount = trained })]
        };
        Assert.Equal((isExpected, seconds),
            (Training.Utility.IsExpectAvailableReward(data), Training.Utility.RemainGetRewardSeconds(data, errorValue: -1)));
    }

    static Arrival AtLessons(Action<Account> seed) => Session.As(seed, static async player =>
    {
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
        await player.WaitForHome();
        MainCanvas.AddTrainingView();
        await player.WaitFor(static () => Scenes.FindFirst<TrainingView>() is { IsSetUp: true, IsAnimation: false }, "the lessons");
    });

    static void Rich(Account account)
    {
        Travel.Before(301)(account);
        account.Give(eRewardTypes.Item, EightHours, 5);
    }
}

/// <summary>What a player does in the windows of the lessons.</summary>
static class LessonSteps
{
    public static Task Choose(this TestPlayer player, int characterId) => player.Tap(Scenes.FindFirst<ListManager>()!.ElementList
        .First(cell => (cell.Data as CharacterData)?.Character_ID == characterId).Node.Name + "/icon");

    public static async Task Seat(this TestPlayer player, int frame, int characterId)
    {
        await player.Tap($"frame{frame}");
        await player.WaitForFront<PlainView>();
        await player.Choose(characterId);
        await player.Screenshot("lesson/choose");
        await player.Tap("okButton");
        await player.WaitFor(() => LocalUser.Instance.GetTrainingData().TrainingFrameDatas[frame - 1].CharacterID == characterId, "her place");
        await player.WaitForFront<TrainingView>();
    }

    /// <param name="taps">How often the player wants one more. The button only answers while another one is of use.</param>
    public static async Task Charge(this TestPlayer player, int itemId, int taps)
    {
        await player.Tap("chargeButton");
        await player.WaitForFront<PlainView>();
        for (var tap = 0; tap < taps && player.CanTap($"item{itemId}/plusButton"); tap++)
            await player.Tap($"item{itemId}/plusButton");
        await player.Screenshot("lesson/charge");
        await player.Tap("okButton");
        await player.WaitFor(static () => LocalUser.Instance.GetTrainingData().ChargedTime > 0, "the charge");
        await player.WaitForFront<TrainingView>();
    }
}
