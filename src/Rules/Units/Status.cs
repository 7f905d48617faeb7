namespace Nerith.Rules;

/// <summary>What a weapon adds to each status, in points and in thousandths. Every read asks the weapon anew.</summary>
public sealed class Status(Status.Context context)
{
    public sealed record Context(Func<eStatusType, int> FuncGetStatus, Func<eStatusType, float> FuncGetStatusRate);

    public int GetStatus(eStatusType type) => context.FuncGetStatus(type);

    public float GetStatusRate(eStatusType type) => context.FuncGetStatusRate(type);

    public int Hp => GetStatus(eStatusType.MaxHP);
    public int Atk => GetStatus(eStatusType.PATK);
    public int Int => GetStatus(eStatusType.MATK);
    public int Def => GetStatus(eStatusType.PDEF);
    public int Mgr => GetStatus(eStatusType.MDEF);
    public int Agi => GetStatus(eStatusType.SPD);
    public float CRI => GetStatus(eStatusType.CTR);
    public float CD => GetStatus(eStatusType.CDAM);
    public int Sp => GetStatus(eStatusType.ISP);
    public int Sp_Resilience => GetStatus(eStatusType.RSP);
    public int SleepImmunity => GetStatus(eStatusType.Sleep);
    public int PoisonImmunity => GetStatus(eStatusType.Poison);
    public int StanImmunity => GetStatus(eStatusType.Stun);
    public int FreezeImmunity => GetStatus(eStatusType.Freeze);
    public int BurnImmunity => GetStatus(eStatusType.Burn);
    public int RImmunity => GetStatus(eStatusType.Fire);
    public int BImmunity => GetStatus(eStatusType.Water);
    public int YImmunity => GetStatus(eStatusType.Earth);
    public int GImmunity => GetStatus(eStatusType.Wind);

    public float HpRate => GetStatusRate(eStatusType.MaxHP);
    public float AtkRate => GetStatusRate(eStatusType.PATK);
    public float IntRate => GetStatusRate(eStatusType.MATK);
    public float DefRate => GetStatusRate(eStatusType.PDEF);
    public float MgrRate => GetStatusRate(eStatusType.MDEF);
    public float AgiRate => GetStatusRate(eStatusType.SPD);
    public float CRIRate => GetStatusRate(eStatusType.CTR);
    public float CDRate => GetStatusRate(eStatusType.CDAM);
    public float SpRate => GetStatusRate(eStatusType.ISP);
    public float Sp_ResilienceRate => GetStatusRate(eStatusType.RSP);
    public float SleepImmunityRate => GetStatusRate(eStatusType.Sleep);
    public float PoisonImmunityRate => GetStatusRate(eStatusType.Poison);
    public float StanImmunityRate => GetStatusRate(eStatusType.Stun);
    public float FreezeImmunityRate => GetStatusRate(eStatusType.Freeze);
    public float BurnImmunityRate => GetStatusRate(eStatusType.Burn);
    public float RImmunityRate => GetStatusRate(eStatusType.Fire);
    public float BImmunityRate => GetStatusRate(eStatusType.Water);
    public float YImmunityRate => GetStatusRate(eStatusType.Earth);
    public float GImmunityRate => GetStatusRate(eStatusType.Wind);
}
