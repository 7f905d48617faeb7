namespace Nerith.General;

/// <summary>A number as it is and as it will be. The second takes the colour of its direction.</summary>
public sealed class ChangeRow : Component
{
    [Authored] readonly Text label = null!, before = null!, after = null!;
    [Authored] readonly Color same = default, up = default, down = default, lacking = default;

    public string Label { set => label.Value = value; }

    /// <param name="isLacking">The change cannot be made, although the numbers don't fall below zero.</param>
    public void Show(long now, long then, bool isLacking = false)
    {
        Node.ActiveSelf = true;
        before.Value = $"{now:#,0}";
        after.Value = $"{then:#,0}";
        after.Color = isLacking || then < 0 ? lacking : then > now ? up : then < now ? down : same;
    }
}
