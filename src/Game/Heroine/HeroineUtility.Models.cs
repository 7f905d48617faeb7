namespace Nerith.General;

// What scenes do to the model of a heroine whom they show.
public static partial class HeroineUtility
{
    const string WeaponPart = "WEP_PC_";

    public static Scenode? FindModelParts(Scenode? model, Scenode? fallback = null) =>
        model?.Children.FirstOrDefault(static child => child.Name.Contains(WeaponPart, StringComparison.Ordinal)) ?? fallback;

    public static void ShowModelParts(Scenode? model) => FindModelParts(model)?.ActiveSelf = true;

    public static void HideModelParts(Scenode? model) => FindModelParts(model)?.ActiveSelf = false;

    public static Animator? FindModelPartsAnimator(Scenode? model) => FindModelParts(model)?.Get<Animator>();

    /// <summary>
    /// Whether a heroine turns neck and head to what she looks at. Otherwise only her clips move them. Nothing calls it.
    /// </summary>
    public static void SetLookAtCamera(Scenode? model, bool isActive)
    {
        if (model?.Below<Scenario.ScenarioPcProperties>(inactive: true) is { } points)
            points.SK_Neck.Enabled = points.SK_Head.Enabled = isActive;
    }

    /// <summary>Adds to a model the areas in which it can be touched. Null without a model.</summary>
    public static ModelTouch? AddTouchCollision(Scenode? model)
    {
        if (model is null)
            return null;
        var touch = ResourceLoader.Load<Scenode>("Prefabs/TouchBox")?.Instantiate(model).Get<ModelTouch>();
        touch?.Set(model.FindBelow("SK_Head"), model.FindBelow("SK_Spine01"));
        return touch;
    }
}
