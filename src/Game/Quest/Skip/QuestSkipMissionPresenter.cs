/*
 * Lists the missions of a skipped battle in the MissionView that battles use, filled when the
 * presenter awakes and started once the screen has opened.
 */
using static Nerith.Battle.MissionView;

namespace Nerith.UI;

/// <summary>The missions of a skipped quest, all of them cleared.</summary>
public sealed class QuestSkipMissionPresenter : UIPresenter<QuestSkipMissionPresenter.Context>
{
    public sealed class Context(int battleId)
    {
        /// <summary>
        /// Built once from the master missions of the battle, not from the server's answer. Each
        /// one is marked as cleared, and none as cleared for the first time.
        /// </summary>
        public IReadOnlyList<MissionParameter> MissionParams { get; } =
        [
            .. QuestUtility.GetBattleMission(battleId)
                .Select(static mission => new MissionParameter(new(mission), IsFirst: false, IsCrear: true))
        ];
    }

    [Authored] readonly QuestSkipMissionView view = null!;

    protected override void OnAwake(Context data) => view.Init(data);
}

/// <summary>The missions that a skip has cleared.</summary>
public sealed class QuestSkipMissionView : UIView
{
    [Authored] readonly Battle.MissionView missionView = null!;

    public void Init(QuestSkipMissionPresenter.Context context) => missionView.Initialize(context.MissionParams, Close);

    protected override void Opened() => missionView.Open();
}
