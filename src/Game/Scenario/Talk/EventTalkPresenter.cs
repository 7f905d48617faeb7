namespace Nerith.ADV;

/// <summary>Controls the talk window.</summary>
public sealed class EventTalkPresenter : EventLinePresenter
{
    [Authored] public EventTalkView View { get; } = null!;

    protected override EventLineView Window => View;

    /// <summary>Shows a line, and emits when it has closed. In auto mode it stays until its voice has ended.</summary>
    public Observable<Unit> Message(EventTextUIArgument line, iSound? voice)
    {
        var entry = line.ToLog(Host.FlashVariable);
        View.SetTalker(entry.name);
        return Open(entry, voice);
    }
}

/// <summary>The talk window at the bottom of the screen, with the speaker's name.</summary>
public sealed class EventTalkView : EventLineView
{
    [Authored] readonly Text talker = null!, talkerRuby = null!;

    Vector2? rest;

    /// <summary>Shows a name with its reading; an empty one hides its plate.</summary>
    public void SetTalker(string name)
    {
        talker.Value = name;
        talker.Node.Parent!.ActiveSelf = name.Length > 0;
        talkerRuby.Value = CharaNameReplacer.RubyOf(name);
        talkerRuby.Node.ActiveSelf = talkerRuby.Value.Length > 0;
    }

    /// <summary>Moves the window away from its normal position.</summary>
    public void Quake(float x, float y)
    {
        var quad = (Quadnode)Transform;
        rest ??= quad.AnchoredPosition;
        quad.AnchoredPosition = rest.Value + new Vector2(x, y);
    }
}
