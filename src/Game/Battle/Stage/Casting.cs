/*
 * Passes visibility and reset calls on to each character of a sequence in turn, and keeps no state
 * of its own, so an empty sequence changes nothing.
 */
namespace Nerith.Battle;

/// <summary>Shows, hides and places characters for a shot.</summary>
static class Casting
{
    public static void Show(this IEnumerable<IBattleCharacter> characters, bool areSeen = true)
    {
        foreach (var character in characters)
            character.Show(areSeen);
    }

    public static void ShowOnly(this IEnumerable<IBattleCharacter> characters, IBattleCharacter seen)
    {
        // Characters are compared by reference: if the seen one is not in the sequence, it gets no
        // call and all the others are hidden.
        foreach (var character in characters)
            character.Show(character == seen);
    }

    public static void Reseat(this IEnumerable<IBattleCharacter> characters)
    {
        foreach (var character in characters)
        {
            character.ResetPositionAndRotation(true);
            character.ResetFacialAnimation();
        }
    }
}
