using Nerith.Home;
using Nerith.UI;
using static Nerith.General.GameDefine;
using static Nerith.General.GameDefine.eTimezoneTypes;

namespace Nerith.Game.Tests.Home;

/// <summary>What the home decides without a stage.</summary>
public sealed class HomeRuleTests
{
    [Fact]
    public async Task After_the_title_the_clock_says_the_time_of_day_and_then_every_fourth_visit_brings_the_next()
    {
        await using var player = await Session.Offline();
        Assert.Equal(NOON_Summer, HomeStageManager.NextZone());

        Preferences.Game.Set(sKEY_NOTICE_TRANSITION, 1);
        foreach (var (hour, zone) in new[] { (4, NIGHT), (5, MORNING), (9, MORNING), (10, NOON_Summer),
            (16, NOON_Summer), (17, EVENING),
            (20, EVENING), (21, NIGHT) })
        {
            Session.Clock.Advance(TimeSpan.FromHours(24 + hour - Session.Clock.GetLocalNow().Hour));
            Assert.Equal((hour, zone), (hour, HomeStageManager.NextZone()));
        }

        Preferences.Game.Set(sKEY_NOTICE_TRANSITION, 0);
        Assert.Equal([NIGHT, NIGHT, NIGHT, MORNING, MORNING, MORNING, MORNING, NOON_Summer],
            Enumerable.Range(0, 8).Select(static _ => HomeStageManager.NextZone()));
    }

    [Fact]
    public async Task No_heroine_stands_on_the_terrace_as_a_guest_who_is_among_the_players_own()
    {
        await using var player = await Session.LoggedIn();
        int[] authored = [1, 2, 3, 7, 8, 5, 6, 4];

        // The fourth member stands at the last place, in the first view.
        Assert.Equal([1, 2, 3, 4, 8, 5, 6, 7], HomeCharacterManager.Cast([1, 2, 3, 7], authored));
        // 52 is a costume of heroine 4.
        Assert.Equal([52, 2, 8, 1, 3, 5, 6, 7], HomeCharacterManager.Cast([52, 2, 8, 7], authored));
        Assert.Equal([5, 0, -1, 7, 8, 1, 6, 0], HomeCharacterManager.Cast([5, 0, -1, 0], authored));
        Assert.Equal([3], HomeCharacterManager.Cast([3, 1, 2, 7], [1]));
    }

    [Theory]
    [InlineData(2, new[] { -1, 2, 3, 4 }, 1)]
    [InlineData(2, new[] { 3, 2, 1, 4 }, 0)]
    [InlineData(2, new[] { 1, 2, -1, 4 }, 0)]
    [InlineData(9, new[] { -1, 2, 3, 4 }, 0)]
    public void The_card_that_is_shown_stays_the_same_when_the_cards_change(int shown, int[] cards, int index) =>
        Assert.Equal(index, HomeLayoutSettingPresenter.Remap(shown, [1, 2, 3, 4], cards));

    [Theory]
    [InlineData(1, 4, new[] { 1, 4, -1, 2 })]
    [InlineData(2, 4, new[] { 1, 2, 4, -1 })]
    [InlineData(1, 2, new[] { 1, 2, -1, 4 })]
    [InlineData(0, -1, new[] { -1, 2, -1, 4 })]
    public void Who_is_put_into_another_slot_changes_places_with_what_was_there(int slot, int id, int[] after)
    {
        int[] ids = [1, 2, -1, 4];
        new MemberSlot(slot, ids).Put(id);
        Assert.Equal(after, ids);
    }

    [Theory]
    [InlineData(2, "2027-01-05 04:59:59", "2027年1月5日まで")]
    [InlineData(8, "2026-01-03 13:00:00", "イベント終了まであと2日")]
    [InlineData(8, "2026-07-01 11:59:59", "イベント終了まであと180日")]
    [InlineData(8, "2026-07-01 12:00:00", "")]
    [InlineData(8, "2026-01-01 11:00:00", "")]
    public void A_banner_names_the_last_day_of_an_event_and_counts_down_to_the_near_end_of_a_campaign(int type,
        string end, string text) =>
        Assert.Equal(text, HomeTopBanner.LimitOf(new() { Type = type, EndAt = end }, new(2026, 1, 1, 12, 0, 0)));

    [Theory]
    [InlineData(eEventTypes.PvP, CampaignType.PvP)]
    [InlineData(eEventTypes.Tarsk, CampaignType.TarskGrell)]
    [InlineData(eEventTypes.MarathonB, CampaignType.Marathon_B)]
    public void A_banner_leads_to_its_own_kind_of_event(eEventTypes type, CampaignType link) =>
        Assert.Equal(link, HomeTopBanner.LinkOf(new() { Type = (int)type }));

    [Fact]
    public void A_view_to_restore_is_named_with_the_key_that_leads_further()
    {
        var data = new Dictionary<string, object?>();
        Assert.False(data.HasSubView());
        data.AddSubView(HomeManager.RestoreView.PvP_Gumbit);
        Assert.Equal(new() { ["sub"] = "pvp", ["mock"] = null }, data);
    }
}
