using Nerith.Auralis;

namespace Nerith.ADV;

/// <summary>Leads the talk window.</summary>
public sealed class EventTalkPresenter : EventLinePresenter
{
    [Authored] public EventTalkView View { get; } = null!;

    protected override EventLineView Window => View;

    /// <summary>Signals when the line has closed. It does not close by itself while its voice speaks.</summary>
    public Observable<Unit> Message(EventTextUIArgument line, iSound? voice)
    {
        var entry = line.ToLog(Host.FlashVariable);
        View.SetTalker(entry.name);
        View.SetTalkerRuby(CharaNameReplacer.RubyOf(entry.name));
        return Open(entry, voice);
    }
}

/// <summary>The window at the foot of the picture, with the speaker's name on its edge.</summary>
public sealed class EventTalkView : EventLineView
{
    [Authored] readonly Text talker = null!, talkerRuby = null!;

    Vector2? rest;

    public void SetTalker(string name)
    {
        talker.Value = name;
        talker.Node.Parent!.ActiveSelf = name.Length > 0;
    }

    public void SetTalkerRuby(string reading)
    {
        talkerRuby.Value = reading;
        talkerRuby.Node.ActiveSelf = reading.Length > 0;
    }

    /// <summary>Stands this far from its place.</summary>
    public void Quake(float x, float y)
    {
        var quad = (Quadnode)Transform;
        quad.AnchoredPosition = (rest ??= quad.AnchoredPosition) + new Vector2(x, y);
    }
}
