using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace Nerith.Engine;

/// <summary>The name of a value that shaders read, such as "_MainTex", resolved to a number once.</summary>
public readonly record struct ShaderName(int Id)
{
    static readonly ConcurrentDictionary<string, int> ids = new();
    static int last;

    public static implicit operator ShaderName(string name) =>
        new(ids.GetOrAdd(name, static _ => Interlocked.Increment(ref last)));
}

/// <summary>
/// A value for shaders. Numbers, vectors and colours are one kind, of which a shader takes as many components as it
/// declares. Textures, arrays and matrices are objects.
/// </summary>
readonly record struct ShaderValue(Vector4 Vector, object? Object = null);

/// <summary>Sets named values for shaders.</summary>
public abstract class ShaderInput
{
    public void Set(ShaderName name, float value) => Put(name.Id, new(new(value, 0, 0, 0)));

    public void Set(ShaderName name, Vector2 value) => Put(name.Id, new(new(value, 0, 0)));

    public void Set(ShaderName name, Vector3 value) => Put(name.Id, new(new(value, 0)));

    public void Set(ShaderName name, Vector4 value) => Put(name.Id, new(value));

    public void Set(ShaderName name, Color value) => Put(name.Id, new(value.ToVector()));

    public void Set(ShaderName name, Matrix4x4 value) => Put(name.Id, new(default, value));

    /// <summary>Sets a texture; null is white.</summary>
    public void Set(ShaderName name, Texture? value) => Put(name.Id, new(default, value));

    /// <summary>Sets an array. The shader reads its numbers at the time of each drawing.</summary>
    public void Set(ShaderName name, float[] values) => Put(name.Id, new(default, values));

    public void Set(ShaderName name, Vector4[] values) => Put(name.Id, new(default, values));

    private protected abstract void Put(int id, in ShaderValue value);
}

/// <summary>
/// Named values for shaders: those of a material, of one renderer, or, in <see cref="Shader.Globals"/>, for all.
/// </summary>
public class ShaderValues : ShaderInput
{
    readonly Dictionary<int, ShaderValue> values = [];

    public float GetFloat(ShaderName name) => Find(name).Vector.X;

    public Vector4 GetVector(ShaderName name) => Find(name).Vector;

    public Color GetColor(ShaderName name)
    {
        var value = Find(name).Vector;
        return new(value.X, value.Y, value.Z, value.W);
    }

    public Texture? GetTexture(ShaderName name) => Find(name).Object as Texture;

    /// <summary>Removes a value, so that the material, the globals or the shader's default is used instead.</summary>
    public void Unset(ShaderName name) => values.Remove(name.Id);

    public void Clear() => values.Clear();

    public void CopyFrom(ShaderValues other)
    {
        foreach (var (id, value) in other.values)
            values[id] = value;
    }

    internal bool TryGet(int id, [MaybeNullWhen(false)] out ShaderValue value) => values.TryGetValue(id, out value);

    internal void Take(int id, in ShaderValue value) => values[id] = value;

    private protected override void Put(int id, in ShaderValue value) => values[id] = value;

    private protected virtual ShaderValue Find(ShaderName name) => values.GetValueOrDefault(name.Id);
}
