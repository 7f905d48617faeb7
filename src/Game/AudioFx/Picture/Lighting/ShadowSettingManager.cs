namespace Nerith.General;

/// <summary>Shows as many of a stage's hand-made shadows as the level asks for.</summary>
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
        /// <summary>From which level on the shadow shows.</summary>
        [Authored] public ShowLevel Level { get; set; }

        [Authored] public MeshRenderer? ShadowMesh { get; set; }

        public void SetShowLevel(ShowLevel level) => ShadowMesh.Alive()?.Node.ActiveSelf = level != ShowLevel.None && level >= Level;
    }
}
