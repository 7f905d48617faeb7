using System.Globalization;
using Nerith.UI;

namespace Nerith.General;

public sealed class UserProfileInputView : DialogView
{
    public const int maxNameNum = 12, maxCommentNum = 20;

    [Authored] readonly ButtonEx buttonOk = null!, buttonCancel = null!;
    [Authored] readonly TextField inputField = null!;
    [Authored] readonly Text title = null!, mainText = null!, explanationText = null!;

    /// <summary>Counts the letters while the player writes.</summary>
    [Authored] readonly Text letterCount = null!;

    [Authored] readonly Color tooMany = default;
    [Authored] readonly Scenode scenery = null!;

    /// <summary>Names of which one is suggested to a new player.</summary>
    [Authored] readonly List<string> defaultNameList = [];

    string placeholder = "";

    /// <summary>The highest number of letters.</summary>
    public int MaxLength { get; private set; }

    /// <summary>Whether the player's text was accepted.</summary>
    public bool IsSet { get; internal set; }

    /// <summary>Gives the field the focus, so that the player can type without a click.</summary>
    public void BeginWriting() => Selection.Select(inputField);

    /// <summary>The player's text, or the suggestion if the field is empty.</summary>
    public string GetText() => inputField.Value.Length > 0 ? inputField.Value : placeholder;

    public void Init(UserInputData data)
    {
        (title.Value, mainText.Value) = data.Type switch
        {
            UserInputType.Comment => (Word.DIALOG_COMMENT_TITLE, Word.DIALOG_COMMENT),
            UserInputType.Nickname => (Word.DIALOG_NICKNAME_TITLE, Word.DIALOG_NICKNAME),
            _ => (Word.DIALOG_USER_NAME_TITLE, Word.DIALOG_USER_NAME)
        };
        MaxLength = data.Type == UserInputType.Comment ? maxCommentNum : maxNameNum;
        var explanation = data is { Type: UserInputType.Name, IsView: false }
            ? Word.DIALOG_LIMIT_CHARS_FIRST_TIME
            : Word.DIALOG_LIMIT_CHARS;
        explanationText.Value = string.Format(explanation, MaxLength);
        placeholder = data.IsView ? data.Placeholder : Chance.Game.Pick(defaultNameList);
        ((TextEx)inputField.Placeholder!).SetLiteral(placeholder);
        scenery.ActiveSelf = !data.IsView;
        buttonCancel.Node.ActiveSelf = buttonOk.IsSePlay = buttonCancel.IsSePlay = data.IsView;
        inputField.Allows = ValidateInput;
        var ordinary = letterCount.Color;
        inputField.Changed.Prepend("").Subscribe(text =>
        {
            buttonOk.Interactable = GetText().Length > 0;
            letterCount.Value = $"{text.Length} / {MaxLength}";
            letterCount.Color = text.Length > MaxLength ? tooMany : ordinary;
        }).AddTo(this);
    }

    /// <summary>Refuses emoji, and marks that combine with other letters.</summary>
    static bool ValidateInput(char letter) => char.GetUnicodeCategory(letter) is not (UnicodeCategory.NonSpacingMark
        or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark
        or UnicodeCategory.Surrogate or UnicodeCategory.OtherSymbol);
}
