using System.Text.RegularExpressions;
using Nerith.UI;

namespace Nerith.Scenario;

/// <summary>
/// Reveals a line character by character, and tells mouths who speaks and what. The whole line is laid out from the
/// start, so that no word moves while it appears.
/// </summary>
public sealed partial class TextEscapementer : Component, IUpdate
{
    /// <summary>Seconds between the last character and the sign to go on, in a timeline scene.</summary>
    public const float ArrowDelay = 1;

    [Authored] readonly TextEx? textComponent = null;

    string currentText = "", plainText = "";
    float totalTime;

    /// <summary>The text on its own node, unless the template names another.</summary>
    public TextEx Component => textComponent ?? Node.Get<TextEx>()!;

    /// <summary>Seconds for each character.</summary>
    [Authored] public float SPAN { get; set; } = 0.5f;

    /// <summary>How long the present line takes to appear.</summary>
    public float EscapementerSecond => SPAN * plainText.Length;

    /// <summary>The line as it is spoken: readings in place of what they stand over, and dots for pauses.</summary>
    public string RubiedText { get; set; } = "";

    public string[] Speaker { get; private set; } = [];

    /// <summary>Sets the speakers from their names, separated by blanks.</summary>
    public string Name { set => Speaker = value.Split(' '); }

    public string AudioID { get; set; } = "";

    /// <summary>The character of the line that is being spoken now.</summary>
    public char LastChar { get; set; }

    public bool Pause { get; set; }

    /// <summary>Called when a line begins.</summary>
    public Action? CallbackFunc { get; set; }

    /// <summary>The line. Setting it starts to reveal the new one.</summary>
    public string Text
    {
        get => currentText;
        set
        {
            Component.Value = currentText = value;
            Component.Shown = 0;
            plainText = ScenarioUtility.TagRemover(Component.Value);
            RubiedText = Pauses().Replace(ScenarioUtility.TagRemover(Ruby().Replace(Component.Value, "$1")), "...");
            totalTime = 0;
            if (value.Length > 0)
                CallbackFunc?.Invoke();
        }
    }

    /// <summary>The number of characters in the line, including its markup tags.</summary>
    public int TextLength => currentText.Length;

    public float EndTime => SPAN * TextLength;

    public bool IsWorking => totalTime < EscapementerSecond;

    public bool IsWorkingWithDelay => totalTime - ArrowDelay < EscapementerSecond;

    public bool AmISpeamking(string name) => Speaker.Contains(name);

    /// <summary>
    /// The character of the line's phonetic text (ruby) at a position from 0 to 1, for the movement of the mouth.
    /// </summary>
    public char GetRubiedText(float rate) =>
        RubiedText.Length == 0 ? '。' : RubiedText[Math.Clamp((int)(RubiedText.Length * rate), 0, RubiedText.Length - 1)];

    public void MakeDone()
    {
        totalTime = MathF.Max(totalTime, EscapementerSecond);
        Reveal();
    }

    /// <summary>Empties the line, and keeps its speakers and its reading.</summary>
    public void Clear() => Component.Value = currentText = plainText = "";

    public void Update()
    {
        if (Pause)
            return;
        totalTime += Time.Delta;
        Reveal();
    }

    void Reveal()
    {
        Component.Shown = IsWorking ? (int)(totalTime / SPAN) : int.MaxValue;
        LastChar = GetRubiedText(IsWorking ? totalTime / EscapementerSecond : 1);
    }

    [GeneratedRegex("<ruby=([^>]*)>.*?</ruby>", RegexOptions.Singleline)]
    private static partial Regex Ruby();

    [GeneratedRegex("[、。？…]")]
    private static partial Regex Pauses();
}
