namespace Nerith;

/// <summary>An inspector of the authoring tool, for those that are compiled into the game. It shows nothing.</summary>
public class WrapEditor(IDestroyable? target = null)
{
    public IDestroyable? target { get; set; } = target;

    public virtual object? CreateInspectorGUI() => null;
    public virtual void DrawPreview(Rect previewArea) { }
    public virtual string GetInfoString() => "";
    public virtual object? GetPreviewTitle() => null;
    public virtual bool HasPreviewGUI() => false;
    protected virtual void OnHeaderGUI() { }
    public virtual void OnInspectorGUI() { }
    public virtual void OnInteractivePreviewGUI(Rect r, DebugStyle background) { }
    public virtual void OnPreviewGUI(Rect r, DebugStyle background) { }
    public virtual void OnPreviewSettings() { }
    public virtual void ReloadPreviewInstances() { }
    public virtual Texture? RenderStaticPreview(string assetPath, IReadOnlyList<object> subAssets, int width,
        int height) => null;
    public virtual bool RequiresConstantRepaint() => false;
    protected virtual bool ShouldHideOpenButton() => false;
    public virtual bool UseDefaultMargins() => false;
}

/// <summary>Stands where the authoring tool shows a script beside its inspector.</summary>
public sealed class ScriptAndEditor<T> where T : class
{
    public T? Script
    {
        get => null;
        set => _ = value;
    }

    public void OnGUI() { }
}
