namespace Nerith.Home;

/// <summary>The 3D home.</summary>
public sealed partial class HomeManager : Component
{
    public static HomeManager Instance =>
        Scenes.FindFirst<HomeManager>(inactive: true) ?? NotBuilt.Yet("the 3D home", new Scenode("HomeManager").Add<HomeManager>());

    public void OnExit(bool isClear) => NotBuilt.Yet("leaving the 3D home");
}
