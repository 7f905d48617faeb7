namespace Nerith.General;

/// <summary>
/// The view of common dialogs: a title, texts or icons, and one or two buttons. A template may leave parts out.
/// </summary>
public class CommonDialogView : DialogView
{
    [Authored] readonly Text? title = null;
    [Authored] readonly TextParts? text = null;
    [Authored] readonly TextScrollParts? textScroll = null;
    [Authored] readonly IconGridParts? iconGrid = null;
    [Authored] readonly IconLineParts? iconLine = null;
    [Authored] readonly Button? btnOk = null, btnCancel = null;

    /// <summary>The icons above a short question and above a short notice.</summary>
    [Authored] readonly Scenode? asks = null, tells = null;

    public Button? OkButton => btnOk;

    public Button? CancelButton => btnCancel;

    public void Set(CommonDialogArgument argument)
    {
        if (title is not null && argument.IsTextOverride && argument.Title.Length > 0)
            title.Value = argument.Title;
        var icons = new[] { argument.IconLine, argument.IconGrid }.FirstOrDefault(static part => part?.Message.Length > 0);
        Show(text, icons is null ? argument.Text : new TextPartsArgument(icons.Message),
            static (part, given) => part.Set(given));
        Show(textScroll, argument.TextScroll, static (part, given) => part.Set(given));
        Show(iconGrid, argument.IconGrid, static (part, given) => part.Set(given));
        Show(iconLine, argument.IconLine, static (part, given) => part.Set(given));
        asks?.ActiveSelf = argument is { Text: not null, Cancel: not null };
        tells?.ActiveSelf = argument is { Text: not null, Cancel: null };
        Show(btnOk, argument.OK, SetButton);
        Show(btnCancel, argument.Cancel, SetButton);
        if (argument.IsDangerous && btnOk is not null)
        {
            btnOk.Costs = true;
            btnOk.Node.Get<Shape>()?.Style = "danger";
        }

        void SetButton(Button button, IButtonArgument given)
        {
            if (argument.IsTextOverride && given.Text.Length > 0 && button.Node.Below<Text>() is { } label)
                label.Value = given.Text;
            button.Costs = given.Costs;
            given.EnableObserver?.Prepend(false).Subscribe(isOn => button.Interactable = isOn).AddTo(button);
        }
    }

    public void SetEmphasisOkButton()
    {
        if (btnOk is not null)
            Emphasize(btnOk);
    }

    static void Show<TPart, TArgument>(TPart? part, TArgument? given, Action<TPart, TArgument> set)
        where TPart : Component where TArgument : class
    {
        if (part is null)
            return;
        part.Node.ActiveSelf = given is not null;
        if (given is not null)
            set(part, given);
    }
}
