using Nerith.Effect;

namespace Nerith.UI;

/// <summary>Plays a small effect at each press. A new press ends the last effect.</summary>
public sealed class TapEffect : Component, IUpdate
{
    public const string Effect = "UI_00_CMN00_Touch";

    const float LoadPatienceSeconds = 5;

    static readonly PerGame<TapEffect?> current = new(static () => null);

    string effectName = Effect;
    Vector2 effectScale = Vector2.One, latestPosition;
    bool active = true;
    EffHandle? latestEffHandle, delayedEffHandle;

    /// <summary>The component that was started last; null if it does not exist any more.</summary>
    public static TapEffect? GetTapEffect => current.Value.Alive();

    public void Active(bool isActive) => active = isActive;

    public void ChangeEffect(string changeEffect, Vector2 scale)
    {
        effectName = changeEffect;
        effectScale = scale;
    }

    public void ChangeEffect(string changeEffect, float x, float y) => ChangeEffect(changeEffect, new Vector2(x, y));

    /// <summary>Plays the effect where the last press was.</summary>
    public void PlayEffect()
    {
        StopTapEffect();
        latestEffHandle = Play(effectName, effectScale);
    }

    public void StopTapEffect() => Stop(latestEffHandle);

    /// <summary>
    /// Replaces the effect of the last press with another one as soon as the first is playing. Nothing calls it.
    /// </summary>
    public void PlayAnotherEffect(string name, Vector2 scale)
    {
        if (latestEffHandle is { } handle)
            Run(Replace(handle, name, scale));
    }

    protected override void OnStart() => current.Value = this;

    void IUpdate.Update()
    {
        if (!Input.Primary.WentDown)
            return;
        latestPosition = Input.Primary.PressPosition;
        if (active)
            PlayEffect();
    }

    IEnumerator<Wait> Replace(EffHandle handle, string name, Vector2 scale)
    {
        for (var left = LoadPatienceSeconds; handle.status == EffHandle.Status.Loading && left >= 0; left -= Time.Delta)
            yield return Wait.Frame;
        if (handle.status != EffHandle.Status.Playing)
            yield break;
        StopTapEffect();
        Stop(delayedEffHandle);
        delayedEffHandle = Play(name, scale);
    }

    EffHandle? Play(string name, Vector2 scale) =>
        UIManager.Instance.PlayEffect(name, UIManager.Instance.EffectPositionAt(latestPosition), scale.X, scale.Y);

    static void Stop(EffHandle? handle)
    {
        if (handle is not null)
            UIManager.Instance.StopEffect(handle, isHide: false);
    }
}
