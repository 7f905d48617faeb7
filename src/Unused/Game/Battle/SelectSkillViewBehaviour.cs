namespace Nerith.Battle.UI;

/// <summary>The part of the skill menu that the turns of a wave use, which ask the menu itself.</summary>
public sealed class SelectSkillViewBehaviour(SkillMenuView skillMenu)
{
    public ISignal<ICharacterSkill> OnActionSelected => skillMenu.OnActionSelected;

    public void Init(BattleContext context, ICharacterStatus activeCharacter, IReadOnlyList<ICharacterSkill> skills)
    {
        skillMenu.Prepare(true);
        skillMenu.Init(context, activeCharacter, skills);
    }

    public void Prepare(bool isSet) => skillMenu.Prepare(isSet);

    public void Show() => skillMenu.Show();

    public void StatusShow() => skillMenu.StatusShow();

    public void Hide(bool isStatusViewHide) => skillMenu.Hide(isStatusViewHide);

    public void Reset() => skillMenu.Reset();

    public void SelectCommand() => skillMenu.SelectCommand();

    public void TakeBack() => skillMenu.TakeBack();

    public void ShowDetail(ICharacterSkill skill) => skillMenu.ShowDetail(skill, isSelect: true);

    public void HideDetail() => skillMenu.HideDetail();

    public void UpdateForecast(IBattleCharacter character) => skillMenu.Forecast.UpdateForecast(animate: true);

    public void SkipForecast(BattleContext context) => skillMenu.SkipForecast(context);
}
