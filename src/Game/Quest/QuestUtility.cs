namespace Nerith.General;

public static partial class QuestUtility
{
    /// <summary>Whether an event runs at a time of the game's calendar: from its start until just before its end.</summary>
    public static bool IsValidEvent(int eventId, DateTime time) =>
        MasterData.GetMEvent(eventId) is { } row && time.IsWithin(row.StartAt, row.EndAt);

    /// <summary>Lets the quest repeat by itself; a tap anywhere asks whether to stop.</summary>
    public static void StartAutoQuest(int times)
    {
        if (times <= 0)
            return;
        ResumeSettings.Instance.remainAutoQuestTimes.Value = times;
        UI.UIManager.Instance.SetActiveTouchGuard(true);
        UI.UIManager.Instance.SetTouchGuardButtonAction(AutoQuestTouchGuardAction);
    }

    public static void AutoQuestTouchGuardAction()
    {
        UI.UIManager.Instance.SetActiveTouchGuard(false);
        Dialog.Instance.AddYesNoDialog("オート周回", "オート周回を終了しますか", "はい", "いいえ").Subscribe(static isEnd =>
        {
            if (isEnd)
                EndAutoQuest();
            else
                StartAutoQuest(ResumeSettings.Instance.remainAutoQuestTimes.Value);
        });
    }

    /// <summary>Stops the quest that repeats by itself.</summary>
    public static void EndAutoQuest()
    {
        ResumeSettings.Instance.remainAutoQuestTimes.Value = 0;
        if (UI.UIManager.IsInstance)
            UI.UIManager.Instance.SetActiveTouchGuard(false);
    }

    public static void PlayQuestPortalBGM() => NotBuilt.Yet("the music of the quest portal");

    /// <summary>Whether goods are a present for an outing.</summary>
    public static bool Match(Api.Shop.Goods goods) => NotBuilt.Yet("the goods for outings", false);
}
