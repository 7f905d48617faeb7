namespace Nerith.Battle;

/// <summary>What a unit is when the battle begins. Chances and resistances are in thousandths.</summary>
public sealed record CharacterData : ICharacterData
{
    public const int NoHeroine = -1;

    public int HeroineID { get; init; } = NoHeroine;
    public int CharacterID { get; init; }
    public string PrefabName { get; init; } = "";
    public string Name { get; init; } = "";
    public int Type { get; init; }
    public int SizeType { get; init; } = 1;
    public int Rarity { get; init; }
    public int Level { get; init; }
    public int DisplayLevel { get; init; }
    public int SkillLevel { get; init; }
    public int InitialMaxBreakPoint { get; init; }

    public int MaxHP { get; init; }
    public int PAttack { get; init; }
    public int MAttack { get; init; }
    public int PDefense { get; init; }
    public int MDefense { get; init; }
    public int Agility { get; init; }
    public int Critical { get; init; }
    public int CriticalDamage { get; init; }
    public int InitialSP { get; init; }
    public int IncreaseSP { get; init; }

    public int SleepRES { get; init; }
    public int PoisonRES { get; init; }
    public int StunRES { get; init; }
    public int FreezeRES { get; init; }
    public int BurnRES { get; init; }
    public int SPPoisonRES { get; init; }
    public int SealedSkillRES { get; init; }
    public int ParalyzeRES { get; init; }
    public int VoidRES { get; init; }
    public int FireRES { get; init; }
    public int WaterRES { get; init; }
    public int EarthRES { get; init; }
    public int WindRES { get; init; }
    public int RES { get; init; }

    public int LifeShares { get; init; } = 1;
    public bool IsAccentHpBar { get; init; }
    public eElementType Element { get; init; }
    public ISkillData[] Skills { get; init; } = [];
    public IWeaponData? Weapon => Weapons is [var first, ..] ? first : null;
    public IWeaponData[] Weapons { get; init; } = [];
    public IPassiveSkillData[] PassiveSkills { get; init; } = [];
    public int[] EquipCards { get; init; } = [];
    public int EnemyPassive { get; init; }
}

/// <summary>What never changes of a unit in a battle: who it is, its skills and its first parameters.</summary>
public interface ICharacterData
{
    /// <summary>The id of the character's heroine; −1 for a monster.</summary>
    int HeroineID { get; }

    /// <summary>A heroine's character id, or a monster's enemy id.</summary>
    int CharacterID { get; }

    string PrefabName { get; }
    string Name { get; }

    /// <summary>An <see cref="EnemyType"/>; 0 for a heroine.</summary>
    int Type { get; }

    /// <summary>1 small, 2 medium, 3 large.</summary>
    int SizeType { get; }

    /// <summary>A heroine's stars; 0 for a monster.</summary>
    int Rarity { get; }

    int Level { get; }
    int DisplayLevel { get; }
    int SkillLevel { get; }
    int InitialMaxBreakPoint { get; }

    /// <summary>How many parties its HP are for: the seats of a raid, or else 1.</summary>
    int LifeShares { get; }

    /// <summary>Whether it has the large bar of a boss.</summary>
    bool IsAccentHpBar { get; }

    eElementType Element { get; }
    ISkillData[] Skills { get; }
    IWeaponData? Weapon { get; }
    IWeaponData[] Weapons { get; }
    IPassiveSkillData[] PassiveSkills { get; }

    /// <summary>Card ids, 0 for an empty slot.</summary>
    int[] EquipCards { get; }

    int EnemyPassive { get; }
}

/// <summary>How important a monster is.</summary>
public enum EnemyType { Mob = 1, MiddleBoss, LargeBoss, StoryBoss }
