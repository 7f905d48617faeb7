using Nerith.UI;

namespace Nerith.Effect;

/// <summary>Plays effects in the 3D world of one scene.</summary>
public sealed class EffectManager : EffectManagerBase
{
    public const string ScenodeName = "EffectManager";

    /// <summary>The active scene's manager; without a camera, the main one sees its effects.</summary>
    public static EffectManager CreateInstance(Camera? camera = null) => CreateInstance(Scenes.Active, camera);

    public static EffectManager CreateInstance(Scene scene, Camera? camera) =>
        Find<EffectManager>(scene, ScenodeName, null, camera ?? Camera.Main);

    /// <summary>Position and rotation are those in the world.</summary>
    public override EffHandle? Play(string name, Vector3 position, Quaternion rotation, Vector3 scale,
        Transform? parent = null, Action<EffHandle>? onPlay = null, Action? onFail = null, Action? onDestroy = null,
        UIView? view = null) =>
        NormalPlayCore(
            name, parent,
            copy => (copy.Position, copy.Rotation, copy.LocalScale) = (position, rotation, copy.LocalScale * scale),
            onPlay, onDestroy, view);

    /// <summary>Position and rotation are those within the parent.</summary>
    public EffHandle? PlayLocalCoordinate(string name, Vector3 position, Quaternion rotation, Vector3 scale,
        Transform? parent = null, Action<EffHandle>? onPlay = null, Action? onFail = null, Action? onDestroy = null,
        UIView? view = null) =>
        NormalPlayCore(
            name, parent, copy => copy.LocalPose = new Pose(position, rotation, copy.LocalScale * scale),
            onPlay, onDestroy, view);
}
