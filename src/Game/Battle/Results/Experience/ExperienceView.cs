using Nerith.UI;
using static Nerith.Battle.MissionView;
using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>The first panel after a quest: the experience of the player and the party, and a star for each mission.</summary>
public sealed partial class ExperienceView : ResultPanel
{
    const int TrackedLevels = 5;
    const float LongestSeconds = 10, RepeatingPause = 0.5f;

    [Authored] readonly Cascade cascade = null!;
    [Authored] readonly ExperienceLine playerLine = null!;
    [Authored] readonly Text playerName = null!;
    [Authored] readonly CharacterNode[] listCharacterNode = [];
    [Authored] readonly Scenode objMission = null!;
    [Authored] readonly Scenode[] missionStars = [], missionClearStars = [];
    [Authored] readonly Button btnMission = null!;

    Action? onClose;

    /// <summary>
    /// The heroines whose level has risen. They are shown on a screen of their own before the bars run. Null if there are
    /// none.
    /// </summary>
    public HeroineLvUpArgument? HeroineLvUpArgument { get; set; }

    public Action? OnClickMissionButton { get; private set; }

    public bool IsAnimationEnd => Lines.All(static line => line.IsAnimationEnd);

    IEnumerable<ExperienceLine> Lines => listCharacterNode.Select(static node => node.Line).OfType<ExperienceLine>().Prepend(playerLine);

    /// <summary>
    /// Replaces the action of the mission button, which otherwise opens the list. Call this before <see cref="Initialize"/>.
    /// </summary>
    public void SetOnClickMissionButton(Action action) => OnClickMissionButton = action;

    /// <param name="rows">The gains of the characters in the order of the party. A null is shown as an empty slot.</param>
    /// <param name="isSkip">Whether the quest was skipped. Only quests with all stars can be.</param>
    public void Initialize(PlayerData player, IReadOnlyList<CharaData?> rows, MissionView? missionView, Action onClose, bool isSkip)
    {
        this.onClose = onClose;
        for (var level = player.BeforeLevel + 1; level <= player.AfterLevel; level++)
            if (level % TrackedLevels == 0)
                ZephrinMeasurement.TrackEvent_PlayerLevel(level);

        var maxLevel = MasterData.GrowthExpList(eExpType.Player) is [.., var last] ? last.Level : 1;
        playerName.Value = LocalUser.Instance.UserName.CurrentValue;
        playerLine.Set(new(eExpType.Player, maxLevel, player.BeforeLevel, player.AfterLevel,
            player.BeforePlayerExpGaugeValue, player.AfterPlayerExpGaugeValue, player.GotExp));
        foreach (var (index, node) in listCharacterNode.Index())
            node.SetCharacterData(rows.ElementAtOrDefault(index));
        ShowMissions(missionView is { IsMissionValid: true } ? missionView : null, isSkip);
    }

    public void Open()
    {
        FadeIn();
        Run(ValueAnimation());
    }

    /// <summary>Ends all animations. Returns false if there were none.</summary>
    public bool Skip()
    {
        cascade.Finish();
        var wasRunning = false;
        foreach (var line in Lines)
            wasRunning |= line.Skip();
        return wasRunning;
    }

    protected override void OnBack() => OnClickClose();

    void OnClickClose() => onClose?.Invoke();

    void OnClickMission() => OnClickMissionButton?.Invoke();

    void ShowMissions(MissionView? list, bool isSkip)
    {
        objMission.ActiveSelf = isSkip || list is not null;
        btnMission.Node.ActiveSelf = isSkip ? OnClickMissionButton is not null : list is not null;
        if (list is not null)
            OnClickMissionButton ??= list.Open;
        for (var star = 0; star < missionStars.Length; star++)
        {
            var state = isSkip ? MissionState.Achieved : list?.GetMissonProgress()[star] ?? MissionState.None;
            missionStars[star].ActiveSelf = state != MissionState.None;
            missionClearStars[star].ActiveSelf = state == MissionState.Achieved;
        }
    }

    IEnumerator<Wait> ValueAnimation()
    {
        SoundUtility.PlaySE(eSoundIDs.se_0301_btll_result);
        if (HeroineLvUpArgument is { } heroines)
        {
            HeroineLvUpArgument = null;
            yield return ResultPresenter.Over(() => MainCanvas.AddHeroineLvUp(heroines));
        }
        cascade.Node.ActiveSelf = true;
        yield return Wait.Until(() => cascade.IsDone);
        foreach (var line in Lines)
            line.StartAnimation();

        var end = Time.UnscaledNow + LongestSeconds;
        yield return Wait.Until(() => playerLine.IsAnimationEnd || Time.UnscaledNow >= end);
        if (!QuestUtility.IsRepeating)
            yield break;
        Skip();
        yield return Wait.UnscaledSeconds(RepeatingPause);
        OnClickClose();
    }
}
