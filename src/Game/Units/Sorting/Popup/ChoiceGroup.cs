namespace Nerith.UI;

/// <summary>
/// A heading with its toggles. It reports taps and asks its owner which toggles are on; it keeps no state itself.
/// </summary>
public sealed class ChoiceGroup : Component
{
    [Authored] readonly Text heading = null!;
    [Authored] readonly ChoiceToggle cloneTarget = null!;
    [Authored] readonly GridLayout grid = null!;

    readonly List<(int Value, Toggle Toggle)> toggles = [];
    Func<int, bool> isChosen = static _ => false;

    public void Show(Choices choices, Func<int, bool> isOn, Action<int, bool> tapped)
    {
        isChosen = isOn;
        heading.Value = choices.Title;
        grid.Columns = choices.Columns;
        foreach (var choice in choices.Entries)
        {
            var toggle = cloneTarget.Another().Show(choice);
            toggles.Add((choice.Value, toggle));
            toggle.Changed.Subscribe(on =>
            {
                tapped(choice.Value, on);
                Refresh();
            }).AddTo(this);
        }
        Refresh();
    }

    public void Refresh()
    {
        foreach (var (value, toggle) in toggles)
            toggle.SetQuietly(isChosen(value));
    }
}

public sealed class ChoiceToggle : Component
{
    [Authored] readonly ToggleEx toggle = null!;
    [Authored] readonly Text label = null!;
    [Authored] readonly ImageEx sign = null!;
    [Authored] readonly ItemIcon face = null!;

    public Toggle Show(Choice choice)
    {
        Node.Name = label.Value = choice.Label;
        sign.Node.ActiveSelf = choice.Sprite.Length > 0;
        face.Node.Parent!.ActiveSelf = choice.HeroineId > 0;
        if (choice.Sprite.Length > 0)
            sign.ChangeSprite(choice.Sprite);
        if (choice.HeroineId > 0)
            face.SetItem(ItemIconType.HeroineFace, choice.HeroineId);
        return toggle;
    }
}
