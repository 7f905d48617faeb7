namespace Nerith.UI;

/// <summary>
/// The look of a tab in a column: its sprite, and two marks that flash while the tab is on.
/// </summary>
public sealed class TabIcon : Component
{
    [Authored] readonly ImageEx tabImage = null!, enableTriangleImage = null!, frameTriangleImage = null!;

    public void SetActive(bool active)
    {
        tabImage.ChangeSprite(active ? AssetPath.TAB_ENABLE_SPRITE : AssetPath.TAB_DISABLE_SPRITE);
        frameTriangleImage.Enabled = enableTriangleImage.Enabled = active;
        SetFlash(active);
    }

    public void SetFlash(bool on)
    {
        frameTriangleImage.Node.Get<FlashCanvasRenderer>()?.SetFlash(on);
        enableTriangleImage.Node.Get<FlashCanvasRenderer>()?.SetFlash(on);
    }

    public bool IsEnable() => enableTriangleImage.Enabled;

    protected override void OnStart() => SetFlash(IsEnable());
}

/// <summary>The look of a tab in a row: its sprite, and a mark that is visible while the tab is on.</summary>
public sealed class HorizonTabIcon : Component
{
    [Authored] readonly ImageEx tabImage = null!, enableTriangleImage = null!;

    public void SetActive(bool active)
    {
        tabImage.ChangeSprite(active ? AssetPath.TAB_HORIZON_ENABLE_SPRITE : AssetPath.TAB_HORIZON_DISABLE_SPRITE);
        enableTriangleImage.Enabled = active;
    }
}
