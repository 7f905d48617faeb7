using Nerith.ADV;
using Nerith.Auralis;
using Nerith.Auralis.Timeline;

namespace Nerith.Scenario.Timeline;

/// <summary>Shows lines, subtitles or captions, one at a time, in the bound text.</summary>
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

    /// <summary>Colour of the text; null to keep the text's own colour.</summary>
    [Authored] public Color? Color { get; set; }

    /// <summary>For an answer of a choice: the label at which the story continues.</summary>
    [Authored] public string Label { get; set; } = "";

    /// <summary>The speaker's name, or several names separated by spaces.</summary>
    [Authored] public string Option { get; set; } = "";

    /// <summary>Name of the character whose mouth moves, if it differs from the displayed name.</summary>
    [Authored] public string? Speaker { get; set; }

    /// <summary>Whose face the backlog shows: a heroine's id, or the name under which the faces are stored.</summary>
    [Authored] public string Chara { get; set; } = "";

    [Authored] public FacialDefine.eFacialTags Tag { get; set; } = FacialDefine.eFacialTags.Default;

    /// <summary>The voice of the line; null without one.</summary>
    [Authored] public Cue? Cue { get; set; }
}

/// <summary>
/// Shows a track's lines in a text. If the text appears character by character, the line also gets its voice and an entry
/// in the backlog. Otherwise it is just displayed.
/// </summary>
public sealed class TextSwitcherMixerBehaviour(Text text, LogManager? logManager)
{
    const string NoVoice = "-1";

    readonly bool hasOwnColor = text.HasOwnColor;
    readonly Color ownColor = text.Color;
    readonly TextEscapementer? talk = text.Node.Get<TextEscapementer>();
    readonly LineEscapementer? subtitle = text.Node.Get<LineEscapementer>();
    TextSwitcherClip? current;

    /// <summary>Shows the line of the current frame; null to show none.</summary>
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

    /// <summary>Restores the text's own colour, or the inherited one if it has none.</summary>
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
        // Another track may use the same window, and its line may have started in this frame.
        else if (talk.Text == ScenarioUtility.ReplaceToUserSettingWords(current!.Text))
        {
            talk.Clear();
            text.Node.Above<EventTalkView>()?.SetTalker("");
        }
    }
}
