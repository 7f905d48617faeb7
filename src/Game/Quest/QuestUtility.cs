using Nerith.Effect;
using Nerith.Networking;
using Nerith.Quests;
using static Nerith.General.ResumeSettings;
using static Nerith.General.SoundDefine;

namespace Nerith.General;

/// <summary>Starts quests and changes scenes, and holds small rules that the quest screens share.</summary>
public static partial class QuestUtility
{
    internal const eSoundIDs PortalMusic = eSoundIDs.bgm_0035_wm_quest_sp01;

    /// <summary>Ends the repetition with the login. Otherwise its touch guard would cover the title screen.</summary>
    static readonly PerLogin<IDisposable> autoQuest = new(static () => Disposable.Empty);

    static readonly PerLogin<bool> isAskedToStop = new(static () => false);

    static QuestUtility() => ResStatusHandler.Refused += EndRefusedAutoQuest;

    /// <summary>How often the quest is still fought by itself, with the present run.</summary>
    public static int RunsLeft
    {
        get => ResumeSettings.Instance.remainAutoQuestTimes.Value;
        internal set => ResumeSettings.Instance.remainAutoQuestTimes.Value = value;
    }

    public static bool IsRepeating => RunsLeft > 0;

    /// <summary>Whether the player has yet to say if the repetition shall stop.</summary>
    public static bool IsAskedToStop
    {
        get => isAskedToStop.Value;
        private set => isAskedToStop.Value = value;
    }

    /// <summary>Repeats the quest automatically. A tap anywhere asks whether to stop.</summary>
    public static void StartAutoQuest(int times)
    {
        if (times <= 0)
            return;
        RunsLeft = times;
        IsAskedToStop = false;
        autoQuest.Value = Disposable.Create(EndAutoQuest);
        Device.KeepsScreenAwake = true;
        UI.UIManager.Instance.SetActiveTouchGuard(true);
        UI.UIManager.Instance.SetTouchGuardButtonAction(AutoQuestTouchGuardAction);
    }

    public static void AutoQuestTouchGuardAction()
    {
        IsAskedToStop = true;
        UI.UIManager.Instance.SetActiveTouchGuard(false);
        Dialog.Instance.AddYesNoDialog(UI.Word.AUTO_QUEST, "オート周回を終了しますか").Subscribe(static isEnd =>
        {
            if (isEnd)
                EndForGood();
            else
                StartAutoQuest(RunsLeft);
        });
    }

    /// <summary>Stops the quest that repeats by itself.</summary>
    public static void EndAutoQuest()
    {
        RunsLeft = 0;
        IsAskedToStop = false;
        Device.KeepsScreenAwake = false;
        if (UI.UIManager.IsInstance)
            UI.UIManager.Instance.SetActiveTouchGuard(false);
    }

    /// <summary>
    /// Stops the repetition of which the player knows that it has ended: it doesn't begin again when the battle is taken up
    /// after a restart.
    /// </summary>
    static void EndForGood()
    {
        EndAutoQuest();
        Battle.StoredMoves.EndRepetition();
    }

    /// <summary>A quest that repeats by itself would run into the same refusal again and again.</summary>
    static void EndRefusedAutoQuest()
    {
        if (!IsRepeating)
            return;
        EndForGood();
        Dialog.Instance.AddConfirmDialog(UI.Word.AUTO_QUEST, "通信エラーが発生したため\nオート周回を終了します", "OK").Subscribe();
    }

    /// <summary>Handles a failed request of the quest screens.</summary>
    public static void OnError(ResponseHeader header)
    {
        Log.Info(header.ErrorMsg);
        ResStatusHandler.SimpleFailed(header);
    }

    public static void PlayQuestPortalBGM() => PlayBGM(QuestType.MainQuest);

    public static void PlayBGM(QuestType type)
    {
        var music = QuestKind.Of(type).Music;
        SoundUtility.PlayBGM(SoundUtility.GetSound((int)music) is null ? PortalMusic : music, SoundUtility.FADE);
    }

    /// <summary>Plays the light with which a quest of a map opens. It is larger on a hard map.</summary>
    public static List<EffHandle> CreateReleaseEpisodeEffect(Transform parent, bool isNormal)
    {
        var effect = isNormal
            ? UI.UIManager.Instance.PlayEffect("UI_17_Release_Episode_Small", Vector3.Zero, scaleY: 2, parent: parent)
            : UI.UIManager.Instance.PlayEffect("UI_17_Release_Episode_Big", new(0, -100, 0), parent: parent);
        return effect is null ? [] : [effect];
    }

    /// <summary>Whether the goods are a present for an outing.</summary>
    public static bool Match(Api.Shop.Goods goods) =>
        goods.RewardType1 == (int)eRewardTypes.Item && MasterData.GetMDatingItemAll().Any(row => row.ItemId == goods.RewardId1);
}
