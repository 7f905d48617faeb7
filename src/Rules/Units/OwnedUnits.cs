using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserInventory;

namespace Nerith.Rules;

/// <summary>
/// All that one player can put into a party. What the player does not own is an empty unit, which adds nothing.
/// </summary>
public sealed class OwnedUnits(
    MasterTables master,
    IEnumerable<TUserCharacterInventory> characters,
    IEnumerable<TUserCardInventory> cards,
    IEnumerable<TUserWeaponInventory> weapons)
{
    public MasterTables Master => master;

    /// <summary>The characters who have joined the player, without those of whom there are only pieces.</summary>
    public IEnumerable<TUserCharacterInventory> Characters => characters.Where(static owned => owned.GetAt != "");

    public IEnumerable<TUserCardInventory> Cards => cards;

    public IEnumerable<TUserWeaponInventory> Weapons => weapons;

    public OwnedCharacter Character(int characterId) =>
        new(master, characters.FirstOrDefault(owned => owned.CharacterId == characterId));

    public OwnedCard Card(int cardId) => new(master, cards.FirstOrDefault(owned => owned.CardId == cardId));

    /// <summary>A weapon by the id of its record, because the player can have several of a kind.</summary>
    public OwnedWeapon Weapon(int inventoryId) => new(master, weapons.FirstOrDefault(owned => owned.Id == inventoryId));

    /// <summary>The stars that the player's character has by now; 0 for one that the player does not own.</summary>
    public int RarityOf(int characterId) => Character(characterId).Record?.Rare ?? 0;

    /// <summary>The kind of weapon that a character fights with.</summary>
    public eWeaponType WeaponTypeOf(int characterId) =>
        (eWeaponType)(master.Find<MHeroine>(master.Find<MCharacter>(characterId)?.HeroineId ?? 0)?.WeaponType ?? 0);

    public eWeaponType WeaponTypeOf(TUserWeaponInventory weapon) =>
        (eWeaponType)(master.Find<MWeapon>(weapon.WeaponId)?.WeaponType ?? 0);

    public DeckUnit Unit(Deck row) => new(this, row);

    /// <summary>The combat power of a party.</summary>
    public int Power(IEnumerable<Deck> rows) => rows.Sum(row => Unit(row).Power);
}

/// <summary>A character as the player has raised it.</summary>
public sealed class OwnedCharacter(MasterTables master, TUserCharacterInventory? record) : ICharacterUnit
{
    readonly MCharacter? row = master.Find<MCharacter>(record?.CharacterId ?? 0);

    public TUserCharacterInventory? Record => record;
    public UnitStatus Block => field ??= UnitStatus.Of(row, record?.Level ?? 0) + UnitStatus.OfBoard(record);
    public float Immunity => row?.ImmunityRate ?? 0;
    public int Sp => row?.Sp ?? 0;
}

/// <summary>A card as the player has raised it.</summary>
public sealed class OwnedCard(MasterTables master, TUserCardInventory? record) : ICardUnit
{
    readonly MCard? row = master.Find<MCard>(record?.CardId ?? 0);

    public TUserCardInventory? Record => record;
    public UnitStatus Block => field ??= UnitStatus.Of(row, record?.Level ?? 0);
    public float Immunity => row?.ImmunityRate ?? 0;
}

/// <summary>A weapon of the player. Only the options that its level has opened count.</summary>
public sealed class OwnedWeapon(MasterTables master, TUserWeaponInventory? record) : IWeaponUnit
{
    public TUserWeaponInventory? Record => record;

    public Status? Status { get; } = record is null ? null : Sum(StatusesOf(master, record, isSealed: true));

    /// <summary>The two main statuses, then the options. If sealed, only the options that are open.</summary>
    public static IWeaponStatus[] StatusesOf(MasterTables master, TUserWeaponInventory weapon, bool isSealed)
    {
        var row = master.Find<MWeapon>(weapon.WeaponId) ?? new();
        var maxLevel = GameDefine.GetWeaponMaxLevel(Math.Max(row.Rare, 1));
        OptionStatus[] options =
        [
            new(master, weapon.WeaponOptionLotId1, weapon.WeaponOptionRank1),
            new(master, weapon.WeaponOptionLotId2, weapon.WeaponOptionRank2),
            new(master, weapon.WeaponOptionLotId3, weapon.WeaponOptionRank3)
        ];
        return
        [
            new MainStatus(master, row.WeaponMainStatusId1, weapon.Level, maxLevel),
            new MainStatus(master, row.WeaponMainStatusId2, weapon.Level, maxLevel),
            .. options.Where((_, index) => !isSealed || WeaponStatuses.IsOptionOpen(index, weapon.Level))
        ];
    }

    static Status Sum(IWeaponStatus[] statuses) => new(new Status.Context(statuses.Points, statuses.Rate));
}
