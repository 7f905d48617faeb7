namespace Nerith.Transition;

/// <summary>Whether something comes over the picture or leaves it.</summary>
public enum FadeType { FADE_IN, FADE_OUT }

public static class FadeTypes
{
    /// <summary>How much of it is there when a share of the fade is done.</summary>
    public static float At(this FadeType type, float share) => type == FadeType.FADE_IN ? share : 1 - share;

    public static string ClipName(this FadeType type) => type == FadeType.FADE_IN ? "IN" : "OUT";
}
