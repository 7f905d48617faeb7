namespace Nerith.General;

/// <summary>
/// A row with a number before and after a change. The colour of the second number tells whether it rises or falls.
/// </summary>
public sealed class ChangeRow : Component
{
    [Authored] readonly Text label = null!, before = null!, after = null!;
    [Authored] readonly Color same = default, up = default, down = default, lacking = default;

    public string Label { set => label.Value = value; }

    /// <param name="isLacking">Whether the change is impossible although the new number is not negative.</param>
    public void Show(long now, long then, bool isLacking = false)
    {
        Node.ActiveSelf = true;
        before.Value = $"{now:#,0}";
        after.Value = $"{then:#,0}";
        if (isLacking || then < 0)
            after.Color = lacking;
        else if (then == now)
            after.Color = same;
        else
            after.Color = then > now ? up : down;
    }
}
