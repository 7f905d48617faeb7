using System.Diagnostics.CodeAnalysis;

namespace Nerith.Engine;

/// <summary>A value of an image effect that a volume may set, or leave to volumes of lower priority.</summary>
[AuthoredRecord]
public abstract class Setting
{
    /// <summary>Whether the volume sets the value.</summary>
    [Authored] public bool IsSet { get; set; }

    internal abstract void Copy(Setting from);

    internal abstract void Blend(Setting towards, float weight);
}

/// <inheritdoc/>
public sealed class Setting<T> : Setting, IParsable<Setting<T>>
{
    [Authored] public T Value { get; set; } = default!;

    public static implicit operator Setting<T>(T value) => new() { Value = value };

    /// <summary>Reads a value from a template, which also marks it as set.</summary>
    public static Setting<T> Parse(string text, IFormatProvider? provider) =>
        new() { Value = (T)AuthoredText.Read(typeof(T), text), IsSet = true };

    public static bool TryParse([NotNullWhen(true)] string? text, IFormatProvider? provider,
        [MaybeNullWhen(false)] out Setting<T> result) =>
        throw new NotSupportedException("Templates say what is wrong with a text; see Parse.");

    internal override void Copy(Setting from) => Value = ((Setting<T>)from).Value;

    internal override void Blend(Setting towards, float weight)
    {
        var other = (Setting<T>)towards;
        switch (this, other)
        {
            case (Setting<float> a, Setting<float> b): a.Value = float.Lerp(a.Value, b.Value, weight); break;
            case (Setting<Vector4> a, Setting<Vector4> b): a.Value = Vector4.Lerp(a.Value, b.Value, weight); break;
            case (Setting<Color> a, Setting<Color> b): a.Value = Color.Lerp(a.Value, b.Value, weight); break;
            // Values that cannot be mixed change at half the weight.
            default: Value = weight >= 0.5f ? other.Value : Value; break;
        }
    }
}
