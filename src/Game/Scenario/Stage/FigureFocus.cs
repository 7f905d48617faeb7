namespace Nerith.ADV;

/// <summary>
/// A lens for shots that a script has written out: it softens what lies behind the figures of the picture, wherever they and the camera
/// go. A picture without a face, such as one of something in a hand, is sharp.
/// </summary>
sealed class FigureFocus
{
    const float Aperture = 5.6f, LensLength = 50;

    /// <summary>Who stands this much further away than the nearest figure belongs to the place behind it.</summary>
    const float Depth = 1.2f;

    readonly List<float> seen = [];
    bool? wasSharp;

    public bool IsOn
    {
        get;
        set
        {
            field = value;
            wasSharp = null;
        }
    }

    public void Update(Camera? camera, PostProcessManage volumes, CharacterModel cast)
    {
        if (!IsOn || camera is null || !StageResolutionCamera.AffordsDepthOfField(GameQualitySettings.Instance.GetQualityLevel()))
            return;
        seen.Clear();
        foreach (var (_, info) in cast.ModelInfo)
            if (info.Model.Alive()?.ActiveInHierarchy == true && info.Face.Alive() is { } face
                && camera.WorldToViewport(face.Position) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0.3f } at)
                seen.Add(at.Z);
        seen.Sort();
        var isSharp = seen.Count == 0;
        if (isSharp != wasSharp)
            volumes.SetActive(PostProcessVolumeType.Stage, PostProcessClass.DepthOfField, !isSharp);
        wasSharp = isSharp;
        if (isSharp)
            return;
        var group = 1;
        while (group < seen.Count && seen[group] <= seen[0] + Depth)
            group++;
        volumes.ChangeDepthOfFieldImmediately(PostProcessVolumeType.Stage, seen[group - 1], Aperture, LensLength);
    }
}
