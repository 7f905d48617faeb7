namespace Nerith.Auralis;

/// <summary>The sound of the game: music, effects and voices.</summary>
public static partial class SoundManager
{
    public static AudioPlayer AudioPlayer { get; } = new();
}

public sealed class AudioPlayer
{
    public void Stop(float fade) => NotBuilt.Yet("music");
}
