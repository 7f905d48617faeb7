using Nerith.Battle;
using Nerith.Quests;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_RETIRE_YES_NO = "ViewNew/UI_sub_BattleRetire";

    /// <summary>Asks whether to give the battle up. The actions for yes and no run when the dialog has closed.</summary>
    /// <param name="dropNums">The boxes of each kind that would be lost.</param>
    public Observable<bool> AddRetireYesNoDialog(IReadOnlyList<int> dropNums, BattleType type, Action? closed = null,
        Action? yesAction = null, Action? noAction = null) =>
        Ask<RetireYesNoDialogView>(PATH_DIALOG_RETIRE_YES_NO, view => view.Set(dropNums, type), closed: closed)
            .IsYes().Do(isYes => (isYes ? yesAction : noAction)?.Invoke());
}

/// <summary>Asks whether to give up a battle, and lists the boxes that would be lost.</summary>
public sealed class RetireYesNoDialogView : DialogView
{
    [Authored] readonly Text mainText = null!;
    [Authored] readonly Scenode dropObj = null!, caution = null!;

    public void Set(IReadOnlyList<int> dropNums, BattleType type)
    {
        dropObj.ActiveSelf = caution.ActiveSelf = !type.IsPvP();
        mainText.Value = QuestKind.Of(type).RetireQuestion ?? mainText.Value;
        foreach (var (box, count) in dropObj.Children.Zip(dropNums))
            box.FindBelow("dropNum")!.Get<Text>()!.Value = $"{count}";
    }
}
