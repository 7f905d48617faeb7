namespace Nerith.Engine.Tests;

/// <summary>Tests that use the engine's world run one after the other.</summary>
[CollectionDefinition("World")]
public sealed class World;
