namespace Nerith;

/// <summary>Which server the game talks to, and what edition it is.</summary>
public static class Environment
{
    public enum AppStoreType { None, IOS, Android, Orvex }

    public static AppStoreType CurrentAppStoreType => AppStoreType.Android;

    /// <summary>Ends with a "/".</summary>
    public static string GameServerURLRoot { get; set; } = Deployment.Current.Server;
}
