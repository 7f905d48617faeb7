using Nerith.Api.DataUserStamina;

namespace Nerith.Server;

/// <summary>Stamina comes back point by point up to its maximum. What is bought or given may stand above that.</summary>
static class StaminaRules
{
    const int SecondsAPoint = 300, Most = GameDefine.STAMINA_UPPER_LIMIT;

    /// <summary>When the points that the record shows were counted.</summary>
    [State("stamina clock")]
    sealed class StaminaClock
    {
        public long CountedAt { get; set; }
    }

    /// <summary>Brings the player's record up to the present.</summary>
    public static void RecoverStamina(this Player player)
    {
        var clock = player.State<StaminaClock>();
        var stamina = player.User.Stamina ??= new Stamina();
        var now = player.Realm.Now;
        var missing = Math.Max(0, stamina.StaminaMax - stamina.Stamina_);
        var come = (int)Math.Clamp((now - clock.CountedAt) / SecondsAPoint, 0, missing);
        stamina.Stamina_ += come;
        missing -= come;
        // Seconds that are not yet worth a point stay on the clock.
        clock.CountedAt = missing == 0 ? now : clock.CountedAt + (long)come * SecondsAPoint;
        stamina.StaminaRecoverySpecifiedTime = SecondsAPoint;
        stamina.StaminaRecoveryTime = missing == 0 ? 0 : (int)(clock.CountedAt + SecondsAPoint - now);
        stamina.StaminaRecoveryMaxTime = missing == 0 ? 0 : stamina.StaminaRecoveryTime + (missing - 1) * SecondsAPoint;
    }

    public static void AddStamina(this Player player, int points)
    {
        var stamina = player.User.Stamina;
        stamina.Stamina_ += Math.Clamp(Most - stamina.Stamina_, 0, points);
        player.RecoverStamina();
    }

    /// <summary>Takes nothing when she has too little.</summary>
    public static bool TrySpendStamina(this Player player, int points)
    {
        if (player.User.Stamina.Stamina_ < points)
            return false;
        player.User.Stamina.Stamina_ -= points;
        player.RecoverStamina();
        return true;
    }

    /// <summary>Stamina that is paid for by the portion. The last may spill over; the call fails if one would bring nothing.</summary>
    public static void BuyStamina(this Player player, int portions, int each)
    {
        var points = player.Times(portions, each);
        if (each <= 0 || points - each >= Most - player.User.Stamina.Stamina_)
            throw new GameError(ErrorCode.InvalidInventoryOperation, "これ以上スタミナを回復できません");
        player.AddStamina(points);
    }
}
