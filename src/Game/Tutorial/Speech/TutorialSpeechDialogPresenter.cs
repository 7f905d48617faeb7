using Nerith.UI;
using static Nerith.General.TutorialSpeechDialogInfo;

namespace Nerith.General;

/// <summary>Short lines in a bubble at the top or the bottom, so that the player still sees the screen.</summary>
public sealed class TutorialSpeechDialogPresenter : TalkingDialogPresenter
{
    public sealed record Context(TutorialTalkCharacter Chara, string Text);

    [Authored] readonly TutorialSpeechDialogView view = null!;

    IReadOnlyList<Context> contexts = [];
    bool isPauseCloseWindow, hasTakenBackImage;

    protected override int LineCount => contexts.Count;

    protected override bool Listens => !(isPauseCloseWindow && IsFinalPage);

    /// <param name="isBGUse">Whether the screen is dimmed. If it is not, only the caller can close the dialog.</param>
    public void OnAwake(IReadOnlyList<Context> lines, bool isUpper, bool isBGUse)
    {
        contexts = lines;
        isPauseCloseWindow = !isBGUse;
        view.Init(isUpper);
        Show(0);
    }

    public override void OnOpen()
    {
        base.OnOpen();
        TakeBackImage(isPauseCloseWindow);
    }

    public override void OnCover()
    {
        base.OnCover();
        TakeBackImage(false);
    }

    protected override void Show(int line) =>
        view.SetDialog(contexts[line].Chara, contexts[line].Text, goesOn: Listens);

    protected override void OnDestroy()
    {
        TakeBackImage(false);
        base.OnDestroy();
    }

    void TakeBackImage(bool takes)
    {
        if (takes == hasTakenBackImage)
            return;
        hasTakenBackImage = takes;
        var canvas = Node.Above<DialogCanvas>()!;
        // The dimming comes back transparent, so that it doesn't flash before it fades out.
        canvas.PauseBackImage(true);
        canvas.SetActiveBackImage(!takes);
        if (!takes)
            canvas.OpenBackImage(immediately: false);
    }
}

public sealed class TutorialSpeechDialogView : DialogView
{
    [Authored] readonly TutorialSpeechDialogInfo upperInfo = null!, lowerInfo = null!;

    public void Init(bool isPositionUpper)
    {
        upperInfo.Node.ActiveSelf = isPositionUpper;
        lowerInfo.Node.ActiveSelf = !isPositionUpper;
    }

    public void SetDialog(TutorialTalkCharacter chara, string text, bool goesOn) =>
        (upperInfo.Node.ActiveSelf ? upperInfo : lowerInfo).Set(chara, text, goesOn);
}
