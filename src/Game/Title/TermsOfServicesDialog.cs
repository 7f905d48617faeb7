using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_TOS = "ViewNew/UI_sub_TitleFirstTerms";
    public const string PATH_DIALOG_TOS_SUB = "ViewNew/UI_Sub_TitleTerms";

    /// <summary>
    /// Asks the player to accept the terms. That is possible only after scrolling through the whole text.
    /// </summary>
    public Observable<DialogResponse> AddTermsOfServicesConfirmDialog() =>
        Ask<TermsOfServicesDialogPresenter>(PATH_DIALOG_TOS);

    /// <summary>Shows the text of the terms without a question.</summary>
    public Observable<DialogResponse> AddTermsOfServicesDialog() => Observable.Defer(() =>
        AddTermsOfServicesSubDialog(ResourceLoader.Load<Scenode>(PATH_DIALOG_TOS)!.Get<TermsOfServicesDialogPresenter>()!.TextArgument()));

    public Observable<DialogResponse> AddTermsOfServicesSubDialog(CommonDialogArgument argument) =>
        AddCommonDialogBase(PATH_DIALOG_TOS_SUB, argument);
}

/// <summary>
/// Buttons to agree, to decline, and to read the terms. Until the player has read them, the first looks disabled, and a
/// tap says why.
/// </summary>
public sealed class TermsOfServicesDialogPresenter : ResponseDialogPresenter
{
    /// <summary>How close to its end the text must be scrolled to count as read, as a share of its length.</summary>
    const float Threshold = 0.02f;

    [Authored] readonly List<TermOfServicesParagraph> tofs = [];
    [Authored] readonly ButtonEx btnRead = null!, btnAgree = null!;

    bool enableOK;

    public override void ClickDialogButton(DialogResponse response)
    {
        if (response == DialogResponse.Third && IsCurrent)
            TOSMessageDialog().Subscribe().AddTo(this);
        else if (response == DialogResponse.Yes && !enableOK)
            UIManager.CreateToast(Word.TOS_TOAST);
        else if (response is DialogResponse.Yes or DialogResponse.No)
            Answer(response);
    }

    public CommonDialogArgument TextArgument() => new()
    {
        Title = Word.TOS_DIALOG_TITLE,
        DialogLayer = DialogLayer.ItemDetail,
        TextScroll = new() { Messages = [.. tofs.Where(IsTargetPlatform).Select(static paragraph => paragraph.Content)] },
        OK = new(Word.DIALOG_CLOSE, Responce: DialogResponse.Yes)
    };

    protected override void OnCreate()
    {
        base.OnCreate();
        btnAgree.SetDisabledColor();
        // It opens again after the text has been read.
        SetOpenedAction(() => Selection.Select(enableOK ? btnAgree : btnRead));
    }

    static bool IsTargetPlatform(TermOfServicesParagraph paragraph) =>
        paragraph.Platform == Environment.AppStoreType.None || paragraph.Platform == Environment.CurrentAppStoreType;

    Observable<DialogResponse> TOSMessageDialog()
    {
        var argument = TextArgument();
        argument.TextScroll!.ScrollChange.Subscribe(Scrolled).AddTo(this);
        return Dialog.Instance.AddTermsOfServicesSubDialog(argument);
    }

    void Scrolled(float value)
    {
        if (value >= Threshold || enableOK)
            return;
        enableOK = true;
        btnAgree.SetOriginalColor();
        ZephrinMeasurement.TrackEvent_TermsOfService();
    }
}

[AuthoredRecord]
public sealed class TermOfServicesParagraph
{
    /// <summary>
    /// The platform for which the paragraph holds; <see cref="Environment.AppStoreType.None"/> stands for all.
    /// </summary>
    [Authored] public Environment.AppStoreType Platform { get; }

    [Authored] public string Content { get; } = "";
}
