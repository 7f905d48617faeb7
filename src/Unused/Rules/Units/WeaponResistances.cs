/*
 * Gives named properties to values that Status keeps by eStatusType. Names ending in Immunity read
 * the int from GetStatus, and those ending in Rate read the float from GetStatusRate. Nothing is
 * stored, so a property asks the Status again at each access.
 */
namespace Nerith.Rules;

/// <summary>What a weapon adds to resistances and in rates, by name. The game asks by <see cref="eStatusType"/>.</summary>
public static class WeaponResistances
{
    extension(Status status)
    {
        public int SleepImmunity => status.GetStatus(eStatusType.Sleep);
        public int PoisonImmunity => status.GetStatus(eStatusType.Poison);
        // Stan in these names is the Stun of eStatusType.
        public int StanImmunity => status.GetStatus(eStatusType.Stun);
        public int FreezeImmunity => status.GetStatus(eStatusType.Freeze);
        public int BurnImmunity => status.GetStatus(eStatusType.Burn);
        // The letters R, B, Y and G stand for Fire, Water, Earth and Wind, here and in the rates
        // below.
        public int RImmunity => status.GetStatus(eStatusType.Fire);
        public int BImmunity => status.GetStatus(eStatusType.Water);
        public int YImmunity => status.GetStatus(eStatusType.Earth);
        public int GImmunity => status.GetStatus(eStatusType.Wind);
        public float HpRate => status.GetStatusRate(eStatusType.MaxHP);
        // Atk and Int read the attack parameters PATK and MATK; Def and Mgr below read the
        // matching defences, PDEF and MDEF.
        public float AtkRate => status.GetStatusRate(eStatusType.PATK);
        public float IntRate => status.GetStatusRate(eStatusType.MATK);
        public float DefRate => status.GetStatusRate(eStatusType.PDEF);
        public float MgrRate => status.GetStatusRate(eStatusType.MDEF);
        public float AgiRate => status.GetStatusRate(eStatusType.SPD);
        // SpRate reads ISP, while Sp_ResilienceRate reads RSP; they are separate parameters and
        // must not be swapped.
        public float SpRate => status.GetStatusRate(eStatusType.ISP);
        public float Sp_ResilienceRate => status.GetStatusRate(eStatusType.RSP);
        // The same type as SleepImmunity, but read as a rate; the two values come from different
        // methods and are not interchangeable.
        public float SleepImmunityRate => status.GetStatusRate(eStatusType.Sleep);
        public float PoisonImmunityRate => status.GetStatusRate(eStatusType.Poison);
        public float StanImmunityRate => status.GetStatusRate(eStatusType.Stun);
        public float FreezeImmunityRate => status.GetStatusRate(eStatusType.Freeze);
        public float BurnImmunityRate => status.GetStatusRate(eStatusType.Burn);
        public float RImmunityRate => status.GetStatusRate(eStatusType.Fire);
        public float BImmunityRate => status.GetStatusRate(eStatusType.Water);
        public float YImmunityRate => status.GetStatusRate(eStatusType.Earth);
        public float GImmunityRate => status.GetStatusRate(eStatusType.Wind);
    }
}
