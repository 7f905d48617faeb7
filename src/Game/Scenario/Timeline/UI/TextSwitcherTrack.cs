using Nerith.ADV;
using Nerith.Auralis;
using Nerith.Auralis.Timeline;

namespace Nerith.Scenario.Timeline;

/// <summary>Lines, subtitles or captions, one at a time, in the text that it is bound to.</summary>
public sealed class TextSwitcherTrack : Track<TextSwitcherClip, Text>
{
    TextSwitcherMixerBehaviour? mixer;

    protected override void Attach(Text text) => mixer = new(text, Director?.Node.Get<Presenter>()?.LogManager);

    protected override void Process(Text text, TrackFrame frame)
    {
        var clip = Clips.FirstOrDefault(static clip => clip.IsActive);
        mixer!.Show(clip, clip?.Weight ?? 0);
    }

    protected override void End() => mixer?.OnTrackOut();
}

public sealed class TextSwitcherClip : TrackClip
{
    [Authored] public string Text { get; set; } = "";

    /// <summary>Without one, the text keeps its own.</summary>
    [Authored] public Color? Color { get; set; }

    /// <summary>Of an answer: where the story goes on.</summary>
    [Authored] public string Label { get; set; } = "";

    /// <summary>The speaker's name; those of several with blanks between them.</summary>
    [Authored] public string Option { get; set; } = "";

    /// <summary>Whose lips move, where that is another name than the one shown.</summary>
    [Authored] public string? Speaker { get; set; }

    /// <summary>Whose face the backlog shows: a heroine's number, or the name of a face's file.</summary>
    [Authored] public string Chara { get; set; } = "";

    [Authored] public FacialDefine.eFacialTags Tag { get; set; } = FacialDefine.eFacialTags.Default;

    /// <summary>The voice.</summary>
    [Authored] public Cue? Cue { get; set; }
}

/// <summary>
/// Brings a track's lines into a text. Where that has a revealer, a line appears through it, is spoken, and enters the
/// backlog; elsewhere it just stands there.
/// </summary>
public sealed class TextSwitcherMixerBehaviour(Text text, LogManager? logManager)
{
    const string NoVoice = "-1";

    readonly bool hasOwnColor = text.HasOwnColor;
    readonly Color ownColor = text.Color;
    readonly TextEscapementer? talk = text.Node.Get<TextEscapementer>();
    readonly LineEscapementer? subtitle = text.Node.Get<LineEscapementer>();
    TextSwitcherClip? current;

    /// <summary>The line of this frame, if any.</summary>
    public void Show(TextSwitcherClip? line, float weight)
    {
        if (line != current)
        {
            RestoreColor();
            if (line is null)
                OnClipOut();
            else
                OnClipIn(line);
            current = line;
        }
        if (line?.Color is not { } color)
            return;
        RestoreColor();
        text.Color = Color.Lerp(text.Color, color, weight);
    }

    public void OnTrackOut()
    {
        if (text.IsAlive)
            Show(null, 0);
    }

    /// <summary>A text without a colour of its own takes that of what it stands on.</summary>
    void RestoreColor()
    {
        text.Color = ownColor;
        text.HasOwnColor = hasOwnColor;
    }

    void OnClipIn(TextSwitcherClip line)
    {
        var shown = ScenarioUtility.ReplaceToUserSettingWords(line.Text);
        var isVoiced = FlashVariable.Reference?.EnableVoice != false;
        var voice = isVoiced && line.Cue?.GetSoundData() is { VoiceName: not "", CueSheet: not "" } row ? row : null;
        if (talk is not null)
        {
            var speaker = ScenarioUtility.ReplaceToUserSettingWords(line.Option);
            text.Node.Above<EventTalkView>()?.SetTalker(speaker);
            text.Node.Above<EventTalkView>()?.SetTalkerRuby(CharaNameReplacer.RubyOf(speaker));
            talk.Name = line.Speaker ?? ScenarioUtility.TagRemover(speaker);
            talk.AudioID = voice?.Name ?? NoVoice;
            talk.Text = shown;
            logManager?.AddLine(speaker, line.Chara, line.Tag, shown, voice);
        }
        else if (subtitle is not null)
        {
            subtitle.Text = shown;
            logManager?.AddSubtitle(line.Chara, line.Tag, shown, voice);
        }
        else
        {
            text.Value = shown;
            return;
        }
        if (voice is null)
            return;
        SoundManager.Instance.VoicePlayer.Stop();
        SoundManager.Instance.VoicePlayer.Play(voice, SoundUtility.VOLUME, SoundUtility.NOFADE);
    }

    void OnClipOut()
    {
        subtitle?.Clear();
        if (talk is null)
            text.Value = "";
        // Two tracks may share the window, and the other one's line may have begun in this very frame.
        else if (talk.Text == ScenarioUtility.ReplaceToUserSettingWords(current!.Text))
            talk.Clear();
    }
}
