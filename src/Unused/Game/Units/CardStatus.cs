/*
 * Writes a card's statuses into whichever text fields the template supplies. Set with one card
 * passes it as both before and after, so the differences are zero and plain values appear; with
 * two cards, Show appends the gain.
 */
using static System.FormattableString;

namespace Nerith.UI;

/// <summary>
/// A card's eight statuses, optionally with what each has gained. A template may leave out any of them.
/// </summary>
public sealed class CardStatus : Component
{
    const float Tolerance = 1e-4f;

    [Authored] readonly Text? hp = null, agi = null, atk = null, def = null, interigence = null, mgr = null;
    [Authored] readonly Text? critical = null, criticalDame = null;

    public void Set(CardData card) => Set(card, card);

    public void Set(CardData before, CardData after)
    {
        Show(hp, before.Hp, after.Hp);
        Show(agi, before.Agi, after.Agi);
        Show(atk, before.Atk, after.Atk);
        Show(def, before.Def, after.Def);
        Show(interigence, before.Int, after.Int);
        Show(mgr, before.Mgr, after.Mgr);
        Show(critical, before.CRI, after.CRI);
        Show(criticalDame, before.CD, after.CD);
    }

    /// <summary>
    /// Values of 100 and 112.5 give "112.5 (+12.5)"; a difference below Tolerance gives the value
    /// alone. Invariant keeps the decimal point the same in any culture.
    /// </summary>
    static void Show(Text? text, float before, float after) =>
        text?.Value = MathF.Abs(after - before) < Tolerance
            ? Invariant($"{after:0.##}")
            : Invariant($"{after:0.##} (+{after - before:0.##})");
}
