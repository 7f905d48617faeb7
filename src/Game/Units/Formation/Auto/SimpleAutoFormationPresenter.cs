using Nerith.Tutorial;

namespace Nerith.UI;

/// <summary>Automatic formation by one button: fills every slot for the greatest power.</summary>
public sealed class SimpleAutoFormationPresenter : UIPresenter<AutoFormationPresenter.Context>
{
    [Authored] readonly Button decideButton = null!;

    AutoFormationPresenter.Context context = null!;

    protected override void OnAwake(AutoFormationPresenter.Context data)
    {
        context = data;
        if (FormationTutorial.IsRunning)
            Run(EmphasisDecideButton());
    }

    void Decide() => AutoFormationPresenter.ExecuteAutoFormation(context.DeckNum, new AutoFormation.Options());

    void OpenDetailSettings() => MainCanvas.AddAutoFormationView(context);

    IEnumerator<Wait> EmphasisDecideButton()
    {
        yield return Wait.For(Pointing.GuardOpening(baseView));
        FormationTutorial.Finish(TutorialFlag.Local_Flag.FORMATION_AUTO_CHANGED);
        yield return Wait.For(Pointing.PointAtOverlay(decideButton));
    }
}
