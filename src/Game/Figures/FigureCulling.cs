using Nerith.Home;

namespace Nerith.Figures;

/// <summary>
/// Beside a <see cref="CharacterController"/>, switches its heroine off while the main camera sees neither her nor her
/// shadow. She then costs nothing: no clips, no springs, no posing, no place in the shadow map, and no pixels unless she
/// was seen before.
/// </summary>
public sealed class FigureCulling : Component, ILateUpdate
{
    /// <summary>
    /// Metres beyond the picture's edge at which a heroine is switched on, so that hair and clothes settle before she is seen.
    /// </summary>
    const float Reach = 0.85f;

    CharacterController controller = null!;

    public void LateUpdate()
    {
        if (Camera.Main is not { } camera || controller.Figure?.Node is not { } figure)
            return;
        var isSeen = IsSeen(camera);
        if (isSeen == figure.ActiveSelf)
            return;
        figure.ActiveSelf = isSeen;
        if (isSeen)
            Warmup.Wake(figure);
        else
            Warmup.Rest(figure);
    }

    protected override void OnCreate() => controller = Node.Get<CharacterController>()!;

    bool IsSeen(Camera camera)
    {
        var seen = camera.Transform.ToLocal(Transform.Position + Vector3.UnitY);
        var halfWidth = seen.Z * MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2)) * camera.Aspect;
        return seen.Z > -Reach && MathF.Abs(seen.X) < halfWidth + Reach;
    }
}
