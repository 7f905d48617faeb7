using System.Collections;
using System.Reflection;

namespace Nerith.Engine;

/// <summary>
/// Copies trees of nodes with what is authored on them. References to something inside the tree
/// lead to its copy afterwards; all others are shared.
/// </summary>
static class Cloning
{
    /// <summary>Copies a value that may hold references; the methods that copy a type's members call it.</summary>
    public static MethodInfo ValueCopier { get; } = ((Func<object?, Dictionary<object, object>, object?>)CopyValue).Method;

    public static Scenode Copy(Scenode original) => Copy([original])[0];

    /// <summary>Copies several trees that may refer to each other.</summary>
    public static IReadOnlyList<Scenode> Copy(IReadOnlyList<Scenode> originals)
    {
        var copies = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var roots = originals.Select(original => Build(original, copies)).ToList();
        // By now the dictionary holds every node and component; copying their members adds records to it.
        foreach (var (from, to) in copies.ToList())
            if (from is Component)
                AuthoredType.Of(from.GetType()).Copy?.Invoke(from, to, copies);
        return roots;
    }

    /// <summary>Copies a record and everything that belongs to it. Whatever else it refers to is shared.</summary>
    public static T CopyRecord<T>(T original) where T : class =>
        (T)CopyValue(original, new Dictionary<object, object>(ReferenceEqualityComparer.Instance))!;

    /// <summary>
    /// Whether values of the type may hold references into the tree, so that a copy must not simply share them.
    /// </summary>
    public static bool MayHoldReferences(Type type)
    {
        if (type.IsValueType || type == typeof(string) || typeof(Delegate).IsAssignableFrom(type))
            return false;
        return type.IsInterface
            || type == typeof(object)
            || typeof(IDestroyable).IsAssignableFrom(type)
            || typeof(IList).IsAssignableFrom(type)
            || type.IsDefined(typeof(AuthoredRecordAttribute), true);
    }

    static Scenode Build(Scenode original, Dictionary<object, object> copies)
    {
        var transform = (Transform)Make(original.Transform.GetType());
        var copy = new Scenode(original.Name, transform)
        {
            Tag = original.Tag, Layer = original.Layer, ActiveSelf = original.ActiveSelf
        };
        copies[original] = copy;
        copies[original.Transform] = transform;
        foreach (var component in original.Components)
        {
            if (component == original.Transform)
                continue;
            var twin = (Component)Make(component.GetType());
            copy.Attach(twin);
            copies[component] = twin;
        }
        foreach (var child in original.Children)
            Build(child, copies).Attach(copy);
        return copy;
    }

    static object? CopyValue(object? value, Dictionary<object, object> copies)
    {
        if (value is null)
            return null;
        if (copies.TryGetValue(value, out var known))
            return known;
        switch (value)
        {
            case Array array:
                var items = Array.CreateInstance(array.GetType().GetElementType()!, array.Length);
                for (var i = 0; i < array.Length; i++)
                    items.SetValue(CopyValue(array.GetValue(i), copies), i);
                return items;
            case IList list when value.GetType().IsGenericType:
                var entries = (IList)Activator.CreateInstance(value.GetType())!;
                foreach (var entry in list)
                    entries.Add(CopyValue(entry, copies));
                return entries;
            case not IDestroyable when value.GetType().IsDefined(typeof(AuthoredRecordAttribute), true):
                var record = Make(value.GetType());
                copies[value] = record;
                AuthoredType.Of(value.GetType()).Copy?.Invoke(value, record, copies);
                return record;
            default:
                return value;
        }
    }

    static object Make(Type type) => AuthoredType.Of(type).New?.Invoke()
        ?? throw new InvalidOperationException($"{type.Name} needs a constructor without arguments to be copied.");
}
