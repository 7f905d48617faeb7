namespace Nerith.Rules;

/// <summary>The materials chosen for one target: never more than are held, or than it takes to fill the gap.</summary>
public sealed class MaterialChoice
{
    /// <summary>One kind of material, which may not be held at all.</summary>
    public sealed class Stack(MItem item, int held)
    {
        public MItem Item => item;

        public int Held => held;

        public int Amount { get; internal set; }
    }

    /// <param name="items">The materials to choose from. Those that the target does not accept are left out.</param>
    public MaterialChoice(GrowthTarget target, IEnumerable<MItem> items, Func<MItem, int> held)
    {
        Target = target;
        Stacks =
        [
            .. from item in items.Where(target.Accepts)
               let stack = new Stack(item, held(item))
               orderby stack.Held > 0 descending, target.IsEffective(item) descending, item.EffectValue descending, item.Id
               select stack
        ];
    }

    public GrowthTarget Target { get; }

    /// <summary>
    /// The materials in the order in which they are shown and used: those that are held, of them the effective ones,
    /// then by their value.
    /// </summary>
    public IReadOnlyList<Stack> Stacks { get; }

    public IReadOnlyList<Portion> SelectedItems =>
        [.. from stack in Stacks where stack.Amount > 0 select new Portion(stack.Item, stack.Amount)];

    IEnumerable<int> Amounts => Stacks.Select(static stack => stack.Amount);

    public bool IsEmpty => Stacks.All(static stack => stack.Amount == 0);

    public bool IsExistSelectableItem => Stacks.Any(static stack => stack.Held > 0);

    public int Exp => Target.CalcGetExp(SelectedItems);

    public int Money => Target.CalcMoney(SelectedItems);

    /// <summary>
    /// The experience still missing to the highest level if the chosen materials are used. Negative if some of theirs
    /// would be lost.
    /// </summary>
    public int CurrentBlank => Target.BlankExp - Exp;

    /// <summary>The experience that would be lost beyond the highest level.</summary>
    public int Surplus => Math.Max(0, -CurrentBlank);

    public bool CanAdd(Stack stack) => !Target.IsLevelMax && stack.Amount < stack.Held && CurrentBlank > 0;

    /// <summary>The most of a stack that can be chosen beside what is chosen of the others.</summary>
    public int GetLimitNum(Stack stack)
    {
        var remaining = CurrentBlank + Target.CalcItemExp(stack.Item, stack.Amount);
        var each = Target.CalcItemExp(stack.Item, 1);
        return remaining < 1 || each < 1 || Target.IsLevelMax ? 0 : Math.Min(stack.Held, (remaining + each - 1) / each);
    }

    /// <summary>Chooses as near to an amount as the limit allows.</summary>
    public void Set(Stack stack, int amount) => stack.Amount = Math.Clamp(amount, 0, GetLimitNum(stack));

    public void Release()
    {
        foreach (var stack in Stacks)
            stack.Amount = 0;
    }

    /// <summary>
    /// Adds materials until the gap is filled or the gold is spent, the first ones first. Nothing is lost where smaller
    /// ones can fill the rest. A choice that costs too much already is trimmed instead.
    /// </summary>
    /// <returns>False if the gold is not enough for anything.</returns>
    public bool AutoSelect(int gold)
    {
        if (Money > gold)
        {
            AutoSelectForShortageMonney(gold);
            return true;
        }
        int[] chosen = [.. Amounts];
        foreach (var stack in Stacks)
            stack.Amount += Math.Min(Fitting(stack), Math.Min(stack.Held - stack.Amount, Affordable(stack, gold - Money)));
        if (CurrentBlank > 0)
            FillUp(chosen, gold);
        return !IsEmpty;
    }

    /// <summary>
    /// Fills a gap that is smaller than any material, with the one of which the least is lost. It may take the place of
    /// several that were not chosen before.
    /// </summary>
    void FillUp(int[] chosen, int gold)
    {
        int[] present = [.. Amounts];
        int[]? best = null;
        var least = int.MaxValue;
        foreach (var last in Stacks)
        {
            if (last.Amount == last.Held || Target.CalcItemExp(last.Item, 1) < 1 || Affordable(last, gold - Money) == 0)
                continue;
            last.Amount++;
            foreach (var (index, stack) in Stacks.Index())
                while (stack != last && stack.Amount > chosen[index] && Target.CalcItemExp(stack.Item, 1) <= Surplus)
                    stack.Amount--;
            if (CurrentBlank <= 0 && Surplus < least)
            {
                least = Surplus;
                best = [.. Amounts];
            }
            Choose(present);
        }
        if (best is not null)
            Choose(best);
    }

    void Choose(int[] amounts)
    {
        foreach (var (index, stack) in Stacks.Index())
            stack.Amount = amounts[index];
    }

    /// <summary>How many more of a stack are not worth more than is missing.</summary>
    int Fitting(Stack stack)
    {
        var each = Target.CalcItemExp(stack.Item, 1);
        return each < 1 ? 0 : Math.Max(0, CurrentBlank / each);
    }

    /// <summary>Trims the choice to the gold. The materials that are used first keep their amounts first.</summary>
    void AutoSelectForShortageMonney(int gold)
    {
        foreach (var stack in Stacks)
        {
            stack.Amount = Math.Min(stack.Amount, Affordable(stack, gold));
            gold -= Target.CalcMoney(stack.Item, stack.Amount);
        }
    }

    int Affordable(Stack stack, int gold) => Math.Min(stack.Held, gold / Math.Max(1, Target.CalcMoney(stack.Item, 1)));
}
