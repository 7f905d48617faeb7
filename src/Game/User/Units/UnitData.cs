namespace Nerith.UI;

/// <summary>
/// What characters and support cards have in common: a level, a status that grows with it, and a bonus during their
/// event.
/// </summary>
public abstract class UnitData<T> : InventoryData<T>, IUnit where T : class
{
    protected UnitData(T? inventory) : base(inventory) { }

    protected UnitData() { }

    public int Level { get; protected set; }

    public int Rare { get; protected set; }

    /// <summary>Since level 1.</summary>
    public int Exp { get; protected set; }

    /// <summary>When the player got it; the least date when that is not known.</summary>
    public DateTime GetTime { get; protected set; }

    public abstract int Max_Level { get; }

    UnitStatus IUnit.Block => GetParam(Level);

    public int Power => GetParam(Level).Power;
    public int Hp => GetParam(Level).Hp;
    public int Agi => GetParam(Level).Agi;
    public int Atk => GetParam(Level).Atk;
    public int Def => GetParam(Level).Def;
    public int Int => GetParam(Level).Int;
    public int Mgr => GetParam(Level).Mgr;
    public float CRI => GetParam(Level).CrtRate;
    public float CD => GetParam(Level).CrtDamage;

    public abstract float Immunity { get; }
    public float RImmunity => Immunity;
    public float BImmunity => Immunity;
    public float YImmunity => Immunity;
    public float GImmunity => Immunity;
    public float StanImmunity => Immunity;
    public float FreezeImmunity => Immunity;
    public float SleepImmunity => Immunity;
    public float PoisonImmunity => Immunity;
    public float BurnImmunity => Immunity;

    /// <summary>The bonus in percent while its event is open, else 0.</summary>
    public int SpecialEventRate => GetSpecialEventRate();

    /// <summary>The unit's event and its rate there; null without a master row.</summary>
    protected abstract (int EventId, int Rate)? Special { get; }

    public abstract UnitStatus GetParam(int level);

    /// <summary>Where it would stand with so much more experience.</summary>
    public abstract (int Level, int Floor, int Next) CalcExp(int addExp);

    public bool IsCurrentEvent(int eventId) => LocalUser.Instance.EventList.Contains(eventId);

    public int GetSpecialEventRate() =>
        Special is var (eventId, rate) && IsCurrentEvent(eventId) ? rate - EventBonus.PlainRate : 0;

    public int GetSpecialRate(int eventId) => Special is var (own, rate) && own == eventId ? rate : 0;

    public override IDisposable SetLock(bool isLock) =>
        throw new NotImplementedException($"Only weapons can be locked, not a {GetType().Name}.");
}
