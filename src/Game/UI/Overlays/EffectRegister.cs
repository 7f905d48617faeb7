using Nerith.Effect;

namespace Nerith.UI;

/// <summary>Plays the effect with the same name as its object, as long as the object is active.</summary>
public sealed class EffectRegister : Component
{
    /// <summary>If it is set, the effect is not played again when the player returns to this screen.</summary>
    [Authored] readonly UIView? uiView = null;

    EffHandle? effHandle;
    bool isFinishGenerate;

    protected override void OnEnable()
    {
        var comesBack = isFinishGenerate && uiView is not null && MainCanvas.Instance.IsCurrentView(uiView);
        isFinishGenerate = !comesBack;
        if (!comesBack)
            effHandle = UIManager.Instance.PlayEffect(Node.Name, Vector3.Zero, parent: Transform, playView: uiView);
    }

    protected override void OnDisable()
    {
        if (effHandle is not null && UIManager.IsInstance)
            UIManager.Instance.StopEffect(effHandle, isHide: true);
        effHandle = null;
    }
}
