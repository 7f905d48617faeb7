using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>
/// For a scene that shows pieces outside a draw: passes each tap on to the pieces that were in the scene at its start.
/// </summary>
public sealed class ProductionSceneManager : Component
{
    [Authored] readonly ButtonEx fullScreen = null!;

    protected override void OnStart()
    {
        var pieces = Node.AllBelow<GachaProductionObject>().ToList();
        fullScreen.Clicked.Subscribe(_ =>
        {
            pieces.ForEach(static piece => piece.TouchScreen());
            Log.Info("On Full Screen !!");
        }).AddTo(this);
    }
}
