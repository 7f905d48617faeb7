using Nerith.Battle.UI;

namespace Nerith.Battle;

/// <summary>
/// The order of turns, from the unit that acts now. Each unit keeps its icon, which moves to its new position. <see
/// cref="Order"/> changes at once, so a new order may come before the movements have ended.
/// </summary>
public sealed class NextMoveCharaForecast : Component
{
    static readonly Vector2[] charaForecastPos =
        [new(0, 6), new(-84, 0), new(-162, 0), new(-240, 0), new(-318, 0), new(-396, 0), new(-474, 0), new(-552, 0)];

    /// <summary>From the middle of the strip's outermost icons to its edge.</summary>
    const float Edge = 46;

    [Authored] readonly Reveal reveal = null!;
    [Authored] readonly CharaForecast[] charaForecastQueue = [];

    BattleContext? context;
    bool hasSet;

    /// <summary>The units that are shown, beginning with the acting one.</summary>
    public IReadOnlyList<ICharacterStatus> Order { get; private set; } = [];

    IEnumerable<ICharacterStatus> BySpeed => context!.Status.Friends.Statuses.Concat(context.Status.Enemies.Statuses)
        .Where(static unit => unit.IsAlive()).OrderByDescending(static unit => unit.Params.SPD.Value);

    public void SetActive(bool isShown) => reveal.Show(isShown);

    /// <summary>Sets the battle. If no order is shown yet, the one that begins with the fastest unit is shown.</summary>
    public void Set(BattleContext context)
    {
        this.context = context;
        if (BySpeed.FirstOrDefault() is not { } fastest)
            Clear();
        else if (!hasSet)
            UpdateForecast(fastest, animate: false);
    }

    /// <summary>Shows the order for a new wave, beginning with the fastest unit.</summary>
    public void Skip(BattleContext context)
    {
        hasSet = false;
        Set(context);
    }

    public void UpdateForecast(ICharacterStatus acting, bool animate)
    {
        if (context is null || acting.IsDead())
            return;
        var units = BySpeed.ToList();
        var index = units.IndexOf(acting);
        Confirm([acting, .. units.Skip(index + 1), .. units.Take(index)], animate);
    }

    /// <summary>
    /// Shows what has changed while the same unit acts: an assist takes no turn, yet it breaks guards and changes speeds.
    /// </summary>
    public void Refresh()
    {
        if (Order is [var acting, ..])
            UpdateForecast(acting, animate: true);
    }

    /// <summary>Removes the icon of a defeated unit, and moves the others together.</summary>
    public IEnumerator<Wait> RemoveChara(ICharacterStatus chara)
    {
        if (SlotOf(chara) is not { } slot)
            yield break;
        if (Order[0].IsAlive())
            UpdateForecast(Order[0], animate: true);
        else
            Confirm([.. BySpeed], animate: true);
        yield return Wait.Seconds(slot.Seconds);
    }

    public void Clear() => SetActive(false);

    /// <summary>Fills the tutorial's copy of the strip, and makes it as wide as its icons, because it gets a frame.</summary>
    public void ShowLike(NextMoveCharaForecast original)
    {
        context = original.context;
        Confirm(original.Order, animate: false);
        var lastIcon = charaForecastPos[Math.Max(Order.Count - 1, 0)];
        ((Quadnode)Transform).Width = 2 * Edge - lastIcon.X;
    }

    CharaForecast? SlotOf(ICharacterStatus unit) => Array.Find(charaForecastQueue, slot => slot.Match(unit));

    void Confirm(IReadOnlyList<ICharacterStatus> order, bool animate)
    {
        hasSet = true;
        Order = [.. order.Take(charaForecastPos.Length)];
        foreach (var slot in charaForecastQueue.Where(slot => !Order.Any(slot.Match)))
            slot.Clear(animate);
        foreach (var (index, unit) in Order.Index())
        {
            // Of the free icons, those that are still fading out are used last.
            var slot = SlotOf(unit) ?? charaForecastQueue.Where(static free => free.IsFree).MinBy(static free => free.Node.ActiveSelf)!;
            slot.Set(unit, context!);
            slot.MoveTo(index, charaForecastPos[index], animate);
        }
    }
}
