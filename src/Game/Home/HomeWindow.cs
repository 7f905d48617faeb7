using Nerith.Home;

namespace Nerith.UI;

/// <summary>The window that holds the 3D home.</summary>
public sealed class HomeWindow : Window
{
    HomeManager homeManager = null!;

    public override HeaderMode BaseHeaderMode => HeaderMode.Myhome;

    protected override void OnCreate()
    {
        homeManager = HomeManager.Instance;
        homeManager.Node.SetParent(Node);
        homeManager.OnAwake();
    }

    protected override void ShowWorld() => homeManager.Node.ActiveSelf = true;

    protected override void HideWorld(bool isClear)
    {
        homeManager.OnExit(isClear);
        homeManager.Node.ActiveSelf = false;
    }
}
