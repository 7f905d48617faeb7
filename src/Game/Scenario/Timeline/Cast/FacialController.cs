using Nerith.Motion;

namespace Nerith.Scenario;

/// <summary>
/// A character's face in a timeline scene. Her mouth moves with her lines, or with a chat that is not shown as text.
/// </summary>
public sealed class FacialController : FacialControllerBase
{
    Presenter? presenter;

    /// <summary>The text with which her mouth moves in a chat. If it is empty, the movements are random.</summary>
    public string ChatText { get; private set; } = "";

    public bool ChatRepeat { get; private set; }

    public bool Chat { get; private set; }

    public override TextEscapementer? TextEscapementer => presenter?.TextEscapementer;

    protected override bool IsUpdate => presenter is { IsInitialized: true, IsFinished: false };

    // The text window keeps her name after her line, which must not prevent a chat.
    protected override bool IsKuchiMakase => base.IsKuchiMakase && (!Chat || TextEscapementer!.Text != "");

    protected override bool IsKuchiMakaseChat => Chat;

    public void Initialize(Presenter owner, string group)
    {
        presenter = owner;
        CharacterName = group;
    }

    public void SetChat(string text, bool repeat, Animator animator)
    {
        Animator = animator;
        ChatText = text;
        ChatRepeat = repeat;
        Chat = true;
        KuchiMakase?.ResetChat();
    }

    public void ResetChat() => Chat = false;

    /// <summary>At the end of a line, closes the mouth if her expression would leave it open.</summary>
    protected override bool UpdateKuchiMakase()
    {
        if (presenter!.IsScenarioPaused || base.UpdateKuchiMakase())
            return true;
        if (TextEscapementer!.Text != "" && Closed(Mouth) is { } closed)
            Mouth = closed;
        return false;
    }

    protected override bool UpdateKuchiMakaseChat() =>
        presenter!.IsScenarioPaused || KuchiMakase?.UpdateChat(this, ChatText, ChatRepeat) == true;

    static int? Closed(int mouth) => mouth switch
    {
        MOUTH_ID_EXPRESSION_JOY => MOUTH_ID_EXPRESSION_SMILE,
        MOUTH_ID_EXPRESSION_RALLY => MOUTH_ID_EXPRESSION_DEFAULT,
        MOUTH_ID_EXPRESSION_SHOUTING => MOUTH_ID_EXPRESSION_ANGER,
        _ => null,
    };
}
