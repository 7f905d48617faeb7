using Nerith.Networking;

namespace Nerith.UI;

public static class ItemNavigation
{
    /// <summary>
    /// Shows where a thing is found. The dialog needs the player's quests, which are fetched if they have not been yet.
    /// </summary>
    public static void OpenNavigate(Component owner, ItemIconType type, int itemId)
    {
        var user = LocalUser.Instance;
        var known = Observable.ReturnUnit();
        if (user.IsSetQuestDatas())
            Log.Info("ローカルユーザーに既にクエスト情報があるので通信をスキップします");
        else
            known = API.QuestGet().Failed(QuestUtility.OnError).Answered(user.UpdateQuest);
        known.SelectMany(_ => Dialog.Instance.AddItemNavigateDialog(type, itemId)).Subscribe().AddTo(owner);
    }
}
