/*
 * Fills each row with the level and the card's effect at the row's own index. Rows,
 * SUPPORT_EFFECT_ADD_Lv and EffectArray are matched by position only, so neither source may be
 * shorter than the rows.
 */
namespace Nerith.UI;

/// <summary>
/// Lists the support effects that a card gets at every tenth level, up to the highest level that it can ever reach.
/// </summary>
public sealed class SupportEffectOpenList : Component
{
    [Authored] readonly List<SupportEffectRow> rows = [];

    public static string GetgetTypeText(SupportEffect.effectInfo entry) =>
        (entry.isEffect1 ? "効果Ａ" : "効果Ｂ") + (entry.isGrow ? "強化" : "発現");

    public void Set(CardData? card)
    {
        // Without a card, the largest int keeps every row visible; the rows then show their levels
        // with placeholders. The comparison of a null level below is false, so they are shaded as
        // well.
        var cap = card is null ? int.MaxValue : GameDefine.GetCardMaxLevel(card.Rare, GameDefine.MAX_LIMIT_BREAK);
        foreach (var (index, row) in rows.Index())
        {
            var level = GameDefine.SUPPORT_EFFECT_ADD_Lv[index];
            row.Node.ActiveSelf = level <= cap;
            row.Show(level, card?.SupportEffect.EffectArray[index] ?? default, isReached: card?.Level >= level);
        }
    }
}

public sealed class SupportEffectRow : Component
{
    const string Nothing = " - ";

    [Authored] readonly Text levelText = null!, getTypeText = null!, effectName = null!;
    [Authored] readonly Text? effectText = null;
    [Authored] readonly Scenode shade = null!;

    public void Show(int level, SupportEffect.effectInfo entry, bool isReached)
    {
        levelText.Value = $"{level}";
        getTypeText.Value = entry.data is null ? Nothing : SupportEffectOpenList.GetgetTypeText(entry);
        effectName.Value = entry.data?.Name ?? Nothing;
        effectText?.Value = entry.data?.Description ?? "";
        shade.ActiveSelf = !isReached;
    }
}
