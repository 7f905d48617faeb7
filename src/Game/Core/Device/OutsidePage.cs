namespace Nerith.General;

/// <summary>Web pages that open in the system's browser.</summary>
static class OutsidePage
{
    /// <summary>Opens a page. If that is not possible, a toast says so.</summary>
    public static void Open(string address)
    {
        if (!Device.OpenPage(address))
            UI.UIManager.CreateToast("ブラウザを開けませんでした");
    }
}
