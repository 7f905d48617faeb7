/*
 * Switches a face between types by replacing its main texture and setting the blush of a
 * FigureFace below the node. The callback runs before ChangeFaceType returns, whether or not
 * anything changed.
 */
namespace Nerith.General;

/// <summary>Gives a face another texture, such as one that blushes. Faces of figures can blush without.</summary>
public sealed class FaceSurfaceChanger : MaterialChanger
{
    [Authored] public List<Setting> Settings { get; set; } = [];

    public FaceType FaceType { get; private set; }

    public void ChangeFaceType(FaceType type, Action? onEnd = null)
    {
        // Without a setting or texture for the type, the former texture stays, yet the type is
        // still recorded below.
        if (type != FaceType && Settings.Find(setting => setting.FaceType == type) is { Texture: { } texture })
            ChangeMainTexture(texture);
        Node.Below<FigureFace>(inactive: true)?.Blushes = type == FaceType.BlushCheeks;
        FaceType = type;
        onEnd?.Invoke();
    }

    protected override void OnDestroy() => ChangeFaceType(FaceType.Normal);

    [AuthoredRecord]
    public sealed class Setting
    {
        [Authored] public FaceType FaceType { get; set; }
        [Authored] public Texture? Texture { get; set; }
    }
}

public enum FaceType { Normal, BlushCheeks }
