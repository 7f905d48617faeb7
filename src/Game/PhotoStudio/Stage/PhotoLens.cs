namespace Nerith.Photo;

/// <summary>
/// Focuses on the selected heroine, else on the one who stands nearest to the camera, and lets the distance blur, where
/// the player's quality affords that and on every photograph.
/// </summary>
public sealed class PhotoLens : PhotoBase, ILateUpdate
{
    const float GlideSeconds = 0.15f;

    /// <summary>Metres from the lens, within which nothing is sharp.</summary>
    const float Closest = 0.3f;

    /// <summary>Millimetres; with the angle of view it tells the focal length.</summary>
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

    /// <summary>
    /// The distance to the selected heroine's face, otherwise to the nearest face; null if none is before the lens.
    /// </summary>
    float? Wanted(Camera camera)
    {
        float? nearest = null;
        foreach (var (order, model) in Cache.CharaModelDatas.Index())
        {
            if (model.Face is not { } face || Data.IsSelectingChara && order != Cache.SelectCharaButtonOrder)
                continue;
            var distance = Vector3.Dot(face.Position - camera.Transform.Position, camera.Transform.Forward);
            if (distance > Closest && (nearest is null || distance < nearest))
                nearest = distance;
        }
        return nearest;
    }
}
