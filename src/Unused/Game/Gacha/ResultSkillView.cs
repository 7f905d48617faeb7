using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>Lists the skills that the player has obtained.</summary>
public sealed class ResultSkillView : UIView
{
    [Authored] readonly Text? textWords = null;
    [Authored] readonly SkillInfo row = null!;
    [Authored] readonly Button buttonOK = null!, btnClose = null!;

    public Observable<Unit> ButtonOK => buttonOK.Clicked;

    public Observable<Unit> CloseButton => btnClose.Clicked;

    public void Create(IReadOnlyList<int> skillIds)
    {
        textWords?.Value = $"{skillIds.Count}個のスキルを獲得しました";
        foreach (var id in skillIds)
            row.Another().SetSkillInfo(new SkillData(id, GameDefine.MIN_SKILL_LEVEL, 0));
    }
}

public sealed class ResultSkillPresenter : UIPresenter<IReadOnlyList<int>>
{
    [Authored] readonly ResultSkillView view = null!;

    protected override void OnAwake(IReadOnlyList<int> skillIds) => view.Create(skillIds);
}
