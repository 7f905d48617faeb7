namespace Nerith.Battle;

public sealed partial class BattleContext
{
    /// <summary>The bodies of each side, in the order of their slots.</summary>
    public List<BattleCharacter> Friends { get; } = [];

    public List<BattleCharacter> Enemies { get; } = [];

    public BattleCharacter? Assist { get; set; }

    /// <summary>Both sides, without the assist.</summary>
    public IEnumerable<BattleCharacter> Characters => Friends.Concat(Enemies);

    /// <summary>Lets a waiting shot take the camera over.</summary>
    public Action? CreateWaitObject { get; set; }

    public BattleCharacter? GetCharacter(ICharacterStatus? status) =>
        Characters.Append(Assist).FirstOrDefault(character => character is { IsAlive: true } && character.Status == status);
}
