namespace Nerith.HeartScope;

/// <summary>A mark that a template may put on a facet which is being released; it has no behaviour.</summary>
public sealed class HeartScopeHexRelease : Component;
