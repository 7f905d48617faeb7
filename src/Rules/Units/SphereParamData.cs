using Nerith.Api.DataUserDeck;

namespace Nerith.Rules;

/// <summary>What a character has gained on the sphere board, as the server tells it.</summary>
public sealed class SphereParamData(CharacterGainSphereParam? record)
{
    readonly CharacterGainSphereParam gains = record?.Clone() ?? new();

    public int Character_ID => gains.Id;
    public int Hp => gains.Hp;
    public int Agi => gains.Agi;
    public int Atk => gains.Atk;
    public int Def => gains.Def;
    public int Int => gains.Int;
    public int Mgr => gains.Mgr;
    public float CRI => gains.CriticalRate;
    public float CD => gains.CriticalDamageRate;
    public int Sp_Resilience => gains.SpResilience;
    public int Sp => gains.Sp;
    public int RImmunity => gains.RegistAttributeFire;
    public int BImmunity => gains.RegistAttributeWater;
    public int YImmunity => gains.RegistAttributeEarth;
    public int GImmunity => gains.RegistAttributeWind;
    public int StanImmunity => gains.ImmunityStan;
    public int FreezeImmunity => gains.ImmunityFreeze;
    public int SleepImmunity => gains.ImmunitySleep;
    public int PoisonImmunity => gains.ImmunityPoison;
    public int BurnImmunity => gains.ImmunityBurn;

    /// <summary>
    /// Always 0: the board raises only the resistances to single elements and states, never all at once.
    /// </summary>
    public int Immunity => 0;
}
