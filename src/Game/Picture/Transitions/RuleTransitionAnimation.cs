namespace Nerith.Transition;

/// <summary>Sets the values of the wipes' shader. Without a material, nothing happens.</summary>
public static class RuleTransitionAnimation
{
    public const string ShaderName = "Qel/PostEffects/RuleTransition";

    internal const string Range = "_Range", InverseFlag = "_InverseFlag", MainColor = "_MainColor", Rule = "_Rule",
        RuleTex = "_RuleTex";

    public static void ChangeRuleVariants(GraphicMaterial? material, RuleTextureVariantKeyWord key) =>
        material?.Set(Rule, (int)key);

    /// <summary>Sets how much of the picture is covered: from 0 for nothing to 1 for everything.</summary>
    public static void ChangeRange(GraphicMaterial? material, float range) => material?.Set(Range, range);

    public static void ChangeColor(GraphicMaterial? material, Color color) => material?.Set(MainColor, color);

    public static void ChangeRuleTexture(GraphicMaterial? material, Texture? texture) => material?.Set(RuleTex, texture);

    /// <summary>Reverses the order, so that a cover leaves in the direction in which it came.</summary>
    public static void SetInverseFlag(GraphicMaterial? material, bool isInverse) =>
        material?.Set(InverseFlag, isInverse ? 1 : 0);
}

/// <summary>The order in which a wipe covers the picture.</summary>
public enum RuleTextureVariantKeyWord
{
    /// <summary>A slanted edge from the left.</summary>
    __RULEKEY_ONE__,
    /// <summary>A soft curtain from above.</summary>
    __RULEKEY_TWO__,
    /// <summary>A circle that closes.</summary>
    __RULEKEY_THREE__,
    /// <summary>Hexagons that grow.</summary>
    __RULEKEY_FOUR__,
    /// <summary>Slanted blinds.</summary>
    __RULEKEY_FIVE__,
    /// <summary>Six blades that turn.</summary>
    __RULEKEY_SIX__,
    /// <summary>Shards, from the rim inwards.</summary>
    __RULEKEY_SEVEN__,
    /// <summary>Clouds.</summary>
    __RULEKEY_EIGHT__,
    /// <summary>Lids that close.</summary>
    __RULEKEY_NINE__,
    /// <summary>The dark places of a picture first.</summary>
    __RULEKEY_TEX__,
    /// <summary>Everywhere at once.</summary>
    __RULEKEY_NORMAL_FADE__
}
