using Nerith.UI;
using static Nerith.Battle.MissionView;
using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>The first panel after a quest: what the player and her party have learnt, and a star for each mission.</summary>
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

    /// <summary>Heroines who have risen a level; they are celebrated before the bars run.</summary>
    public HeroineLvUpArgument? HeroineLvUpArgument { get; set; }

    public Action? OnClickMissionButton { get; private set; }

    public bool IsAnimationEnd => Lines.All(static line => line.IsAnimationEnd);

    IEnumerable<ExperienceLine> Lines => listCharacterNode.Select(static node => node.Line).OfType<ExperienceLine>().Prepend(playerLine);

    /// <summary>Lets the mission button do something else than open the list; comes before <see cref="Initialize"/>.</summary>
    public void SetOnClickMissionButton(Action action) => OnClickMissionButton = action;

    /// <param name="rows">In the order of the party; places without one stay empty.</param>
    /// <param name="isSkip">The quest was skipped, which takes all its stars.</param>
    public void Initialize(PlayerData player, IReadOnlyList<CharaData?> rows, MissionView? missionView, Action onClose, bool isSkip)
    {
        this.onClose = onClose;
        for (var level = player.BeforeLevel + 1; level <= player.AfterLevel; level++)
            if (level % TrackedLevels == 0)
                ZephrinMeasurement.TrackEvent_PlayerLevel(level);

        var maxLevel = MasterData.GrowthExpList(eExpType.Player) is [.., var last] ? last.Level : 1;
        playerName.Value = LocalUser.Instance.UserName.CurrentValue;
        playerLine.Set(new(eExpType.Player, maxLevel, player.BeforeLevel, player.AfterLevel,
            player.BeforePlayerExpGuageValue, player.AfterPlayerExpGuageValue, player.GotExp));
        foreach (var (place, node) in listCharacterNode.Index())
            node.SetCharacterData(rows.ElementAtOrDefault(place));
        ShowMissions(missionView is { IsMissionValid: true } ? missionView : null, isSkip);
    }

    public void Open()
    {
        FadeIn();
        Run(ValueAnimation());
    }

    /// <summary>Finishes all that moves, and tells whether anything did.</summary>
    public bool Skip()
    {
        cascade.Finish();
        return Lines.Count(static line => line.Skip()) > 0;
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
        if (ResumeSettings.Instance.remainAutoQuestTimes.Value < 1)
            yield break;
        Skip();
        yield return Wait.UnscaledSeconds(RepeatingPause);
        OnClickClose();
    }
}
