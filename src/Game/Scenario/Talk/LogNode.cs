using Nerith.ADV;
using static Nerith.Scenario.LogManager;

namespace Nerith.Scenario;

/// <summary>A row of the backlog: face, name, line, and a button that replays the voice and is lit meanwhile.</summary>
public sealed class LogNode : Component
{
    /// <summary>Names of unknown speakers, whose faces must not be shown.</summary>
    static readonly string[] exceptionalNameList = ["【？】", "？？？"];

    [Authored] readonly Text speakerName = null!, talkerRuby = null!, text = null!;
    [Authored] readonly RawImage faceIcon = null!;
    [Authored] readonly Scenode choiceSign = null!;
    [Authored] readonly Toggle btnVoice = null!;

    iSound? playing;

    /// <param name="replay">Plays a voice and returns the sound.</param>
    public void Set(LogData entry, Func<MSoundData, iSound?> replay)
    {
        speakerName.Value = entry.name;
        speakerName.Node.Parent!.ActiveSelf = entry.name.Length > 0;
        talkerRuby.Value = CharaNameReplacer.RubyOf(entry.name);
        text.Value = entry.text;
        choiceSign.ActiveSelf = entry.type == LogType.Choice;
        btnVoice.Node.ActiveSelf = entry.mSoundData is not null;
        btnVoice.Changed.Subscribe(_ => Light(replay(entry.mSoundData!))).AddTo(this);
        if (entry.type == LogType.Subtitle || entry.chara.Length == 0 || exceptionalNameList.Contains(entry.name))
            return;
        // If the window closes while the face is loading, a routine of this row would stop, so it runs on its own.
        Routine.Start(ADV.Utility.TryParse(entry.chara, out var heroine)
            ? FacialManager.Instance.LoadIcon(heroine, entry.tag, ShowFace)
            : FacialManager.Instance.LoadIcon(entry.chara, entry.tag, ShowFace));
    }

    void ShowFace(Texture? face)
    {
        if (face is null || !IsAlive)
            return;
        faceIcon.Texture = face;
        faceIcon.Node.Parent!.ActiveSelf = true;
    }

    void Light(iSound? voice)
    {
        playing = voice;
        btnVoice.SetQuietly(voice is not null);
        voice?.OnStop += () =>
        {
            if (IsAlive && playing == voice)
                btnVoice.SetQuietly(false);
        };
    }
}
