namespace Nerith.Rules;

/// <summary>A character or a card, as far as the sums of a party need to know it.</summary>
public interface IUnit
{
    /// <summary>Its statuses at its present level.</summary>
    UnitStatus Block { get; }

    /// <summary>The unit's one resistance against everything, in thousandths.</summary>
    float Immunity { get; }
}

/// <summary>A character in a deck, owned or lent.</summary>
public interface ICharacterUnit : IUnit
{
    /// <summary>The SP with which the character's skills begin a battle.</summary>
    int Sp { get; }
}

/// <summary>A card in a deck, owned or lent.</summary>
public interface ICardUnit : IUnit;

/// <summary>A weapon in a deck, owned or lent.</summary>
public interface IWeaponUnit
{
    /// <summary>The unit's statuses; null for an empty slot.</summary>
    Status? Status { get; }
}
