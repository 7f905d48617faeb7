using System.Globalization;
using Nerith.Api.DataUserBattle;

namespace Nerith.Rules;

/// <summary>
/// The text that the game signs at the end of a battle. It holds more than the message of the end; the server knows all
/// of it.
/// </summary>
public static class BattleSignature
{
    /// <param name="otherPlayer">The follow code of the helper, of the rival, or of the player who has found the
    /// raid.</param>
    /// <param name="result">How the battle ended; in a raid, the damage.</param>
    public static string Text(string? otherPlayer, int deckPower, int result, MissionResult? missions, int seed)
    {
        var met = missions is null ? "0,0,0" : string.Join(',', missions.IsMissionClearList.Select(Number));
        return string.Join('-', otherPlayer, Number(deckPower), Number(result), met, Number(seed));
    }

    /// <summary>
    /// Writes a number alike on every machine. In some languages, the minus sign is another character.
    /// </summary>
    static string Number(int value) => value.ToString(CultureInfo.InvariantCulture);
}
