namespace Nerith.Battle.UI;

/// <summary>Shows and updates the plate of a wave's boss.</summary>
public sealed class RaidStatusBarView : View<IRaidStatusBarViewBinding>
{
    public RaidStatusBarView(BattleContext context, IRaidStatusBarViewBinding binding) : base(context, binding)
    {
        if (binding.RaidLocator is { } boss)
            Plate.Assign(boss);
        Add(Plate.Button.Clicked.Where(_ => !binding.Takes(Plate.Unit!)).Merge(Plate.Button.OnLongPressAsObservable())
            .Subscribe(_ => binding.StatusChangeView.Open(Plate.Unit!, context)));
    }

    RaidStatusBarPlate Plate => Binding.RaidStatusBarPlate;

    /// <summary>
    /// Shows the present state of the boss. The plate of a defeated boss is not shown again, and disappears when its bar is
    /// empty.
    /// </summary>
    public void Show(int level)
    {
        if (Binding.RaidLocator?.Character.Status is not { } boss)
            return;
        if (boss.IsAlive())
            Plate.SetActive(true);
        Plate.Render(boss, animate: true);
        Plate.RenderText(level, boss.Data.Name);
        Plate.RenderTrick(boss, Context.Status);
        if (boss.Charge() is { Period: > 0 } charge)
            Plate.RenderCharge(charge.Period, charge.Charged, boss.ELM);
        else
            Plate.DisableCharge();
    }

    public void Hide()
    {
        Plate.SetActive(false);
        Binding.StatusChangeView.Close();
    }
}
