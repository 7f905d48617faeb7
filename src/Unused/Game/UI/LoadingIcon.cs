using Nerith.Effect;
using Nerith.UI;

namespace Nerith.General;

/// <summary>Plays an effect in the middle of its element as long as that is active, after a delay.</summary>
public sealed class LoadingIcon : Component
{
    [Authored] readonly float duration = 0;
    [Authored] readonly Vector2 effectScale = new(1.6f);

    EffHandle? handle;

    [Authored] public string EffectName { get; set; } = "UI_00_CMN03_Loading";

    protected override void OnEnable() => Run(Play());

    IEnumerator<Wait> Play()
    {
        yield return Wait.Seconds(duration);
        // The effect ends with the scene, but the loading screen does not, so it is started again. One that could not
        // be loaded is not.
        do
        {
            // As the element's child the effect follows it, and hides and ends with it.
            if (handle is null or { status: EffHandle.Status.Stopped })
                handle = UIManager.Instance.PlayEffect(EffectName, new Vector3(((Quadnode)Transform).Rect.Center, 0),
                    effectScale.X, effectScale.Y, parent: Transform);
            yield return Wait.Until(() => handle!.status == EffHandle.Status.Stopped);
        }
        while (handle!.effectObject is not null);
    }
}
