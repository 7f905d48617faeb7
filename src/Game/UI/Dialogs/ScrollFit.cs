namespace Nerith.General;

/// <summary>Makes a scroll view as high as its content, within limits.</summary>
public sealed class ScrollFit : LayoutElement, ILateUpdate
{
    [Authored] readonly ScrollView scroll = null!;
    [Authored] readonly float least = 0, most = 400;

    public void LateUpdate() => PreferredHeight = Math.Clamp(scroll.Content.Height, least, most);
}
