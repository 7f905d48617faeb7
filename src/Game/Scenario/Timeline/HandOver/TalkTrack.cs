/*
 * Turns each script row into a clip whose template holds the text, speaker, log data and voice
 * cue, and hands the active clip's template to a text mixer as the timeline plays. Attach creates
 * that mixer and must run before Process, whereas End also copes without one.
 */
using Nerith.ADV;
using Nerith.Scenario;
using Nerith.Scenario.Timeline;

namespace Nerith.EventMacro.Timeline;

/// <summary>Shows the lines that a script has passed to a timeline scene.</summary>
public sealed class TalkTrack : BaseTrack<TalkClip>
{
    public const string UniqueName = "EM_Talk";

    TextSwitcherMixerBehaviour? mixer;

    protected override string TrackUniqueName => UniqueName;

    protected override void Attach(Text text) => mixer = new(text, Director?.Node.Get<Presenter>()?.LogManager);

    protected override void Process(Text text, TrackFrame frame)
    {
        var clip = Clips.FirstOrDefault(static clip => clip.IsActive);
        // Between lines no clip is active, so the mixer gets a null template with weight 0.
        mixer!.Show(clip?.Template, clip?.Weight ?? 0);
    }

    protected override void End() => mixer?.OnTrackOut();
}

public sealed class TalkClip : BaseClip
{
    public TextSwitcherClip Template { get; } = new();

    public override void Initialize(JsonCommandElement row)
    {
        base.Initialize(row);
        var variables = ADVCmds.Reference?.FlashVariable ?? new();
        var line = EventTextUIArgument.Of(new ScenarioRow(row), variables);
        var entry = line.ToLog(variables);
        Template.Text = entry.text;
        Template.Option = entry.name;
        Template.Speaker = ScenarioUtility.GetGroupTrackNameFromPrefix(FacialManager.HeroineFileName(line.HeroineID));
        Template.Chara = entry.chara;
        Template.Tag = entry.tag;
        // Cue sheet "a" with voice "b" gives "a/b"; a row without sound data leaves Cue untouched.
        if (entry.mSoundData is { } voice)
            Template.Cue = new() { Voice = $"{voice.CueSheet}/{voice.VoiceName}" };
    }
}
