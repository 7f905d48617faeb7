namespace Nerith.Engine;

/// <summary>One of the two files that a particle effect is made of.</summary>
public abstract class EffectFile;
