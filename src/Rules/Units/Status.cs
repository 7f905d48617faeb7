/*
 * Gives named access to a weapon's statuses through two lookup functions, one for points and one
 * for rates, and keeps no numbers itself.
 */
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
    /// <summary>
    /// Whole points despite the float; StatusRateUtil divides them by 10 before adding the rate
    /// below, so 50 points and a rate of 2 make 7.
    /// </summary>
    public float CRI => GetStatus(eStatusType.CTR);
    public float CD => GetStatus(eStatusType.CDAM);
    public int Sp => GetStatus(eStatusType.ISP);
    public int Sp_Resilience => GetStatus(eStatusType.RSP);

    public float CRIRate => GetStatusRate(eStatusType.CTR);
    public float CDRate => GetStatusRate(eStatusType.CDAM);
}
