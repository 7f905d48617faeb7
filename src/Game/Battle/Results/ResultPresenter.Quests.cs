using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.Battle.BattleResultUtility;
using static Nerith.Battle.ExperienceView;
using static Nerith.General.HeroineLevelUtility;

namespace Nerith.Battle;

// The panels after a quest: experience and drops for stories, events and dungeons, only experience for the tower.
public sealed partial class ResultPresenter
{
    /// <summary>
    /// The experience that is shown for the heroines lent for the first battle, as a share of their first level.
    /// </summary>
    const float FirstBattleShare = 132f / 182;

    static readonly int[] firstParty = [50, 46, 47, 44];

    [Authored] readonly MissionView missionView = null!;
    [Authored] readonly ExperienceView experienceView = null!;
    [Authored] readonly DropView dropView = null!;

    /// <summary>Whether a limited shop has opened since the quest began.</summary>
    public static bool IsOpenLimitedShop(int resumeOpenedCount) => resumeOpenedCount < User.OpenLimitedShopCount.CurrentValue;

    /// <summary>
    /// Remembers the special offers that have appeared since the quest began, so that the map can announce them. If the
    /// quest repeats, this happens after the last run.
    /// </summary>
    public static void RegisterOfferAttention()
    {
        if (QuestUtility.RunsLeft > 1)
            return;
        foreach (var end in User.ValidSpecialOfferIdList)
            if (TimeEx.IsRunningUntil(end) && !Resume.ValidSpecialOfferIdList.Contains(end))
                User.AddOfferLimitAt(end);
        Resume.ValidSpecialOfferIdList.Clear();
    }

    static IEnumerable<CharaData> RowsOf(Context context) => TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.GACHA_DRAW_3)
        ? context.OldCharacters.Zip(context.Characters, static (from, to) => new CharaData().Set(from, to))
        : firstParty.Select(static id => new CharaData
        {
            CharacterId = id, IsLent = true, BeforeCharacterLevel = 1, AfterCharacterLevel = 1,
            GotExp = (int)(FirstBattleShare * MasterData.GetExp(2, eExpType.Character)), AfterExpGaugeValue = FirstBattleShare
        });

    static void Merge(Api.IVictoryAnswer end)
    {
        User.Merge(end);
        User.FetchUnlistedSpoils(end);
        User.SetQuestRewards(end.FirstResultList);
        RegisterOfferAttention();
        Achievement.Instance.AddMission(end.MissionList);
    }

    /// <summary>Shows experience, a rare drop and all drops. The last panel also leads out of the battle.</summary>
    /// <param name="cleared">For each mission of the battle, whether it was achieved.</param>
    internal IEnumerator<Wait> ShowSpoils(Api.IVictoryAnswer end, bool[] cleared, List<DropView.DropItem>? eventDrops = null)
    {
        SetResult(new Context(Battle, end), cleared, eventDrops ?? []);
        return ShowSpoils();
    }

    /// <summary>
    /// Compares the party and the player with what the server has answered. Call this before the answer is merged.
    /// </summary>
    /// <param name="after">The player's new level and experience. Null if they have stayed the same.</param>
    internal void SetExperience(Api.User.UserData? after, IEnumerable<Api.DataUserInventory.TUserHeroineInventory> heroines,
        IReadOnlyList<Api.DataReward.Reward>? heroineRewards)
    {
        experienceView.HeroineLvUpArgument = CreateHeroineLvUpArgument(heroines, heroineRewards);
        var player = new PlayerData().Set(after ?? new() { Level = User.PlayerLv.CurrentValue, Exp = User.PlayerExp.CurrentValue });
        var party = User.GetDeckCharactersByNumber(ChosenParty.DeckNo).Select(static slot =>
            User.GetTUserCharacterInventoryByCharaId(slot.CharacterId) is { } record ? new CharaData().Set(record, record) : null);
        experienceView.Initialize(player, [.. party], missionView: null, NextView, isSkip: false);
    }

    internal IEnumerator<Wait> ShowExperience()
    {
        Step = State.Point;
        experienceView.Open();
        yield return UntilNext();
        experienceView.Skip();
        yield return Wait.For(experienceView.FadeOut());
    }

    void SetResult(Context context, bool[] cleared, List<DropView.DropItem> eventDrops)
    {
        var end = context.Response;
        var drops = GetDropItemList(context.Result?.ResultList) ?? [];
        if (ExchageBattleMoneyToDropItem(GetBattleMoney(end)) is { } money)
            drops.Add(money);
        experienceView.HeroineLvUpArgument = CreateHeroineLvUpArgument(end.TUserHeroineInventory, end.HeroineRewardList);
        Merge(end);

        missionView.IsMissionValid = Battle.missionDatas is not [];
        missionView.Initialize([.. Battle.missionDatas.Zip(cleared,
            static (mission, isClear) => new MissionView.MissionParameter(mission, isClear && !mission.IsCleared, isClear))]);
        experienceView.Initialize(context.PlayerData, [.. RowsOf(context)], missionView, NextView, isSkip: false);
        dropView.Initialize([.. drops, .. eventDrops], context.TierData, context.TierReward, end.FriendReward?.Friend);
    }

    IEnumerator<Wait> ShowSpoils()
    {
        yield return Wait.For(ShowExperience());
        if (dropView.GetRareDrop() is { } rare)
            yield return Over(() => MainCanvas.AddBattleRareDropAnim(rare));
        Step = State.Drop;
        dropView.Open(IsOpenLimitedShop(Resume.OpenLimitedShopCount.Value));
    }
}
