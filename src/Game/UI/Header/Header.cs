using Nerith.UI;

namespace Nerith.General;

/// <summary>The bar across the top of most screens.</summary>
public sealed partial class Header
{
    static readonly PerLogin<Header> mInstance = new(static () => new Header());

    public static Header Instance => mInstance.Value;

    public static bool IsInstance => mInstance.Exists;

    /// <summary>Told with the new state after the side menu has opened or closed.</summary>
    public ActionObservable<bool> OnOpenHeader { get; } = new();

    public bool IsMenuOpen => NotBuilt.Yet("the header's menu", false);

    public bool IsBackButtonActive => NotBuilt.Yet("the header's back button", false);

    /// <summary>Changes the layout without making a header that would only be hidden.</summary>
    public static void ChangeHeaderModeStatic(HeaderMode mode)
    {
        if (mode != HeaderMode.NoChange && (mode != HeaderMode.Hide || IsInstance))
            Instance.ChangeHeaderMode(mode);
    }

    public void ChangeHeaderMode(HeaderMode mode) => NotBuilt.Yet($"header mode {mode}");

    public void SetActiveTouchGuard(bool isActive) => NotBuilt.Yet("the header's touch guard");

    public void EmphasisButton(Scenode? control) => NotBuilt.Yet("the tutorial's copy on the header");

    public void EmphasisGuardActive(bool isTouchActive, bool isBgActive) => NotBuilt.Yet("the tutorial's guard on the header");

    public void EmphasisTouchGuard(bool isTouchActive) => NotBuilt.Yet("the tutorial's guard on the header");
}
