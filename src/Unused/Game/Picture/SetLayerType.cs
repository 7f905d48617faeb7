namespace Nerith.General;

/// <summary>Keeps its node with the stage, to whichever layer the figure around it is moved.</summary>
public sealed class SetLayerType : Component, IUpdate
{
    public void Update() => Node.Layer = Layers.Default;
}
