/*
 * Writes a unit's statuses into the StatusRows below the node, each beside a coloured difference.
 * Set for a card or a character stores baseStatus, and SetGrowStatus later compares a preview with
 * it, so Set has to come first. Deck units leave that baseline alone and compare two totals
 * instead. Both ways end in Show, which picks each row's figure by the row's own Status. Cards
 * also fill the support effect texts and image.
 */
using static System.FormattableString;

namespace Nerith.UI;

/// <summary>
/// Shows statuses in all <see cref="StatusRow"/>s below its node, each with the difference that a change would make.
/// For a card it also shows the two support effects.
/// </summary>
public sealed class StatusInfo : Component
{
    const string NoEffects = "　　　　　　――";

    [Authored] readonly List<Text> supportNameList = [];
    [Authored] readonly ItemIcon? supportImage = null;
    [Authored] readonly Color defaultColor = GameDefine.DEFAULT_COLOR, highlightColor = GameDefine.UP_COLOR;

    UnitStatus? baseStatus;

    /// <summary>A coloured text such as "(+120)"; empty for equal values.</summary>
    public static string GetDifferenceString(float before, float after) =>
        before > after ? Invariant($"(<color=#{Hex(GameDefine.DOWN_COLOR)}>-{before - after:#,0.#}</color>)")
        : before < after ? Invariant($"(<color=#{Hex(GameDefine.UP_COLOR)}>+{after - before:#,0.#}</color>)")
        : "";

    public void Set(CardData? card)
    {
        // Stored before SetStatus, which then compares the status with itself and so shows no
        // difference.
        baseStatus = card?.GetStatusFromLevel(card.Level);
        SetStatus(baseStatus);
        SetSupportEffect(card is null ? null : new SupportEffect(card));
        SetSupportImages(card);
    }

    /// <param name="isAssist">Whether the character is lent, which leaves out what the growth board adds.</param>
    public void Set(CharacterData? character, bool isAssist = false)
    {
        baseStatus = StatusOf(character, character?.Level ?? 0, isAssist);
        SetStatus(baseStatus);
    }

    /// <summary>
    /// Passing the same unit twice makes both totals equal, which leaves the differences empty.
    /// </summary>
    public void Set(DeckCharacterData unit) => Set(unit, unit);

    public void Set(DeckCharacterData current, DeckCharacterData changed) =>
        SetStatus(Total(current), Total(current), Total(changed));

    public void SetGrowStatus(CardData card, int level)
    {
        SetStatus(card.GetStatusFromLevel(level));
        SetGrowSupportEffect(card, level);
    }

    public void SetGrowStatus(CharacterData character, int level, bool isAssist = false) =>
        SetStatus(StatusOf(character, level, isAssist));

    /// <summary>Shows the statuses of the unit that was last set, and by how much these are higher.</summary>
    public void SetStatus(UnitStatus? status)
    {
        // With a baseline of 500, a status of 620 shows 500 and "(+120)", while 480 shows 500 and
        // no difference, as falls are cut to 0. If either side is not initialised, the status is
        // compared with itself. Show asks for differences only when the shown status is
        // initialised, so neither value is null in the lambda.
        var shown = status is { IsInit: true } && baseStatus is { IsInit: true } ? baseStatus : status;
        Show(shown, kind => GetDifferenceString(0, Math.Max(status!.GetParam(kind) - shown!.GetParam(kind), 0)));
    }

    public void SetStatus(UnitStatus? shown, UnitStatus before, UnitStatus after) =>
        Show(shown, kind => GetDifferenceString(before.GetParam(kind), after.GetParam(kind)));

    /// <summary>
    /// Shows the support effects that a card would have at another level, and highlights those that would change.
    /// </summary>
    public void SetGrowSupportEffect(CardData card, int level)
    {
        // Two objects are needed, because UpadeteEffectIndex changes the one it is called on, and
        // the other keeps the indexes to compare with.
        var now = new SupportEffect(card);
        var grown = new SupportEffect(card);
        grown.UpadeteEffectIndex(level);
        SetSupportEffect(grown, card.Level < level && now.Effect_1_Index != grown.Effect_1_Index,
            card.Level < level && now.Effect_2_Index != grown.Effect_2_Index);
    }

    public void SetSupportEffect(SupportEffect? effects, bool isHighlight1 = false, bool isHighlight2 = false)
    {
        foreach (var (index, text) in supportNameList.Take(2).Index())
        {
            var (effect, opensAt, isHighlighted) = index == 0
                ? (effects?.Effect_1, effects?.Effect1ActivateLV, isHighlight1)
                : (effects?.Effect_2, effects?.Effect2ActivateLV, isHighlight2);
            // The switch binds tighter than ??, so it matters only when there is no effect name.
            // No card gives a null level and the long dash, a negative level gives " - ", and any
            // other level is put into the text that names when the effect opens.
            text.Value = effect?.Name ?? opensAt switch
            {
                null => NoEffects,
                < 0 => " - ",
                _ => string.Format(Word.CARD_SUPPORT_DISABLE_TEXT, opensAt)
            };
            text.Color = effect is not null && isHighlighted ? highlightColor : defaultColor;
        }
    }

    public void SetSupportImages(CardData? card)
    {
        supportImage?.Node.ActiveSelf = card is not null;
        if (card is not null)
            supportImage?.SetItem(card);
    }

    void Show(UnitStatus? shown, Func<eStatusType, string> difference)
    {
        // Inactive rows are filled too, so they hold current figures when they are shown later.
        foreach (var row in Node.AllBelow<StatusRow>(inactive: true))
            if (shown is { IsInit: true })
                row.Show(Invariant($"{shown.GetParam(row.Status):#,0.#}"), difference(row.Status));
            else
                row.Show(" - ", "");
    }

    static UnitStatus? StatusOf(CharacterData? character, int level, bool isAssist)
    {
        if (character?.MCharacter is null)
            return null;
        return isAssist ? character.GetBaseParam(level) : character.GetParam(level);
    }

    static UnitStatus Total(DeckCharacterData unit)
    {
        var total = new UnitStatus();
        total.SetDeckStatus(unit);
        return total;
    }

    /// <summary>
    /// Expects shares from 0 to 1 and leaves out alpha. A share of 0.5 gives 127.5, which rounds to
    /// 128 and is written as 80.
    /// </summary>
    static string Hex(Color colour) =>
        string.Concat(new[] { colour.R, colour.G, colour.B }.Select(static share => $"{(int)MathF.Round(share * 255):X2}"));
}

/// <summary>One status of a <see cref="StatusInfo"/>.</summary>
public sealed class StatusRow : Component
{
    [Authored] readonly Text value = null!;
    [Authored] readonly Text? difference = null;

    [Authored] public eStatusType Status { get; }

    public void Show(string amount, string change)
    {
        value.Value = amount;
        difference?.Value = change;
        difference?.Node.ActiveSelf = change.Length > 0;
    }
}
