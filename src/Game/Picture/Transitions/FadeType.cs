namespace Nerith.Transition;

/// <summary>Whether a cover appears or disappears.</summary>
public enum FadeType { FADE_IN, FADE_OUT }

public static class FadeTypes
{
    /// <summary>How much of the cover is there after a share of the fade.</summary>
    public static float At(this FadeType type, float share) => type == FadeType.FADE_IN ? share : 1 - share;

    public static string ClipName(this FadeType type) => type == FadeType.FADE_IN ? "IN" : "OUT";
}
