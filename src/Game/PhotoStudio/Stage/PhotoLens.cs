using Nerith.Figures;

namespace Nerith.Photo;

/// <summary>
/// Focuses on the selected heroine, else on the one who stands nearest to the camera, and lets the distance blur, where the player's
/// quality affords that and on every photograph.
/// </summary>
public sealed class PhotoLens : PhotoBase, ILateUpdate
{
    const float GlideSeconds = 0.15f;

    /// <summary>So much of the focal length belongs to a lens of 26 degrees, in millimetres times their tangent.</summary>
    const float FilmHalfHeight = 12;

    [Authored] readonly Volume lens = null!;

    float focus = 5;

    public void LateUpdate()
    {
        if (Cache.CurrentCamera is not { } camera || lens.Profile?.Get<DepthOfField>() is not { } blur)
            return;
        blur.IsOn = StageResolutionCamera.AffordsDepthOfField((QualityLevels)RenderQuality.Level);
        focus = float.Lerp(Wanted(camera) ?? focus, focus, MathF.Exp(-Time.UnscaledDelta / GlideSeconds));
        blur.FocusDistance.Value = focus;
        blur.FocalLength.Value = FilmHalfHeight / MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2));
    }

    float? Wanted(Camera camera)
    {
        var heroines = Data.IsSelectingChara ? Cache.CharaModelDatas.Skip(Cache.SelectCharaButtonOrder).Take(1) : Cache.CharaModelDatas;
        return heroines.Select(model => model.CharaModelObject?.Get<LiveFigure>()?.Animator.Node.FindBelow("Face")).OfType<Scenode>()
            .Select(face => (float?)Vector3.Dot(face.Transform.Position - camera.Transform.Position, camera.Transform.Forward))
            .Where(static distance => distance > 0.3f).Min();
    }
}
