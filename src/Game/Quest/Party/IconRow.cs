namespace Nerith.UI;

/// <summary>Icons side by side. If they need more room, the row scrolls and may have arrows.</summary>
public sealed class IconRow : Component
{
    const float SlideSeconds = 0.2f;

    [Authored] readonly ItemIcon template = null!;
    [Authored] readonly ScrollView? scroll = null;
    [Authored] readonly Scenode? arrowLeft = null, arrowRight = null;

    /// <summary>The number of icons that fit without scrolling, and the largest number of icons.</summary>
    [Authored] readonly int room = 5, most = 7;

    readonly List<ItemIcon> icons = [];
    Tween? slide;

    public void Show<T>(IEnumerable<T> things, Action<ItemIcon, T> fill)
    {
        var shown = things.Take(most).ToList();
        while (icons.Count < shown.Count)
            icons.Add(template.Another());
        foreach (var (index, icon) in icons.Index())
            icon.Node.ActiveSelf = index < shown.Count;
        foreach (var (icon, thing) in icons.Zip(shown))
            fill(icon, thing);
        var isLong = shown.Count > room;
        arrowLeft?.ActiveSelf = isLong;
        arrowRight?.ActiveSelf = isLong;
        scroll?.Horizontal = isLong;
    }

    /// <summary>Shows an enemy with its element, without further details.</summary>
    public static void ShowEnemy(ItemIcon icon, int enemyId)
    {
        icon.ShowAlone(ItemIconType.Enemy, enemyId);
        if (MasterData.GetMBattleEnemy(enemyId) is { } row)
            icon.SetAttribute((eElementType)row.Attribute, left: true, right: false, immediate: true);
    }

    /// <param name="end">0 for the left one, 1 for the right.</param>
    void ScrollTo(int end)
    {
        slide?.Kill();
        scroll!.StopMovement();
        var hidden = scroll.Content.Width - ((Quadnode)scroll.Transform).Width;
        slide = scroll.Content.SlideXTo(-end * hidden, SlideSeconds).For(this);
    }
}
