namespace Nerith;

/// <summary>Stands in for what a feature will do. The feature that builds it removes the call.</summary>
static class NotBuilt
{
    static readonly PerGame<bool> letsPass = new(static () => false);

    /// <summary>Opens the ways to missing screens and scenes, for tests that bring stand-ins for them.</summary>
    public static void LetPass() => letsPass.Value = true;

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

    /// <summary>The same on a road that everybody takes, for what matters only once a screen exists. Until then it says nothing.</summary>
    public static void YetAlong(string screen, string what)
    {
        if (HasScreen(screen))
            Yet(what);
    }

    /// <summary>Whether the way to a screen ends here, because it or its scene is still missing. The player is told.</summary>
    public static bool Refuses(string name, string screen, LevelManager.SceneType? scene = null)
    {
        var isMissing = Lacks(screen, scene);
        if (isMissing)
            YetAskedFor(name);
        return isMissing;
    }

    /// <summary>The same without a word to the player.</summary>
    public static bool Lacks(string screen, LevelManager.SceneType? scene = null) =>
        !letsPass.Value && !(HasScreen(screen) && (scene is null || Has($"Scenes/{scene}")));

    public static bool HasScreen(string screen) => Has(UI.AssetPath.VIEW_NEW + screen);

    static bool Has(string template) => ContentFolder.FileAt($"{template}.xml") is not null;
}
