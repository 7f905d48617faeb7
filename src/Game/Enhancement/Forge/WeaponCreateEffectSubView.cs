namespace Nerith.UI;

/// <summary>A panel that tells a weapon's effect, and that a tap ends once it has been seen for a moment.</summary>
public sealed class WeaponCreateEffectSubView : SubView, IUpdate
{
    public const string Template = "Prefabs/SubView/Menu/WeaponEffect";

    public sealed record Context(string effect) : IContext;

    const float WAIT_TIME = 0.5f;

    [Authored] readonly Button screenButton = null!;

    float playTime;

    [Authored] public Text EffectText { get; } = null!;

    /// <summary>Runs at the tap, and when the panel closes.</summary>
    public Action? OnAnimationEndAction { get; set; }

    public override void OnAwake(IContext data)
    {
        EffectText.Value = ((Context)data).effect;
        screenButton.Clicked.Where(_ => playTime >= WAIT_TIME).Subscribe(_ => OnAnimationEndAction?.Invoke()).AddTo(this);
        BeforeClose += () => OnAnimationEndAction?.Invoke();
    }

    public void Update() => playTime += Time.Delta;
}
