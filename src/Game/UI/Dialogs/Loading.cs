namespace Nerith.General;

public enum LoadingType { None = -1, Tips, Movie, Connecting, Loading, Scenario, LuxuryTips, Curtain, Fake }

/// <summary>The screens that cover the game while it loads.</summary>
public sealed partial class Loading
{
    static readonly PerGame<Loading> instance = new(static () => new Loading());

    public static Loading Instance => instance.Value;

    public static bool IsShown => false;

    public void Show(LoadingType type) => NotBuilt.Yet($"loading screen {type}");

    /// <summary>Shows a screen that nothing hides until the handle is disposed.</summary>
    public IDisposable ForceShow(LoadingType type)
    {
        Show(type);
        return Disposable.Empty;
    }

    public void Hide(LoadingType type = LoadingType.None) { }

    public void SetLoadProgress(int current, int total) { }
}
