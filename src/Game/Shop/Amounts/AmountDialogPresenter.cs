using Nerith.Tutorial;

namespace Nerith.General;

/// <summary>The amount dialog. At its first use a tutorial leads the player: raise the amount, then press OK.</summary>
public sealed class AmountDialogPresenter : CountDialogPresenter
{
    public void ShowPlusTutorial()
    {
        var flags = TutorialFlag.Instance;
        if (!flags.IsForceNumSelectPlus() && flags.IsFlag(TutorialDefine.eTutorialIds.CHARACTER_GROWTH_4))
            return;
        SetBackAction(null);
        var plus = flags.GetForceNumSelectPlus() < 2 ? View.BtnPlus : View.BtnPluses;
        // A tutorial that highlights a disabled button would never end.
        if (!plus.Interactable)
        {
            ShowOKTutorial();
            return;
        }
        plus.Clicked.Take(1).Subscribe(_ => ShowOKTutorial()).AddTo(this);
        View.Emphasize(plus);
    }

    void ShowOKTutorial()
    {
        View.BtnOk.Clicked.Take(1).Subscribe(static _ => TutorialFlag.Instance.SetForceNumSelectPlus(false)).AddTo(this);
        View.Emphasize(View.BtnOk);
    }
}
