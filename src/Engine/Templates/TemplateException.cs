namespace Nerith.Engine;

/// <summary>An authored file that cannot be read, with everything that is wrong in it.</summary>
public sealed class TemplateException(IReadOnlyList<string> faults) : Exception(string.Join('\n', faults))
{
    internal TemplateException(Place place, string fault) : this([$"{place}: {fault}"]) { }

    public IReadOnlyList<string> Faults { get; } = faults;
}
