using Nerith.Effect;

namespace Nerith.UI;

/// <summary>Plays the effect that has its object's name, in its place, for as long as it is on.</summary>
public sealed class EffectRegister : Component
{
    /// <summary>With it, the effect is not played again when the player comes back to this screen.</summary>
    [Authored] readonly UIView? uiView = null;

    EffHandle? effHandle;
    bool isFinishGenerate;

    protected override void OnEnable()
    {
        isFinishGenerate = !(isFinishGenerate && uiView is not null && MainCanvas.Instance.IsCurrentView(uiView));
        if (isFinishGenerate)
            effHandle = UIManager.Instance.PlayEffect(Node.Name, Vector3.Zero, parent: Transform, playView: uiView);
    }

    protected override void OnDisable()
    {
        if (effHandle is not null && UIManager.IsInstance)
            UIManager.Instance.StopEffect(effHandle, isHide: true);
        effHandle = null;
    }
}
