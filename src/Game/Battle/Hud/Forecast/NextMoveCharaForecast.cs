using Nerith.Battle.UI;

namespace Nerith.Battle;

/// <summary>
/// The order of turns, from the unit that acts now, with as many icons as there are units. A unit that has
/// become so fast that it acts twice before another does has two of them. Icons keep their unit, and move to its new
/// position. <see cref="Order"/> changes at once, so a new order may come before the movements have ended.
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

    public void SetActive(bool isShown) => reveal.Show(isShown);

    /// <summary>Sets the battle, and shows its order if none is shown yet.</summary>
    public void Set(BattleContext context)
    {
        this.context = context;
        if (!context.Status.Characters.Any(static unit => unit.IsAlive()))
            Clear();
        else if (!hasSet)
            UpdateForecast(animate: false);
    }

    /// <summary>Shows the order for a new wave.</summary>
    public void Skip(BattleContext context)
    {
        hasSet = false;
        Set(context);
    }

    /// <summary>
    /// Shows what has changed: another unit acts, or the same still does, and a skill or an assist has broken guards and changed speeds.
    /// </summary>
    public void UpdateForecast(bool animate)
    {
        if (context is not null)
            Confirm([.. context.Ahead().Take(context.Status.Characters.Count(static unit => unit.IsAlive()))], animate);
    }

    /// <summary>Removes the icon of a defeated unit, and moves the others together.</summary>
    public IEnumerator<Wait> RemoveChara(ICharacterStatus chara)
    {
        if (SlotOf(chara) is not { } slot)
            yield break;
        UpdateForecast(animate: true);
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
        var kept = new CharaForecast?[Order.Count];
        foreach (var (index, unit) in Order.Index())
            kept[index] = Array.Find(charaForecastQueue, slot => slot.Match(unit) && !kept.Contains(slot));
        foreach (var slot in charaForecastQueue.Where(slot => !kept.Contains(slot)))
            slot.Clear(animate);
        foreach (var (index, unit) in Order.Index())
        {
            // Of the free icons, those that are still fading out are used last.
            var slot = kept[index] ?? charaForecastQueue.Where(static free => free.IsFree).MinBy(static free => free.Node.ActiveSelf)!;
            slot.Set(unit, context!);
            slot.MoveTo(index, charaForecastPos[index], animate);
        }
    }
}
