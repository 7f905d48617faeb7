namespace Nerith.Battle.UI;

/// <summary>
/// The icons of a unit's buffs, debuffs and states, in lines from bottom to top. If there is no room for all, the last slot
/// tells how many more there are.
/// </summary>
[OnQuad]
public sealed class BuffRow : Component
{
    static readonly Vector2 pitch = new(31, 33);

    [Authored] readonly BuffIcon template = null!;
    [Authored] readonly Quadnode more = null!;
    [Authored] readonly Text moreCount = null!;
    [Authored] readonly int columns = 5, lines = 2;

    // Authored, so that the tutorial's copy of a row knows the icons that were copied with it.
    [Authored] readonly List<BuffIcon> icons = [];

    public IEnumerable<BuffIcon> Shown => icons.Where(static icon => icon.Node.ActiveSelf);

    public void Render(ICharacterStatus unit)
    {
        var effects = RunningEffect.On(unit).ToList();
        var room = columns * lines;
        var shown = effects.Count > room ? room - 1 : effects.Count;
        while (icons.Count < shown)
            icons.Add(MakeIcon(icons.Count));
        for (var i = 0; i < icons.Count; i++)
        {
            if (i < shown)
                icons[i].Render(effects[i].Key, effects[i].Turns);
            icons[i].Node.ActiveSelf = i < shown;
        }
        more.Node.ActiveSelf = effects.Count > shown;
        more.AnchoredPosition = PositionOf(shown);
        moreCount.Value = $"+{effects.Count - shown}";
    }

    public void SetBright(bool isBright) => icons.ForEach(icon => icon.SetBright(isBright));

    Vector2 PositionOf(int index) => pitch * new Vector2(index % columns, index / columns);

    BuffIcon MakeIcon(int index)
    {
        var icon = template.Node.Clone().Get<BuffIcon>()!;
        ((Quadnode)icon.Transform).AnchoredPosition = PositionOf(index);
        return icon;
    }
}
