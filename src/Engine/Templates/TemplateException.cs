namespace Nerith.Engine;

/// <summary>An authored file that cannot be read, with everything that is wrong in it.</summary>
public sealed class TemplateException(IReadOnlyList<string> faults) : Exception(string.Join('\n', faults))
{
    internal TemplateException(SourceLocation location, string fault) : this([$"{location}: {fault}"]) { }

    public IReadOnlyList<string> Faults { get; } = faults;
}
