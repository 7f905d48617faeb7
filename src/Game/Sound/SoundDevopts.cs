namespace Nerith.Auralis;

/// <summary>What a developer may change about the sound while the game runs.</summary>
public sealed class SoundDevopts
{
    public static SoundDevopts Instance { get; } = new();

    /// <summary>Silences the banks for the rest of the run.</summary>
    public void Disable() => SoundManager.IsEnable = false;
}
