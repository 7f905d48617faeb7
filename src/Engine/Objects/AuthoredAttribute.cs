namespace Nerith.Engine;

/// <summary>
/// Marks a field or property whose value comes from a template. Copies of an object carry it over.
/// A reference whose type allows null may stay unbound; any other reference must be bound.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>
/// Marks a class whose objects belong to the one that holds them (a list entry, a clip's data):
/// a copy of the holder gets copies of them.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AuthoredRecordAttribute : Attribute;

/// <summary>
/// Marks a class whose objects are written in a file of their own, or right where they are needed, and shared by all
/// copies of whoever holds them.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AuthoredAssetAttribute : Attribute;
