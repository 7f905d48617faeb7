namespace Nerith.UI;

// The background of a layer: for content, the common one or a screen's own picture; for overlays, the dimming.
public sealed partial class LayerManager
{
    const int BackgroundIndex = 1;
    const float DimSeconds = 0.2f;

    [Authored] readonly Scenode backgroundObj = null!;

    Tween? dimming;

    [Authored] public Image LayerBackgroundImage { private get; set; } = null!;

    public void SetBackGroundAlpha(float alpha) => backgroundObj.Get<CanvasGroup>()?.Alpha = alpha;

    public void SetWhiteOut(bool isActive) => backgroundObj.ActiveSelf = isActive;

    /// <summary>Runs the action at the next tap on the dimmed background. Nothing calls it.</summary>
    public void SetOverlayBackGroundClickEvent(Action action)
    {
        if (IsOverlay)
            backgroundObj.GetOrAdd<PointerTrigger>().Clicked.Take(1).Subscribe(_ => action());
    }

    public void RemoveOverlayBackGroundClickEvent() => backgroundObj.Get<PointerTrigger>()?.Clicked.Clear();

    /// <summary>Moves the dimmed background directly below an overlay. With null, it fades out.</summary>
    void DimUnder(UIView? view)
    {
        dimming?.Kill();
        dimming = backgroundObj.Get<Graphic>()?.FadeTo(view is null ? 0 : 1, DimSeconds);
        if (view is null)
        {
            PutBackgroundBack();
            return;
        }
        backgroundObj.SetParent(body);
        // Moved to the end first, so that the background does not change the index of the screen.
        backgroundObj.SiblingIndex = int.MaxValue;
        backgroundObj.SiblingIndex = view.Node.SiblingIndex;
    }

    void PutBackgroundBack()
    {
        backgroundObj.SetParent(Node);
        backgroundObj.SiblingIndex = BackgroundIndex;
    }

    void ChangeLayerBackground(UIView targetView)
    {
        if (targetView.IsOverrideBackGround)
        {
            var own = targetView.BackgroundImage;
            backgroundObj.ActiveSelf = own is null;
            LayerBackgroundImage.Enabled = own is not null;
            LayerBackgroundImage.Sprite = own?.Sprite;
            LayerBackgroundImage.Color = own?.Color ?? default;
            own?.Enabled = false;
        }
        LayerBackgroundImage.IsTarget = !targetView.IgnoreTouchGuard;
    }

    void ClearLayerBackGround()
    {
        LayerBackgroundImage.Enabled = false;
        LayerBackgroundImage.Sprite = null;
        backgroundObj.ActiveSelf = false;
        PutBackgroundBack();
        if (IsOverlay)
            DimUnder(null);
    }
}
