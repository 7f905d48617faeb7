namespace Nerith.Robot;

/// <summary>Lets a test, or all of a class, pass through things that are not built yet, each named by words of its warning.</summary>
[AttributeUsage(AttributeTargets.Method | AttributeTargets.Class)]
public sealed class PassesUnbuiltAttribute(params string[] words) : Attribute
{
    public IReadOnlyList<string> Words => words;
}
