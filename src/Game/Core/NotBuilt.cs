namespace Nerith;

/// <summary>Stands in for what a feature will do. The feature that builds it removes the call.</summary>
static class NotBuilt
{
    public static void Yet(string what) => Log.Warn($"Not built yet: {what}");

    /// <summary>The same where the caller needs an answer.</summary>
    public static T Yet<T>(string what, T instead)
    {
        Yet(what);
        return instead;
    }

    /// <summary>The same for what the player has asked for, who is told so under the name that the game gives it.</summary>
    public static void YetAskedFor(string name)
    {
        Yet(name);
        UI.UIManager.CreateToast($"「{name}」はただいま準備中です");
    }

    /// <summary>Whether the way to a screen ends here, because its template is still missing. The player is told.</summary>
    public static bool Refuses(string name, string screen)
    {
        var isMissing = !HasScreen(screen);
        if (isMissing)
            YetAskedFor(name);
        return isMissing;
    }

    public static bool HasScreen(string screen) => Assets.Load<Scenode>(UI.AssetPath.VIEW_NEW + screen) is not null;
}
