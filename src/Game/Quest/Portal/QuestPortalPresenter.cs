using Nerith.Api.DataDungeon;
using Nerith.Api.DataTower;

namespace Nerith.UI;

/// <summary>The portal lies below every other screen of the quests; the back key leads home from it.</summary>
public sealed class QuestPortalPresenter : UIPresenter<QuestPortalPresenter.Context>
{
    public sealed record Context(
        IReadOnlyList<Api.Mainquest.Quest> NormalQuestList, IReadOnlyList<Api.Mainquest.Quest> HardQuestList,
        IReadOnlyList<Api.Mainquest.Quest> EventQuestList, IReadOnlyList<Dungeon> DungeonList, IReadOnlyList<Tower> TowerList)
    {
        /// <summary>Whether the next return to the portal keeps the music that plays.</summary>
        public bool IsSkipPlayBGM { get; set; }

        public static Context Of(LocalUser user) => new(
            [.. user.GetMainNormalQuestAll()], [.. user.GetMainHardQuestAll()], [.. user.GetEventNormalQuestAll()],
            [.. user.GetDungeonQuestAll()], user.GetTowerQuest() is { } tower ? [tower] : []);
    }

    [Authored] readonly QuestPortalView view = null!;

    BackButtonManager.Handle? backKey;

    public override void ReturnUpdated()
    {
        if (!view.Context.IsSkipPlayBGM)
            QuestUtility.PlayQuestPortalBGM();
        view.Context.IsSkipPlayBGM = false;
        view.ReturnUpdate();
    }

    protected override void OnAwake(Context data)
    {
        view.Init(data);
        view.OnAwake();
    }

    protected override void OnEnable() => backKey = BackButtonManager.RegisterBackAction(BackButton);

    protected override void OnDisable() => backKey?.Dispose();

    static void BackButton() => Header.Instance.SetSection(Section.Home, isCallOnValueChanged: true);
}
