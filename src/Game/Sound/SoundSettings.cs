using System.Text.Json.Nodes;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Auralis;

/// <summary>
/// How loud the player wants each kind of sound, from 0 to 1. Changes last until <see cref="LoadVolume"/> unless they
/// are saved.
/// </summary>
public sealed class SoundSettings
{
    /// <summary>Volumes are set and stored in this many steps.</summary>
    public const int Steps = 10;

    static readonly PerGame<SoundSettings> instance = new(static () => new());

    SoundSettings()
    {
        var authored = JsonNode.Parse(ResourceLoader.Load<string>("SoundSettings") ?? "{}")!;
        MasterVolume = (float?)authored["master_volume"] ?? 1;
        NeglectVoiceDuration = (float?)authored["neglect_voice_duration_sec"] ?? 60;
        LoadVolume();
    }

    public static SoundSettings Instance => instance.Value;

    /// <summary>Seconds after which a heroine complains on an outing if the player does nothing.</summary>
    public float NeglectVoiceDuration { get; }

    public float MasterVolume { get; set; }

    public float BGMVolume { get; set; }

    public float SEVolume { get; set; }

    public float VoiceVolume { get; set; }

    public void LoadVolume()
    {
        BGMVolume = Load(ePlayerPrefsType.BGMVolume);
        SEVolume = Load(ePlayerPrefsType.SEVolume);
        VoiceVolume = Load(ePlayerPrefsType.VoiceVolume);
    }

    public void SaveVolume()
    {
        Save(ePlayerPrefsType.BGMVolume, BGMVolume);
        Save(ePlayerPrefsType.SEVolume, SEVolume);
        Save(ePlayerPrefsType.VoiceVolume, VoiceVolume);
    }

    static float Load(ePlayerPrefsType key) =>
        Math.Clamp(GamePlayerPrefs.Instance.GetInt(key, Steps) / (float)Steps, 0, 1);

    static void Save(ePlayerPrefsType key, float volume) =>
        GamePlayerPrefs.Instance.SetInt(key, (int)(volume * Steps + 0.5f));
}
