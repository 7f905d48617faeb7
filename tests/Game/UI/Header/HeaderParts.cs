using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>What the header shows, in words.</summary>
static class HeaderParts
{
    static readonly string[] parts = ["backButton", "grandMenu", "heroineChannel", "counters", "menuButton"];

    public static HeaderView View => Header.Instance.GetPresenter.View;

    /// <summary>Its parts from left to right, or "away".</summary>
    public static string Shown => ((Quadnode)View.Transform).AnchoredPosition.Y > 0 ? "away" : string.Join(' ', parts.Where(IsShown));

    public static string Marked =>
        string.Join(' ', View.Node.AllBelow<SectionButton>().Where(button => button.Toggle.IsOn).Select(button => button.Title));

    public static Scenode Part(string path) => path.Split('/').Aggregate(View.Node, (node, name) => node.FindBelow(name)!);

    public static bool IsShown(string path) => Part(path).ActiveInHierarchy;

    public static string Text(string path) => Part(path).Get<Text>()!.Value;
}
