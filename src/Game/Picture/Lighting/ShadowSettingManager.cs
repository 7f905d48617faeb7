/*
 * Switches the nodes of a list of shadow meshes on or off by one level. On creation the component
 * registers with ShadowSettingDevopt and applies the level held there; destruction removes it
 * again.
 */
namespace Nerith.General;

/// <summary>Shows a stage's hand-made shadow meshes according to a level of detail.</summary>
public sealed class ShadowSettingManager : Component
{
    public enum ShowLevel { None, Minimum, Normal, Maximum }

    [Authored] readonly List<MeshInfo> meshInfos = [];

    public void SetShowLevel(ShowLevel level)
    {
        foreach (var info in meshInfos)
            info.SetShowLevel(level);
    }

    protected override void OnCreate()
    {
        ShadowSettingDevopt.AddManage(this);
        SetShowLevel(ShadowSettingDevopt.ShowLevel);
    }

    protected override void OnDestroy() => ShadowSettingDevopt.RemoveManage(this);

    [AuthoredRecord]
    public sealed class MeshInfo
    {
        /// <summary>The lowest level that shows the shadow.</summary>
        [Authored] public ShowLevel Level { get; set; }

        [Authored] public MeshRenderer? ShadowMesh { get; set; }

        /// <summary>
        /// Relies on the order of the enum: a Normal mesh shows at Normal and Maximum. None needs
        /// its own test, since a mesh whose Level is None would pass the comparison.
        /// </summary>
        public void SetShowLevel(ShowLevel level) =>
            ShadowMesh.Alive()?.Node.ActiveSelf = level != ShowLevel.None && level >= Level;
    }
}
