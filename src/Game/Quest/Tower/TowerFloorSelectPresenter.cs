using Nerith.Quests;
using static Nerith.General.ResumeSettings;

namespace Nerith.UI;

/// <summary>A tower from its foot to its top. Every floor can be looked at; only the current one can be started.</summary>
public sealed class TowerFloorSelectPresenter : UIPresenter<TowerFloorSelectArgument>
{
    [Authored] readonly TowerFloorSelectView view = null!;

    /// <summary>The party screen may have changed the deck.</summary>
    public override void ReturnUpdate(bool isOverlay)
    {
        base.ReturnUpdate(isOverlay);
        view.Detail.Refresh();
    }

    protected override void OnAwake(TowerFloorSelectArgument argument)
    {
        QuestUtility.PlayBGM(QuestType.Tower);
        view.CreateFloors(argument);
        Run(Arrive());
    }

    IEnumerator<Wait> Arrive()
    {
        yield return Wait.Until(() => view.IsOpen && !Loading.IsShown);
        yield return Wait.For(RewardGetPresenter.ShowQuestRewards());
    }

    static void StartTowerBattle()
    {
        Loading.Instance.Show(LoadingType.Tips);
        QuestUtility.CoStartQuest().Where(static result => result != QuestUtility.QuestStartResult.Battle)
            .Subscribe(static _ => Loading.Instance.Hide(LoadingType.Tips));
    }

    void ClickStart()
    {
        if (view.Detail.FloorData is not { State: TowerFloorState.Selecting } floor)
        {
            Dialog.ShowNotice(Word.ERROR_TITLE, "指定されたタワーの階層が不正です。\n現在の階層を選択してください。").AddTo(this);
            return;
        }
        QuestKind.Tower.Choose(floor.ID);
        MainCanvas.AddQuestEnemyView(new(floor, isClear: false, StartTowerBattle));
    }

    void OpenGuide() => Tutorial.Utility.TutorialDialogs(Tutorial.Utility.TUTORIAL_TIPS_TOWER_TOP);
}
