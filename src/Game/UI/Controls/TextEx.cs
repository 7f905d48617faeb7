using System.Globalization;

namespace Nerith.UI;

/// <summary>
/// The game's text. It replaces the markers for line breaks and the player's name, and can shorten a text that does not
/// fit.
/// </summary>
[StandsIn]
public partial class TextEx : Text
{
    [Authored] public FontType FontType { get; set; }

    /// <summary>Ends a text that was cut.</summary>
    [Authored] public string OverString { get; set; } = "…";

    /// <summary>
    /// The text. Markers are replaced when the component wakes, so a template keeps them for its copies.
    /// </summary>
    public override string Value
    {
        get => base.Value;
        set => base.Value = Node is { IsAwake: true } ? Filled(value) : value;
    }

    /// <summary>
    /// Whether the size of the element follows the text, or the other way round, so that nothing has to be cut.
    /// </summary>
    bool Adapts =>
        Overflow is Overflow.Spill or Overflow.Shrink || Node.Get<SizeFitter>() is not null
            || Node.Parent?.Get<LayoutGroup>() is not null;

    /// <summary>Shows a text, and cuts it if it does not fit.</summary>
    public void SetText(string? text) => SetTextWithEllipsis(text);

    public void SetText(long value) => Value = value.ToString(CultureInfo.InvariantCulture);

    public void SetText(float value) => Value = value.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Shows a text that a player has written. From then on the component shows tags and markers as plain text.
    /// </summary>
    public void SetLiteral(string? text)
    {
        IsLiteral = true;
        Value = text ?? "";
    }

    public void ClearText() => Value = "";

    public void SetEnabled(bool active) => Enabled = active;

    public void SetTextWithEllipsis(string? value) =>
        SetTextWithEllipsis(value, Adapts ? 0 : CountFitting(Filled(value)));

    /// <summary>Cuts a text so that it has this many characters with its ellipsis; 0 leaves it whole.</summary>
    public void SetTextWithEllipsis(string? value, int charNum)
    {
        // Markers are replaced first, so that none is cut in two.
        var text = Filled(value);
        var parts = GetPartitionText(text, 0, tagCheck: !IsLiteral);
        var isTooLong = charNum > 0 && charNum < GetEffectiveLength(parts);
        base.Value = isTooLong ? GetUpdateText(parts, Math.Max(charNum - OverString.Length, 0)) : text;
    }

    protected override void OnCreate() => Value = base.Value;

    string Filled(string? text)
    {
        var hasMarkers = !IsLiteral && text?.Contains('<') == true;
        return hasMarkers ? MessageUtility.DescriptionReplace(text!) : text ?? "";
    }
}

/// <summary>The typefaces of the interface.</summary>
public enum FontType { Gothic_Pro_B, Gothic_Pro_D, Open_Sans_Italic, Open_Sans_Light_Italic, Open_Sans_SemiBold_Italic }
