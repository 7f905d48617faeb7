namespace Nerith.Formats;

/// <summary>A line of an authored file, as errors name it.</summary>
public readonly record struct SourceLocation(string File, int Line)
{
    public override string ToString() => $"{File}:{Line}";
}
