namespace Nerith.Home;

// Movements of the shared camera. One that is interrupted jumps to its end.
public sealed partial class MapLocator
{
    /// <summary>The seconds of a change between the overview and a heroine; the cut is in its middle.</summary>
    public const float DollyTransitionSec = 0.3f;

    const float StationSeconds = 1, HalfTransition = DollyTransitionSec / 2;

    [Authored] readonly CutEffect cutEffect = new();

    /// <summary>The shared camera's own lens, while it has borrowed a place's.</summary>
    Lens? baseCameraLens;

    Transform RigRoot => rotationObject.Parent!;

    /// <summary>Swings to the next station of the overview, or to the one before.</summary>
    public IEnumerator<Wait> MoveBaseCamera(bool isNext)
    {
        var count = lookAtObjects.Count;
        if (count == 0)
            yield break;
        var target = (BaseCameraPos + (isNext ? 1 : count - 1)) % count;
        // From where a drag has turned it, so that the picture does not jump.
        var (root, look, follow) = (RigRoot.LocalPose, rotationObject.LocalPose, followObject.LocalPose);
        try
        {
            for (var seconds = 0f; seconds < StationSeconds; seconds += Time.Delta)
            {
                var share = Ease.CubicOut.At(MathF.Min(seconds / StationSeconds, 1));
                RigRoot.LocalPose = Mix(root, lookAtObjects[target].Parent!.LocalPose, share);
                rotationObject.LocalPose = Mix(look, lookAtObjects[target].LocalPose, share);
                followObject.LocalPose = Mix(follow, followObjects[target].LocalPose, share);
                yield return Wait.Frame;
            }
        }
        finally
        {
            if (IsAlive)
                StandAt(target);
        }
    }

    public IEnumerator<Wait> ChangeToFocusCamera(CharacterData characterData) =>
        Cut(() => StandBefore(characterData), isFocused: true);

    public IEnumerator<Wait> ChangeToBaseCamera() => Cut(ReturnToStation, isFocused: false);

    /// <summary>The same change as <see cref="ChangeToFocusCamera"/>, with a camera that rises through the cut.</summary>
    public IEnumerator<Wait> MoveFocusCamera(CharacterData characterData) =>
        Rise(() => StandBefore(characterData), isFocused: true);

    /// <summary>The way back of <see cref="MoveFocusCamera"/>.</summary>
    public IEnumerator<Wait> MoveBaseCamera() => Rise(ReturnToStation, isFocused: false);

    static Pose Mix(Pose from, Pose to, float share) =>
        new(Slerp(from.Position, to.Position, share), Quaternion.Slerp(from.Rotation, to.Rotation, share), to.Scale);

    /// <summary>The direction turns and the length grows evenly, which makes an arc around the origin.</summary>
    static Vector3 Slerp(Vector3 from, Vector3 to, float share)
    {
        if (from == Vector3.Zero || to == Vector3.Zero)
            return Vector3.Lerp(from, to, share);
        var turn = Quaternion.Slerp(Quaternion.Identity, Angles.Between(from, to), share);
        return Vector3.Transform(Vector3.Normalize(from), turn) * float.Lerp(from.Length(), to.Length(), share);
    }

    IEnumerator<Wait> Cut(Action place, bool isFocused)
    {
        cutEffect.ActivateTransitionEffect(true);
        try
        {
            yield return Wait.Seconds(HalfTransition);
            place();
            yield return Wait.Seconds(HalfTransition);
        }
        finally
        {
            cutEffect.ActivateTransitionEffect(false);
            EndChange(place, isFocused);
        }
    }

    IEnumerator<Wait> Rise(Action place, bool isFocused)
    {
        CutEffect.ActivateBlur(true);
        cutEffect.ActivateTransitionEffect(isFocused);
        try
        {
            yield return Wait.For(CameraDolly(RigRoot.Position, 0, HalfTransition));
            place();
            yield return Wait.For(CameraDolly(RigRoot.Position - Vector3.UnitY, HalfTransition, DollyTransitionSec));
        }
        finally
        {
            CutEffect.ActivateBlur(false);
            cutEffect.ActivateTransitionEffect(false);
            EndChange(place, isFocused);
        }
    }

    /// <summary>
    /// Raises the camera's rig from a point to a metre above it, and plays only the part of that movement between two
    /// times.
    /// </summary>
    IEnumerator<Wait> CameraDolly(Vector3 basePosition, float startTime, float endTime)
    {
        for (var seconds = startTime; seconds < endTime; seconds += Time.Delta)
        {
            var share = Ease.CubicOut.At(MathF.Min(seconds / DollyTransitionSec, 1));
            RigRoot.Position = Slerp(basePosition, basePosition + Vector3.UnitY, share);
            yield return Wait.Frame;
        }
    }

    void EndChange(Action place, bool isFocused)
    {
        IsCameraFocused = isFocused;
        if (IsAlive)
            place();
    }

    void StandAt(int station)
    {
        BaseCameraPos = station;
        RigRoot.LocalPose = lookAtObjects[station].Parent!.LocalPose;
        rotationObject.LocalPose = lookAtObjects[station].LocalPose;
        followObject.LocalPose = followObjects[station].LocalPose;
    }

    void StandBefore(CharacterData entry)
    {
        if (entry.BaseCamera is null || FirstChild(FirstChild(entry.Center)) is not { } follow)
            return;
        baseCameraLens ??= baseCamera.Lens;
        baseCamera.Lens = entry.BaseCamera.Lens;
        RigRoot.WorldPose = entry.Center!.WorldPose;
        rotationObject.LocalPose = follow.Parent!.LocalPose;
        followObject.LocalPose = follow.LocalPose;
    }

    void ReturnToStation()
    {
        baseCamera.Lens = baseCameraLens ?? baseCamera.Lens;
        baseCameraLens = null;
        if (lookAtObjects.Count > 0)
            StandAt(BaseCameraPos);
    }
}
