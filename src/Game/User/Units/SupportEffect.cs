namespace Nerith.UI;

/// <summary>
/// A card's six passives as the player sees them: at most two effects, each of which appears at some level and grows at
/// later ones.
/// </summary>
public sealed class SupportEffect
{
    const int None = -1;

    /// <param name="isGrow">The slot strengthens what an earlier one has brought.</param>
    public readonly record struct effectInfo(bool isEffect1, bool isGrow, MPassive? data);

    public SupportEffect(CardData card)
    {
        SetArray(card.MCard);
        UpadeteEffectIndex(card.Level);
    }

    public effectInfo[] EffectArray { get; } = new effectInfo[GameDefine.MAX_SUPPORT_EFFECT_NUM];

    /// <summary>The last slot of each effect that the level has reached, or -1.</summary>
    public int Effect_1_Index { get; private set; } = None;
    public int Effect_2_Index { get; private set; } = None;

    /// <summary>The level at which each effect appears, or -1.</summary>
    public int Effect1ActivateLV { get; private set; } = None;
    public int Effect2ActivateLV { get; private set; } = None;

    public MPassive? Effect_1 => Effect_1_Index == None ? null : EffectArray[Effect_1_Index].data;
    public MPassive? Effect_2 => Effect_2_Index == None ? null : EffectArray[Effect_2_Index].data;

    public void SetArray(MCard? row)
    {
        Array.Clear(EffectArray);
        Effect1ActivateLV = None;
        Effect2ActivateLV = None;
        int[] ids = row is null
            ? []
            : [row.PassiveId1, row.PassiveId2, row.PassiveId3, row.PassiveId4, row.PassiveId5, row.PassiveId6];
        MPassive? first = null, second = null;
        for (var slot = 0; slot < ids.Length; slot++)
        {
            if (MasterData.GetMPassive(ids[slot]) is not { } passive)
                continue;
            if (first is null)
                Effect1ActivateLV = GameDefine.SUPPORT_EFFECT_ADD_Lv[slot];
            if (first is null || IsNeariyEffect(first, passive))
            {
                EffectArray[slot] = new effectInfo(isEffect1: true, isGrow: first is not null, passive);
                first = passive;
                continue;
            }
            if (second is null)
                Effect2ActivateLV = GameDefine.SUPPORT_EFFECT_ADD_Lv[slot];
            if (second is null || IsNeariyEffect(second, passive))
            {
                EffectArray[slot] = new effectInfo(isEffect1: false, isGrow: second is not null, passive);
                second = passive;
            }
        }
    }

    public void UpadeteEffectIndex(int level)
    {
        Effect_1_Index = None;
        Effect_2_Index = None;
        for (var slot = 0; slot < EffectArray.Length && GameDefine.SUPPORT_EFFECT_ADD_Lv[slot] <= level; slot++)
            if (EffectArray[slot].isEffect1)
                Effect_1_Index = slot;
            else
                Effect_2_Index = slot;
    }

    /// <summary>Whether two passives differ in nothing but their strength.</summary>
    public static bool IsNeariyEffect(MPassive a, MPassive b) =>
        (a.TriggerType, a.TargetType, a.EffectCategory, a.EffectType, a.EffectValueType)
        == (b.TriggerType, b.TargetType, b.EffectCategory, b.EffectType, b.EffectValueType);
}
