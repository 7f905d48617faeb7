using Nerith.HeartScope;
using Nerith.UI;
using static System.FormattableString;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_HEART_SCOPE_RELEASED_DETAIL = "ViewNew/UI_sub_IvrelStatus";

    /// <summary>All that a character's board has given so far. The action runs at the press.</summary>
    public Observable<Unit> AddHeartScopeReleasedDetailDialog(HeartScopeReleasedDetailDialogPresenter.Argument argument,
        Action? closeAction = null) =>
        Ask<HeartScopeReleasedDetailDialogPresenter>(PATH_DIALOG_HEART_SCOPE_RELEASED_DETAIL,
            dialog => dialog.OnAwake(argument, closeAction)).AsUnitObservable();
}

public sealed class HeartScopeReleasedDetailDialogPresenter : DialogPresenter
{
    public sealed record Argument(HeartScopeData? data, int skillLv);

    [Authored] readonly HeartScopeReleasedDetailDialogView view = null!;

    public Action? CloseEvent { get; set; }

    public void OnAwake(Argument argument, Action? closeAction)
    {
        view.SetData(argument);
        CloseEvent = closeAction;
    }

    public override void ClickDialogButton(DialogResponse response) => Answer(response, CloseEvent);
}

public sealed class HeartScopeReleasedDetailDialogView : DialogView
{
    /// <summary>HP, attack, magic attack, defence, magic defence and speed.</summary>
    [Authored] readonly List<TextEx> parameter = [];

    [Authored] readonly Text skillLevel = null!, voiceNum = null!, rewardCharacterNum = null!, scenarioNum = null!;

    public void SetData(HeartScopeReleasedDetailDialogPresenter.Argument argument)
    {
        var bonus = argument.data?.CharacterData.GetHeartScopeParam() ?? new UnitStatus();
        foreach (var (text, value) in parameter.Zip([bonus.Hp, bonus.Atk, bonus.Int, bonus.Def, bonus.Mgr, bonus.Agi]))
            text.SetText(value);
        skillLevel.Value = Invariant($"Skill Lv. {argument.skillLv}");
        if (argument.data is not { } board)
            return;
        Count(voiceNum, board, eRewardTypes.Voice);
        rewardCharacterNum.Node.Parent!.ActiveSelf = Count(rewardCharacterNum, board, eRewardTypes.Character) > 0;
        scenarioNum.Node.Parent!.ActiveSelf = Count(scenarioNum, board, eRewardTypes.Scenario) > 0;
    }

    /// <summary>Writes how many rewards of a kind are released, and tells how many there are.</summary>
    static int Count(Text text, HeartScopeData board, eRewardTypes kind)
    {
        var nodes = board.MNodeList.Take(GrowthBoard.MostNodes).Where(row => row.RewardType == (int)kind).ToList();
        text.Value = Invariant($"{nodes.Count(board.IsOpen)}/{nodes.Count}");
        return nodes.Count;
    }
}
