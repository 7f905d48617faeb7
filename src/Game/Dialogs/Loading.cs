namespace Nerith.General;

public enum LoadingType { None = -1, Tips, Movie, Connecting, Loading, Scenario, LuxuryTips, Curtain, Fake }

/// <summary>Covers the screen, or a corner of it, while the game loads or waits.</summary>
public sealed class Loading
{
    public static Loading Instance { get; } = new();

    public void Show(LoadingType type) => NotBuilt.Yet("loading screens");

    public void Hide(LoadingType type) => NotBuilt.Yet("loading screens");
}
