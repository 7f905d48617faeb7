namespace Nerith.General;

/// <summary>A badge with a number. It is hidden while the number is 0.</summary>
public sealed class BadgeModel : Component
{
    [Authored] readonly Text count = null!;

    int shown;

    public void SetCount(int cnt)
    {
        Node.ActiveSelf = cnt > 0;
        if (cnt <= 0 || cnt == shown)
            return;
        shown = cnt;
        count.Value = $"{cnt}";
    }
}
