using Nerith.Effect;

namespace Nerith.UI;

// Particle effects over the interface.
public sealed partial class UIManager
{
    [Authored] readonly Quadnode effects = null!;

    UIEffectManager? effectManager;

    /// <summary>Plays effects over the interface. It belongs to the scene, so that the effects end with it.</summary>
    UIEffectManager UIEffectManager
    {
        get
        {
            if (effectManager is null)
            {
                effectManager = UIEffectManager.CreateInstance(null, UICamera);
                effectManager.WhenDestroyed(() => effectManager = null);
            }
            return effectManager;
        }
    }

    /// <param name="pos">
    /// The position within the parent. Without a parent it counts from the middle of the screen.
    /// </param>
    /// <param name="playView">The effect shows only while this screen is the front one.</param>
    public EffHandle? PlayEffect(string name, Vector3 pos, float scaleX = 1, float scaleY = 1,
        Action<EffHandle>? play = null, Action? fail = null, Action? destroy = null, Transform? parent = null, UIView? playView = null) =>
        UIEffectManager.Play(name, pos, Quaternion.Identity, new Vector3(scaleX, scaleY, 1), parent ?? effects,
            play, fail, destroy, playView);

    public void StopEffect(EffHandle? handle, bool isHide) => UIEffectManager.Stop(handle, isHide);

    public void StopAllEffect() => effectManager.Alive()?.StopAll();

    public float GetCurrentFrame(EffHandle handle) => UIEffectManager.GetCurrentFrame(handle);

    /// <summary>The position for an effect that is to show at a pixel of the window.</summary>
    public Vector3 EffectPositionAt(Vector2 screen) => new(effects.FromScreen(screen) ?? default, 0);

    public Vector3 GetEffectRootPosition() => effects.LocalPosition;

    /// <summary>
    /// Converts a position in front of another camera to the same position in front of the interface's camera.
    /// </summary>
    public Vector3 RelativePosition(Vector3 pos, Camera? camera) =>
        camera.IsGone() ? Vector3.Zero : pos + UICamera.Transform.Position - camera.Transform.Position;
}
