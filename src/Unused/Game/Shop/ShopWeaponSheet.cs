namespace Nerith.UI.SHOP;

/// <summary>Marks the panel of a weapon in a shop's template. It has no behaviour.</summary>
public sealed class ShopWeaponSheet : Component;
