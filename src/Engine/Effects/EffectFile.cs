namespace Nerith.Engine;

/// <summary>The base of the two files of a particle effect.</summary>
public abstract class EffectFile;
