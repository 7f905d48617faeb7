/*
 * Connects filter seeds to the controls on screen: toggles for choices and number fields for the
 * lowest statuses. Show binds a control to its seed, and Refresh brings the control back in line
 * with the stored state. The player's input flows the other way, through Click or the indexer of
 * the status seed. On the status control Show must come first, since it sets the seed that Refresh
 * and Input use.
 */
namespace Nerith.UI;

/// <summary>The control through which the player sets one seed.</summary>
public abstract class FilterSeedView : Component
{
    public abstract void Show(FilterSeed? seed);

    /// <summary>Shows the seed's choice again after it was loaded or reset.</summary>
    public new abstract void Refresh();
}

public sealed class ChoiceFilterSeed : FilterSeedView
{
    [Authored] readonly ChoiceGroup buttons = null!;

    /// <summary>The chosen ranks, which have no seed to hold them.</summary>
    readonly RefineList ranks = new("");

    public override void Show(FilterSeed? seed)
    {
        // Null or a seed of another type gives toggles for skill ranks, which work on the local
        // list.
        if (seed is ChoiceFilterSeedBase choice)
            buttons.Show(choice.Choices, choice.IsChosen, (value, _) => choice.Click(value));
        else
            buttons.Show(Choices.SkillRanks, ranks.Contains, ranks.Toggle);
    }

    public override void Refresh()
    {
        ranks.Clear();
        buttons.Refresh();
    }
}

public sealed class StatusFilterSeed : FilterSeedView
{
    StatusFilterSeedBase seedBase = null!;
    bool isRefreshing;

    IEnumerable<StatusFilterInput> Inputs => Node.AllBelow<StatusFilterInput>(inactive: true);

    public override void Show(FilterSeed? seed)
    {
        seedBase = (StatusFilterSeedBase)seed!;
        foreach (var input in Inputs)
            input.OnInput = Input;
        Refresh();
    }

    public override void Refresh()
    {
        // If setting a field raises Changed at once, Input would write the value back, cut to an
        // integer, and run OnValueChange. The flag prevents that.
        isRefreshing = true;
        foreach (var input in Inputs)
            input.SetValue((int)(input.IsRate ? seedBase[input.Param].Y : seedBase[input.Param].X));
        isRefreshing = false;
    }

    void Input(StatusFilterInput input)
    {
        var least = seedBase[input.Param];
        // Replaces one half of the pair and keeps the other: a rate of 50 turns (100, 0) into
        // (100, 50).
        if (!isRefreshing)
            seedBase[input.Param] = input.IsRate ? least with { Y = input.Value } : least with { X = input.Value };
    }
}

/// <summary>The field for the lowest value of one status, in points or in thousandths.</summary>
public sealed class StatusFilterInput : Component
{
    [Authored] readonly TextField inputField = null!;

    [Authored] public eStatusType Param { get; }

    [Authored] public bool IsRate { get; }

    public Action<StatusFilterInput>? OnInput { get; set; }

    public int Value => NumberList.Parse(inputField.Value) ?? 0;

    public void SetValue(int value) => inputField.Value = FormattableString.Invariant($"{value}");

    protected override void OnCreate() => inputField.Changed.Subscribe(_ => OnInput?.Invoke(this)).AddTo(this);
}
