namespace Nerith.UI.SHOP;

/// <summary>Marks a weapon's sheet in a shop's template; it has no behaviour.</summary>
public sealed class ShopWeaponSheet : Component;
