namespace Nerith.UI;

/// <summary>The root of the interface.</summary>
public sealed partial class UIManager
{
    public static void DestroyToast() => NotBuilt.Yet("toast");
}
