using Nerith.Networking;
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
            GotExp = (int)(FirstBattleShare * MasterData.GetExp(2, eExpType.Character)), AfterExpGuageValue = FirstBattleShare
        });

    static void Merge(Api.IVictoryAnswer end)
    {
        User.Merge(end);
        User.FetchUnlistedSpoils(end);
        User.SetQuestRewards(end.FirstResultList);
        RegisterOfferAttention();
        Achievement.Instance.AddMission(end.MissionList);
    }

    internal IEnumerator<Wait> EndStory(eQuestType kind)
    {
        var cleared = battleData.GetMissionResult(MasterData.Tables);
        return Report(API.MainQuestBattleEnd((int)endType, battleData.deckNo, battleData.seed, kind, cleared.ToMissionResult()), end =>
        {
            SetResult(new Context(battleData, end), cleared, GetEventMedalDropList(end.UserData, battleData.battleId, skipNum: 1) ?? []);
            PyrelleUtilities.QuestComplete((int)endType, kind, end);
            return ShowSpoils();
        });
    }

    internal IEnumerator<Wait> EndDungeon()
    {
        var cleared = battleData.GetMissionResult(MasterData.Tables);
        return Report(API.DungeonEnd((int)endType, battleData.deckNo, battleData.seed, cleared.ToMissionResult()), end =>
        {
            PyrelleUtilities.DungeonComplete((int)endType, end);
            SetResult(new Context(battleData, end), cleared, eventDrops: []);
            return ShowSpoils();
        });
    }

    internal IEnumerator<Wait> EndTower() => Report(API.TowerEnd((int)endType, battleData.deckNo, battleData.seed), end =>
    {
        SetTowerResult(end);
        return ShowTower();
    });

    void SetResult(Context context, bool[] cleared, List<DropView.DropItem> eventDrops)
    {
        var end = context.Response;
        var drops = GetDropItemList(context.Result?.ResultList) ?? [];
        if (ExchageBattleMoneyToDropItem(GetBattleMoney(end.UserData, context.Result?.ResultList?.DisplayList)) is { } money)
            drops.Add(money);
        experienceView.HeroineLvUpArgument = CreateHeroineLvUpArgument(end.TUserHeroineInventory, end.HeroineRewardList);
        Merge(end);

        missionView.IsMissionValid = battleData.missionDatas is not [];
        missionView.Initialize([.. battleData.missionDatas.Zip(cleared,
            static (mission, isClear) => new MissionView.MissionParameter(mission, isClear && !mission.IsCleared, isClear))]);
        experienceView.Initialize(context.PlayerData, [.. RowsOf(context)], missionView, NextView, isSkip: false);
        dropView.Initialize([.. drops, .. eventDrops], context.TierData, context.TierReward, end.FriendReward?.Friend);
    }

    void SetTowerResult(Api.Tower.ResponseEnd end)
    {
        experienceView.HeroineLvUpArgument = CreateHeroineLvUpArgument(end.TUserHeroineInventory, end.HeroineRewardList);
        var player = new PlayerData().Set(end.UserData ?? new() { Level = User.PlayerLv.CurrentValue, Exp = User.PlayerExp.CurrentValue });
        if (end.UserData is not null)
            User.UpdateUser(end.UserData);
        User.SetQuestRewards(end.FirstRewardList);
        Achievement.Instance.AddMission(end.MissionProgressInfo);

        var party = User.GetDeckCharactersByNumber(ChosenParty.DeckNo).Select(static slot =>
            User.GetTUserCharacterInventoryByCharaId(slot.CharacterId) is { } record ? new CharaData().Set(record, record) : null);
        experienceView.Initialize(player, [.. party], missionView: null, NextView, isSkip: false);
    }

    IEnumerator<Wait> ShowExperience()
    {
        Step = State.Point;
        experienceView.Open();
        yield return UntilNext();
        experienceView.Skip();
        yield return Wait.For(experienceView.FadeOut());
    }

    /// <summary>Shows experience, a rare drop and all drops. The last panel also leads out of the battle.</summary>
    IEnumerator<Wait> ShowSpoils()
    {
        yield return Wait.For(ShowExperience());
        if (dropView.GetRareDrop() is { } rare)
            yield return Over(() => MainCanvas.AddBattleRareDropAnim(rare));
        Step = State.Drop;
        dropView.Open(IsOpenLimitedShop(Resume.OpenLimitedShopCount.Value));
    }

    /// <summary>
    /// Shows the experience and leaves. The player's data are loaded anew, because the answer doesn't contain all rewards of
    /// a floor.
    /// </summary>
    IEnumerator<Wait> ShowTower()
    {
        yield return Wait.For(ShowExperience());
        Loading.Instance.Show(LoadingType.Tips);
        User.Load(force: true).Subscribe();
        QuestUtility.ExitBattle();
    }
}
