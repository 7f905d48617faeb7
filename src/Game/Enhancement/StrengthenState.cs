namespace Nerith.UI;

/// <summary>The screen to which the enhancement portal leads on arrival.</summary>
public enum StrengthenState { None, Character = 2, Card, Weapon, WeaponCreate, List }

public enum StrengthenListCategory { Character, Card, Weapon, WeaponSell }
