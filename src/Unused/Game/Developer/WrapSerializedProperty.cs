using System.Reflection;

namespace Nerith;

/// <summary>
/// What a field held when it was looked up. Each property reads it as one type, with a default for fields of another;
/// writing changes the copy alone, and never its type.
/// </summary>
public sealed class WrapSerializedProperty(FieldInfo? info, object? value)
{
    object? value = value;

    public bool boolValue { get => Get<bool>(false); set => Set(value); }
    public int intValue { get => Get<int>(0); set => Set(value); }
    public long longValue { get => Get<long>(0); set => Set(value); }
    public float floatValue { get => Get<float>(0); set => Set(value); }
    public double doubleValue { get => Get<double>(0); set => Set(value); }
    public string stringValue { get => Get<string>(""); set => Set(value); }
    public IDestroyable? objectReferenceValue { get => Get<IDestroyable?>(null); set => Set(value); }
    public Color colorValue { get => Get<Color>(Color.Black); set => Set(value); }
    public Vector2 vector2Value { get => Get<Vector2>(default); set => Set(value); }
    public Vector3 vector3Value { get => Get<Vector3>(default); set => Set(value); }
    public Vector4 vector4Value { get => Get<Vector4>(default); set => Set(value); }
    public Quaternion quaternionValue { get => Get<Quaternion>(Quaternion.Identity); set => Set(value); }
    public (int X, int Y) vector2IntValue { get => Get<(int X, int Y)>(default); set => Set(value); }
    public (int X, int Y, int Z) vector3IntValue { get => Get<(int X, int Y, int Z)>(default); set => Set(value); }
    public Rect rectValue { get => Get<Rect>(default); set => Set(value); }
    public (int X, int Y, int Width, int Height) rectIntValue { get => Get((0, 0, 0, 0)); set => Set(value); }

    public bool isArray => info?.FieldType.IsArray == true;

    public int arraySize
    {
        get => !isArray ? 1 : (value as Array)?.Length ?? 0;
        set { }
    }

    /// <summary>The array's element at an index. Null if the property is no array or has no such element.</summary>
    public WrapSerializedProperty? GetArrayElementAtIndex(int index) =>
        isArray && value is Array array && index >= 0 && index < array.Length ? new(null, array.GetValue(index)) : null;

    T Get<T>(T otherwise) => value is T held ? held : otherwise;

    void Set<T>(T next)
    {
        if (value is T)
            value = next;
    }
}
