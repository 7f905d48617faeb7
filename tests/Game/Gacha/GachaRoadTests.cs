/*
 * Plays through the gacha screens as a player would, from the banners through draws, results and
 * point exchanges back to home or title. Most tests enter with Gambler's At, which opens the gacha
 * scene at a given banner after a seed has set up the account, then tap, confirm dialogs and
 * compare LocalUser, GachaData and the visible view with expected numbers. Those numbers follow
 * from the seeded crystals, tickets and points, so a changed seed needs its sums redone.
 * WaitForResult carries a confirmed draw to its result screen, from which the next step starts.
 */
using Nerith.Gacha;
using Nerith.Server;
using Nerith.UI;
using Nerith.UI.Gacha;
using static Nerith.Game.Tests.Gacha.Gambler;
using static Nerith.General.TutorialDefine;

namespace Nerith.Game.Tests.Gacha;

/// <summary>Their pictures are in build/pictures/gacha.</summary>
public sealed class GachaRoadTests
{
    static LocalUser User => LocalUser.Instance;

    [Fact]
    public async Task Who_skips_a_draw_in_a_hurry_lands_in_its_result_and_not_in_a_shop()
    {
        await using var player = await At(Pickup, static account => account.User.FreeCrystal = 5000);
        await player.WaitForFront<TopView>();
        await player.Tap("drawTen");
        await player.Tap("okButton");
        await player.WaitFor("drawControls/skipButton");
        // The place is worked out while the button exists, because the later taps go to bare
        // coordinates where the button may be gone. Dividing by PixelsPerUnit gives canvas units,
        // and the Y axis is flipped for TapAt.
        var skip = (Quadnode)Scenes.FindNode("skipButton")!.Transform;
        var position = skip.ToScreen(skip.Rect.Center) / Canvas.PixelsPerUnit;
        // Taps do not count until the result is showing; from then on ten rounds are counted, so
        // the hurried presses go on well into the result screen.
        for (var surplus = 0; surplus < 10; surplus += HasResult ? 1 : 0)
        {
            await player.TapAt(position.X, Canvas.Reference.Y - position.Y);
            await player.Wait(0.35);
        }
        await player.PassNewcomers();
        await player.WaitForFront<ResultView>();
        // 5000 less one draw of 1500. A stray press that started another draw would leave less.
        Assert.Equal(3500, User.FreeCrystal.CurrentValue);
    }

    [Fact]
    public async Task A_player_draws_with_crystals_until_they_run_short_and_goes_back_home()
    {
        // The 3000 free crystals pay for exactly two draws of ten at 1500, and the 200 paid ones
        // are kept for the daily draw, which takes paid crystals only.
        await using var player = await Session.AtHome(static account =>
            (account.User.FreeCrystal, account.User.PaidCrystal) = (3000, 200));
        await player.Tap("gachaToggle");
        await player.WaitForFront<TopView>();
        Assert.Equal(Pickup, Shown);
        await player.Screenshot("gacha/top-pickup");

        await player.Tap("drawTen");
        await player.Read("Varciteを1500個使用して");
        await player.Screenshot("gacha/cost");
        await player.Tap("okButton");
        await player.WaitForResult();
        // The mission that the draw has completed is told beside the result.
        await player.Read("ガチャを1回引く");
        await player.Screenshot("gacha/result-ten");
        Assert.Equal((10, 1500, 10),
            (CardCount, User.FreeCrystal.CurrentValue, GachaData.Instance.GetCurrentSoulPoint(Pickup)));
        await player.Hold("card9");
        await player.Confirm("キャラクター詳細", "btnClose");
        Assert.Null(Scenes.FindNode("longClickAnimation"));

        await player.Tap("reGachaButton");
        await player.Tap("okButton");
        await player.WaitForResult();
        // The points after the second draw: ten for each of the two.
        await player.Read("20");
        // No free crystals are left and 200 paid ones do not cover 1500, so the shop is offered
        // instead of a third draw.
        await player.Tap("reGachaButton");
        await player.Confirm("購入しますか？", "btnCancel");
        await player.Back();

        await player.WaitForFront<TopView>();
        await player.Tap("drawDaily");
        await player.Tap("okButton");
        await player.WaitForResult();
        await player.Screenshot("gacha/result-one");
        await player.Tap("reGachaButton");
        await player.Read("利用回数が上限に到達");
        await player.Tap("backTop");
        await player.WaitForFront<TopView>();
        // The daily draw took 50 of the 200 paid crystals, and its button stays closed for the
        // rest of the day.
        Assert.Equal((150, false), (User.TotalCrystal, player.CanTap("drawDaily")));
        await player.Tap("drawTen");
        await player.Confirm("購入しますか？");
        await player.WaitFor("crystalDetail");
        await player.Wait(1);
        await player.Back();
        await player.WaitForFront<TopView>();
        await player.Back();
        await player.WaitForHome();
    }

    [Fact]
    public async Task Tickets_are_offered_while_they_last_and_the_free_draw_once_a_day()
    {
        await using var player = await At(Cards, static account =>
        {
            // Ten tickets pay for exactly one draw of ten, and the single ticket 3 for one draw on
            // the Sure banner.
            account.Give(eRewardTypes.GachaTicket, 2, 10);
            account.Give(eRewardTypes.GachaTicket, 3, 1);
            // Ten more points make 1001, one above the limit of 1000, which brings up the second
            // warning below.
            account.State<GachaLedger>().Points[Cards] = 991;
            // Cards 1001 to 1024: the even ones get five copies, the odd ones a single copy, so
            // that the result can meet cards at different stages of limit break.
            foreach (var card in Enumerable.Range(1001, 24))
                account.Give(eRewardTypes.Card, card, card % 2 == 0 ? 5 : 1);
        });
        await player.Screenshot("gacha/top-cards");
        await player.Tap("drawTen");
        await player.Confirm("使用後枚数");
        await player.Confirm("上限1000pt.を超えてしまいます");
        await player.WaitForResult();
        await player.Screenshot("gacha/result-cards");
        await player.Tap("reGachaButton");
        await player.Read("が足りないため");
        await player.Tap("backTop");
        await player.WaitForFront<TopView>();
        // The crystals are untouched because tickets paid. With those spent, the banner quotes its
        // price in crystals, which the next line reads.
        Assert.Equal((Cards, 3000), (Shown, User.TotalCrystal));
        await player.Read("1,500");

        await player.TurnTo(Sure);
        await player.Screenshot("gacha/top-sure");
        await player.Tap("drawOne");
        await player.Confirm("★3確定チケット");
        await player.WaitForResult();
        Assert.Equal(1, CardCount);
        // Spending the only ticket takes the whole banner away, unlike the daily one below, which
        // stays and says that it has been used.
        Assert.Null(GachaData.Instance.BannerOf(Sure));
        await player.Tap("backTop");

        await player.TurnTo(Daily);
        await player.Screenshot("gacha/top-daily");
        await player.Tap("drawTen");
        await player.Confirm("無料ガチャを引きますか？");
        await player.WaitForResult();
        await player.Screenshot("gacha/result-items");
        await player.Tap("backTop");
        await player.WaitForFront<TopView>();
        await player.Read("本日分利用済み");
    }

    [Fact]
    public async Task A_player_looks_at_what_the_banners_hold_and_trades_points()
    {
        await using var player = await At(Characters, static account =>
        {
            // 400 points cover two trades on either banner, and the third attempt on the first one
            // is refused for lack of points.
            account.State<GachaLedger>().Points[Characters] = 400;
            account.State<GachaLedger>().Points[Cards] = 400;
            // Four copies stand for limit break 3, so the first trade reaches 4 and the second
            // meets the maximum.
            account.Give(eRewardTypes.Card, 169, 4);
        });
        await player.Screenshot("gacha/top-characters");
        await player.Tap("ratesButton");
        await player.Read("4.00%");
        await player.Screenshot("gacha/rates");
        await player.Tap("explainButton");
        await player.Screenshot("gacha/rates-explained");
        await player.Back();
        await player.Wait(0.5);
        await player.Tap("closeButton");
        await player.Tap("gachaDetailButton");
        await player.Read("Varcite（有償） 50個（1日1回まで）");
        await player.Screenshot("gacha/details");
        await player.Back();
        await player.Tap("pickUp0/skillButton");
        // Waits until the movie is more than three seconds in, so the picture shows it running and
        // not its first frame.
        await player.WaitFor(static () =>
            Scenes.FindFirst<GachaSkillMovieView>()?.Node.Below<VideoPlayer>() is { Position: > 3 }, "the movie");
        await player.Screenshot("gacha/skill");
        await player.Back();

        await player.Tap("exchangeListButton");
        await Trade("prize0", "を入手しました");
        // The same prize again: the character is owned by now, so the trade yields 60 pieces
        // instead.
        await Trade("prize0", "を60個入手しました");
        await player.Read("極夜を裂く者");
        await player.Tap("prize2");
        await player.Confirm("交換に必要なポイントが不足しています");
        await player.Tap("closeButton");

        await player.WaitForFront<TopView>();
        // The two drags enclose the threshold: 440 to the left leaves the banner in place, 450
        // turns to the next.
        await player.DragAt(1000, 300, right: -440, down: 0);
        Assert.Equal(Characters, Shown);
        await player.Frames(2);
        await player.DragAt(1000, 300, right: -450, down: 0);
        await player.Frames(2);
        Assert.Equal(Cards, Shown);
        await player.Tap("pickUp0/icon");
        await player.Screenshot("gacha/card-details");
        await player.Tap("cardImageButton");
        await player.Wait(1);
        await player.Screenshot("gacha/card-still");
        await player.Back();
        await player.Wait(1.5);
        await player.Confirm("カード詳細", "btnClose");

        await player.Tap("exchangeListButton");
        await player.Screenshot("gacha/exchange");
        await Trade("prize0", "限界突破数: 3 → 4");
        await Trade("prize0", "は限界突破数が最大のため");
        await player.Tap("closeButton");
        await player.WaitForFront<TopView>();
        await player.Tap($"banner{Daily}");
        Assert.Equal(Daily, Shown);

        // Expects two dialogs in this order, the question and then the outcome, and closes both so
        // that the list can be tapped again.
        async Task Trade(string row, string outcome)
        {
            await player.Tap(row);
            await player.Confirm("と交換しますか？");
            await player.Confirm(outcome);
        }
    }

    [Fact]
    public async Task An_exchange_says_how_many_it_gives()
    {
        await using var player = await At(Pickup, static account => account.State<GachaLedger>().Points[Pickup] = 10);
        await player.WaitForFront<TopView>();
        await player.Tap("exchangeListButton");
        await player.Tap("prize2");
        await player.Read("無垢のピース ×10\nと交換しますか？");
        await player.Screenshot("gacha/exchange-items");
        await player.Confirm("と交換しますか？");
        await player.Confirm("を10個入手しました");
    }

    [Fact]
    public async Task A_draw_that_the_server_finds_short_brings_back_the_top_and_leads_to_the_title()
    {
        await using var player = await At(Characters, static account => account.User.FreeCrystal = 0);
        await player.WaitForFront<TopView>();
        // Raises the balance in the client only. The account on the server still has none, so the
        // client lets the draw through and the server refuses it.
        User.UpdateCrystal(paid: 0, free: 1500);
        Header.Instance.GetPresenter.CloseStartCallbackAddCrystalView!();
        await player.Tap("drawTen");
        await player.Tap("okButton");
        await player.Read("タイトルに戻ります");
        // Checked while the message is still open: the top has to be back beneath it before the
        // player agrees to leave.
        Assert.IsType<TopView>(MainCanvas.Instance.GetTopContentView());
        await player.Tap("btnOk");
        await player.WaitForTitle();
    }

    [Fact]
    public async Task A_link_to_a_gacha_that_is_not_offered_leads_to_the_title()
    {
        // Without a seeded ticket the Sure banner is not offered, so the link finds nothing.
        await using var player = await At(Sure);
        await player.Confirm("対象ガチャが見つかりませんでした");
        await player.WaitForTitle();
    }

    [Fact]
    public async Task A_newcomer_is_led_to_the_first_draw_and_on_from_its_result()
    {
        // Only the first two steps of the tutorial are marked as done, which leaves the first draw
        // as the next thing to be taught.
        await using var player = await Session.In(LevelManager.SceneType.Gacha, static account =>
            account.User.TutorialFlags =
                BitOf(eTutorialIds.FIRST_SCENARIO_CLEAR_1) | BitOf(eTutorialIds.FIRST_BATTLE_CLEAR_2));
        await HearGuide();
        // Back is pressed while the guide points at a button. The steps that follow need the same
        // screen, so it must not lead away.
        await player.Back();
        await player.Screenshot("gacha/first-draw");
        await player.Read("★3キャラ1体確定！");
        // The guide may point at nothing but the draw of ten before the flag for that draw is set.
        Assert.Equal(["drawTen"], await player.ObeyGuide(until: eTutorialIds.GACHA_DRAW_3));
        await player.SkipPresentation();
        await HearGuide();
        await player.Back();
        await player.Screenshot("gacha/first-result");
        Assert.Contains(User.GetTUserCharacterInventoryAll(), static owned => owned.Rare == 3);
        Assert.Equal(10, CardCount);

        // Listens to one dialog after another until the header emphasises a button, which means
        // that the guide now waits for a tap. The call inside goes to the player's own HearGuide
        // and is no recursion.
        async Task HearGuide()
        {
            while (!Header.Instance.IsEmphasisButton)
            {
                await player.WaitFor(static () =>
                    Dialog.Instance.DialogCount > 0 || Header.Instance.IsEmphasisButton, "the guide");
                await player.HearGuide();
            }
        }
    }

    [Fact]
    public async Task The_menu_and_the_panel_of_skills_show_the_same_data()
    {
        await using var player = await At(Cards, static account => account.User.FreeCrystal = 150);
        await player.WaitForFront<TopView>();
        // The scene's own views go first, so that the taps and readings below can only meet the
        // menu added next.
        MainCanvas.Instance.DeleteAllView();
        // The background has to exist before the menu, whose context carries it.
        var behind = GachaUI.Instance.CreateViewMenuBg()!.Get<GachaTopViewBg>()!;
        MainCanvas.Instance.AddView(CanvasLayer.Content, ResourceLoader.Load<Scenode>("Prefabs/Gacha/ViewGachaMenu"),
            new GachaTopPresenter.Context(behind));
        await player.Tap("cardSwitchButton");
        await player.Read(MasterData.GetMCard(170)!.Name);
        // While no character is loaded the chain yields null, which is not equal to 1, so the wait
        // simply goes on.
        await player.WaitFor(static () =>
            Gacha3DManager.Instance.Character.Scenode?.Parent!.Transform.LocalScale.X == 1, "the heroine");
        await player.Screenshot("gacha/menu");
        await player.Tap("draw2");
        // 150 is the whole seeded balance, so the cost dialog comes up and not the shop.
        // Cancelling spends nothing.
        await player.Confirm("Varciteを150個使用します", "btnCancel");

        // The panel receives a plain list of skill ids, three here, and its headline counts them.
        MainCanvas.Instance.AddView(CanvasLayer.Overlay, ResourceLoader.Load<Scenode>("Prefabs/Gacha/ViewSkillDetail"),
            MasterData.GetMCharacterAll().Take(3).Select(static row => row.SkillId).ToList());
        await player.Read("3個のスキルを獲得しました");
        await player.Screenshot("gacha/skills");
    }
}
