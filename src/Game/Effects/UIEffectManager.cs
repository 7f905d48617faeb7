using Nerith.UI;

namespace Nerith.Effect;

/// <summary>
/// Plays effects in the interface. Each is drawn in its parent's place among the elements of the canvas.
/// </summary>
public sealed class UIEffectManager : EffectManagerBase
{
    public const string ScenodeName = "UIEffectManager";

    public static UIEffectManager CreateInstance(Transform? parent, Camera? camera = null) =>
        parent?.Node.Find(ScenodeName)?.Get<UIEffectManager>()
            ?? Find<UIEffectManager>(Scenes.Active, ScenodeName, parent, camera);

    /// <summary>
    /// Position and rotation are those within the parent. The size of the effect does not depend on the scale of the
    /// canvas.
    /// </summary>
    public override EffHandle? Play(string name, Vector3 position, Quaternion rotation, Vector3 scale,
        Transform? parent = null, Action<EffHandle>? onPlay = null, Action? onFail = null, Action? onDestroy = null,
        UIView? view = null)
    {
        return NormalPlayCore(name, parent, Place, onPlay, onDestroy, view);

        void Place(Transform copy)
        {
            var canvasScale = RootCanvas(parent?.Node)?.Transform.LocalScale ?? Vector3.One;
            copy.Node.SetLayer(Layers.Interface);
            copy.LocalPose = new Pose(position, rotation, copy.LocalScale * scale / canvasScale);
        }
    }

    static Canvas? RootCanvas(Scenode? node) =>
        node?.Above<Canvas>() is { } canvas ? RootCanvas(canvas.Node.Parent) ?? canvas : null;
}
