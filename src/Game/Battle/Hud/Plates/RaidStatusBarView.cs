namespace Nerith.Battle.UI;

/// <summary>The plate of one wave's boss.</summary>
public sealed class RaidStatusBarView : View<IRaidStatusBarViewBinding>
{
    public RaidStatusBarView(BattleContext context, IRaidStatusBarViewBinding binding) : base(context, binding)
    {
        if (binding.RaidLocator is { } boss)
            Plate.Assign(boss);
        Add(Plate.Button.Clicked.Subscribe(_ => binding.StatusChangeView.Open(Plate.Unit!, context)));
    }

    RaidStatusBarPlate Plate => Binding.RaidStatusBarPlate;

    /// <summary>Shows the boss as it is now. The plate of a fallen one is left to run out.</summary>
    public void Show(int level)
    {
        if (Binding.RaidLocator?.Character.Status is not { } boss)
            return;
        if (boss.IsAlive())
            Plate.SetActive(true);
        Plate.Render(boss, animate: true);
        Plate.RenderText(level, boss.Data.Name);
        if (boss.EnemyPassive is { type: SkillEnemyPassiveEffectType.SpecialAction_Turn, values: [> 0 and var period, ..] } charge)
            Plate.RenderCharge(period, charge.count % period, boss.ELM);
        else
            Plate.DisableCharge();
    }

    public void Hide()
    {
        Plate.SetActive(false);
        Binding.StatusChangeView.Close();
    }
}
