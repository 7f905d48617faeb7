/*
 * Pairs a shader name with a value and writes it to the shader globals only when needed. Setters
 * go through Change, which raises the dirty mark; Update then calls the subclass's SetProperty and
 * clears it. A value set between two updates reaches no shader until the second.
 */
namespace Nerith.General;

/// <summary>A value for all shaders, which is only passed on after a change.</summary>
[AuthoredRecord]
public abstract class PropertyData
{
    [Authored] public string ReferenceName { get; set; } = "";

    public bool IsDirty { get; set; } = true;

    public void Update()
    {
        if (IsDirty)
            SetProperty();
        IsDirty = false;
    }

    protected abstract void SetProperty();

    protected void Change<T>(ref T held, T value)
    {
        // The mark is only raised here, so setting 1, 2 and 1 again before an update still causes
        // one write.
        IsDirty |= !EqualityComparer<T>.Default.Equals(held, value);
        held = value;
    }
}

public class FloatPropertyData : PropertyData
{
    [Authored] public float Value { get => Limited(field); set => Change(ref field, value); }

    protected virtual float Limited(float value) => value;

    protected override void SetProperty() => Shader.Globals.Set(ReferenceName, Value);
}

public sealed class RangePropertyData : FloatPropertyData
{
    [Authored] public float Min { get; set; }
    [Authored] public float Max { get; set; }

    /// <summary>
    /// Applied on reading: with a range of 0 to 1, a 3 is held as 3 but sent as 1.
    /// </summary>
    protected override float Limited(float value) => Math.Clamp(value, Min, Max);
}

public sealed class ColorPropertyData : PropertyData
{
    [Authored] public Color Value { get; set => Change(ref field, value); } = Color.White;

    protected override void SetProperty() => Shader.Globals.Set(ReferenceName, Value);
}

public sealed class TexturePropertyData : PropertyData
{
    [Authored] public Texture? Value { get; set => Change(ref field, value); }

    protected override void SetProperty() => Shader.Globals.Set(ReferenceName, Value);
}
