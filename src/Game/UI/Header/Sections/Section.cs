namespace Nerith.UI;

/// <summary>The places to which the header's row of buttons leads; <see cref="MAX"/> is their number.</summary>
public enum Section { Home, GrowUp, Formation, Quest, Heroine, Shop, Gacha, MAX }
