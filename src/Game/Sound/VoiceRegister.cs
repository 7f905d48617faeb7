namespace Nerith.General;

/// <summary>Marks a figure with the heroine whose voice it has. It plays nothing by itself.</summary>
public sealed class VoiceRegister : Component
{
    const int FirstVoiceId = 503522;

    [Authored] int charaID = 1;

    public int VoiceId => FirstVoiceId + charaID - 1;

    public void Init(int character) => charaID = character;
}
