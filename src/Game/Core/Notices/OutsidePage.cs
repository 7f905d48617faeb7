namespace Nerith.General;

/// <summary>A web page that is read outside the game.</summary>
static class OutsidePage
{
    /// <summary>Opens it in the system's browser, and says so where that is not possible.</summary>
    public static void Open(string address)
    {
        if (!Device.OpenPage(address))
            UI.UIManager.CreateToast("ブラウザを開けませんでした");
    }
}
