using System.Reflection;

namespace Nerith;

/// <summary>Reads the fields of an object by their names, also those that nobody else sees.</summary>
public sealed class WrapSerializedObject(IDestroyable? obj)
{
    public IDestroyable? targetObject { get; } = obj;

    /// <summary>Never null: a field that does not exist has no value.</summary>
    public WrapSerializedProperty FindProperty(string propertyPath)
    {
        const BindingFlags Any = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        var field = targetObject?.GetType().GetFields(Any).FirstOrDefault(field => field.Name == propertyPath);
        return new(field, field?.GetValue(targetObject));
    }
}
