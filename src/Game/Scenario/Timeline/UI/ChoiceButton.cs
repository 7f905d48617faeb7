namespace Nerith.Scenario;

/// <summary>One answer of a timeline scene. Its caption comes from a track.</summary>
public sealed class ChoiceButton : Component
{
    public Button Button => Node.Below<Button>(inactive: true)!;

    public Text Caption => Node.Below<Text>(inactive: true)!;

    public void Show(bool isShown)
    {
        Transform.LocalScale = Vector3.One;
        Node.ActiveSelf = isShown;
    }
}
