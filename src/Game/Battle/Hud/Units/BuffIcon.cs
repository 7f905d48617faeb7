namespace Nerith.Battle.UI;

/// <summary>The picture of one thing that lies on a unit, with the turns that it has left.</summary>
[OnQuad]
public sealed class BuffIcon : Component
{
    const float Dim = 0.85f;

    [Authored] readonly BuffIconParameterTable buffIcons = null!;
    [Authored] readonly Shape ground = null!;
    [Authored] readonly Icon imgIcon = null!;
    [Authored] readonly Text? txtTurn = null;

    /// <summary>What it shows; none for a key without a picture.</summary>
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
