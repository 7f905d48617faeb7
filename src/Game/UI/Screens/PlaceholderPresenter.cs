namespace Nerith.UI;

/// <summary>Stands in for a screen that has no template yet, under its name.</summary>
public sealed class PlaceholderPresenter : UIPresenter<string>
{
    public const string Template = "Prefabs/UI/Common/Placeholder";

    [Authored] readonly Text screenName = null!;

    protected override void OnAwake(string path)
    {
        screenName.Value = path;
        Node.Name = $"{Path.GetFileName(path)}(Clone)";
    }
}
