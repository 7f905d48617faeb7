namespace Nerith.Battle.UI;

/// <summary>The icon of a buff, a debuff or a state, with the number of turns that are left.</summary>
[OnQuad]
public sealed class BuffIcon : Component
{
    const float Dim = 0.85f;

    [Authored] readonly BuffIconParameterTable buffIcons = null!;
    [Authored] readonly Shape ground = null!;
    [Authored] readonly Icon imgIcon = null!;
    [Authored] readonly Text? txtTurn = null;

    /// <summary>The entry that is shown. Null for a key without an icon.</summary>
    public BuffIconEntry? Entry { get; private set; }

    public void Render(BuffIconKey? key, int turns)
    {
        Entry = key is { } wanted ? buffIcons.GetBuffIcon(wanted) : null;
        ground.Node.ActiveSelf = Entry is not null;
        txtTurn?.Value = Entry is null ? "" : $"{turns}";
        SetBright(true);
        if (Entry is null)
            return;
        ground.Style = Entry.Style;
        ground.Tint = Entry.Tint;
        imgIcon.Sign = Entry.Sign;
        imgIcon.Color = Entry.Ink;
    }

    public void SetBright(bool isBright) => imgIcon.Alpha = isBright ? 1 : Dim;
}
