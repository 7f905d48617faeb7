namespace Nerith.Battle;

public sealed class CharacterTracker : ICharacterTracker
{
    readonly HashSet<ICharacterStatus> characters = [];

    public void AddCharacter(ICharacterStatus character) => characters.Add(character);

    public bool IsUsed(ICharacterStatus character) => characters.Contains(character);
}
