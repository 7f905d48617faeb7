namespace Nerith.Home;

/// <summary>The 3D home.</summary>
public sealed partial class HomeManager : Component
{
    public static HomeManager Instance =>
        Scenes.FindFirst<HomeManager>(inactive: true) ?? NotBuilt.Yet("the 3D home", new Scenode("HomeManager").Add<HomeManager>());

    public static bool IsInstance => Scenes.FindFirst<HomeManager>(inactive: true) is not null;

    /// <summary>The player has come from the title and has not been welcomed yet.</summary>
    public static bool FromTitle { get; set; }

    public void Dispose() => NotBuilt.Yet("giving up the home's heroines");

    public void OnExit(bool isClear) => NotBuilt.Yet("leaving the 3D home");
}
