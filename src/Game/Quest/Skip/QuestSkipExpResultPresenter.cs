/*
 * Shows the experience gained by a skip in the same ExperienceView that battles use. The Context
 * computes everything when it is constructed, while LocalUser still holds the values from before
 * the skip. The presenter hands it to the view, which fills ExperienceView at once and starts it
 * only when the screen has opened.
 */
using Nerith.Api;
using Nerith.Battle;
using static Nerith.Battle.ExperienceView;

namespace Nerith.UI;

/// <summary>The experience of the player and the party from a skip.</summary>
public sealed class QuestSkipExpResultPresenter : UIPresenter<QuestSkipExpResultPresenter.Context>
{
    /// <summary>Compares the answer with <see cref="LocalUser"/>, so it must be created before the answer is merged.</summary>
    public sealed class Context(IVictoryAnswer response, int battleId)
    {
        public PlayerData PlayerData { get; } = new PlayerData().Set(response.UserData);

        /// <summary>
        /// The inner join pairs each character's new state with the old one by id and keeps the
        /// order of the answer. A character that LocalUser does not possess yet has no old state
        /// and is left out.
        /// </summary>
        public IReadOnlyList<CharaData> CharaDataList { get; } =
        [
            .. from after in response.TUserCharacterInventory
               join before in LocalUser.Instance.GetTUserCharacterInventoryPossessAll()
                   on after.CharacterId equals before.CharacterId
               select new CharaData().Set(before, after)
        ];

        public QuestSkipMissionPresenter.Context MissionContext { get; } = new(battleId);
    }

    [Authored] readonly QuestSkipExpResultView view = null!;

    protected override void OnAwake(Context data) => view.Init(data);
}

/// <summary>The experience that a skip has brought.</summary>
public sealed class QuestSkipExpResultView : UIView
{
    [Authored] readonly ExperienceView experienceView = null!;
    [Authored] readonly List<ItemIcon> charaBUC = [];

    public void Init(QuestSkipExpResultPresenter.Context context)
    {
        experienceView.SetOnClickMissionButton(() => MainCanvas.AddQuestSkipMissionView(context.MissionContext));
        experienceView.Initialize(context.PlayerData, context.CharaDataList, missionView: null, Close, isSkip: true);
        // Zip stops at the shorter list: with five icons and three characters, three icons are
        // filled and the other two stay as they were authored.
        foreach (var (icon, member) in charaBUC.Zip(context.CharaDataList))
        {
            icon.Node.Parent!.ActiveSelf = true;
            icon.SetItem(member.CharacterId);
        }
    }

    protected override void Opened() => experienceView.Open();
}
