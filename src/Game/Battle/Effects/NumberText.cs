namespace Nerith.Battle;

/// <summary>A number that pops up over a unit: damage, recovery or break, with the style and the word for its kind.</summary>
public sealed class NumberText : PopUp
{
    const float Margin = 12;

    [Authored] readonly Text digits = null!;
    [Authored] readonly Quadnode critical = null!, weak = null!, resist = null!, hp = null!, sp = null!, broken = null!,
        covered = null!, thrownBack = null!;

    public int Number { get; private set; }

    /// <param name="isCritical">Adds the word for a critical hit, also where the element has decided on the colour.</param>
    public void Init(Vector3 target, NumberEffect effect, int number, bool isCritical = false)
    {
        var (style, tag) = effect switch
        {
            NumberEffect.Normal => ("damage", null),
            NumberEffect.Critical => ("damageCritical", critical),
            NumberEffect.HP => ("recovered", hp),
            NumberEffect.SP => (number < 0 ? "damage" : "recovered", sp),
            NumberEffect.Week => ("damageWeak", weak),
            NumberEffect.Resist => ("damageResist", resist),
            NumberEffect.Break => ("damageBreak", broken),
            _ => throw new ArgumentOutOfRangeException(nameof(effect), effect, "No number looks like this.")
        };
        Anchor = target;
        Number = number;
        digits.Style = style;
        digits.Value = $"{number:0;−0}";
        Arrange([.. new[] { isCritical ? critical : null, tag }.OfType<Quadnode>().Distinct()]);
    }

    /// <summary>Says in a word that another has taken the hit, or that it was thrown back.</summary>
    public void InitWard(Vector3 target, StateType ward)
    {
        Init(target, NumberEffect.Normal, 0);
        digits.Value = "";
        Arrange([ward == StateType.Sacrifice ? covered : thrownBack]);
    }

    /// <summary>Puts the words in a row above the digits.</summary>
    void Arrange(Quadnode[] tags)
    {
        var height = Theme.Current.Type(digits.Style).Size;
        var rowWidth = tags.Sum(static tag => tag.Width);
        var rowHeight = tags.Length == 0 ? 0 : tags.Max(static tag => tag.Height);
        var left = -rowWidth / 2;
        foreach (var tag in tags)
        {
            tag.Node.ActiveSelf = true;
            tag.AnchoredPosition = new(left + tag.Width / 2, height / 2);
            left += tag.Width;
        }
        digits.Quad.AnchoredPosition = new(0, -rowHeight / 2);
        Size = new(MathF.Max(digits.DesiredSizeFor(0)!.Value.Preferred + Margin, rowWidth), height + rowHeight + Margin / 2);
    }
}
