using Nerith.Api.DataUserStamina;

namespace Nerith.Server;

/// <summary>
/// A player's stamina. It comes back point by point up to its maximum; what is bought or given may stand above that.
/// </summary>
static class StaminaRules
{
    const int SecondsAPoint = 300, Most = GameDefine.STAMINA_UPPER_LIMIT;

    [State("stamina clock")]
    sealed class StaminaClock : RefillClock;

    /// <summary>Adds the stamina that has come back by now to the player's record.</summary>
    public static void RecoverStamina(this Player player)
    {
        var clock = player.State<StaminaClock>();
        var now = player.Realm.Now;
        var stamina = player.User.Stamina ??= new Stamina();
        stamina.Stamina_ += clock.Refill(now, stamina.StaminaMax - stamina.Stamina_, SecondsAPoint);
        stamina.StaminaRecoverySpecifiedTime = SecondsAPoint;
        var missing = stamina.StaminaMax - stamina.Stamina_;
        stamina.StaminaRecoveryTime = clock.SecondsTo(Math.Min(missing, 1), now, SecondsAPoint);
        stamina.StaminaRecoveryMaxTime = clock.SecondsTo(missing, now, SecondsAPoint);
    }

    public static void AddStamina(this Player player, int points)
    {
        var stamina = player.User.Stamina;
        stamina.Stamina_ += Math.Clamp(Most - stamina.Stamina_, 0, points);
        player.RecoverStamina();
    }

    /// <summary>Fills the stamina up at a new level. While levels come quickly, nobody has to wait.</summary>
    [Listener]
    static void Refresh(Player player, PlayerLevelReached news) =>
        player.AddStamina(Math.Max(0, player.User.Stamina.StaminaMax - player.User.Stamina.Stamina_));

    public static void RequireStamina(this Player player, int points)
    {
        if (player.User.Stamina.Stamina_ < points)
            throw new GameError(Battles.Refused, Refusals.TooLittleStamina);
    }

    public static void SpendStamina(this Player player, int points)
    {
        player.RequireStamina(points);
        player.User.Stamina.Stamina_ -= points;
        player.RecoverStamina();
    }

    /// <summary>
    /// Adds stamina that is sold in portions. The last portion may go beyond the limit; the call fails if one would
    /// bring nothing.
    /// </summary>
    public static void BuyStamina(this Player player, int portions, int each)
    {
        var points = player.Times(portions, each);
        if (each <= 0 || points - each >= Most - player.User.Stamina.Stamina_)
            throw new GameError(ErrorCode.InvalidInventoryOperation, Refusals.StaminaFull);
        player.AddStamina(points);
    }
}
