using System.Globalization;
using System.Reflection;
using System.Text.Json;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Nerith.Server;

/// <summary>
/// Declares that players keep records of a kind, and which of its fields tell them apart: numbers and texts.
/// </summary>
[AttributeUsage(AttributeTargets.Assembly, AllowMultiple = true)]
abstract class RecordKindAttribute(MessageDescriptor message, string[] key) : Attribute
{
    static readonly Dictionary<Type, RecordKindAttribute> declared =
        typeof(RecordKindAttribute).Assembly.GetCustomAttributes<RecordKindAttribute>()
            .ToDictionary(static kind => kind.Type);

    readonly IFieldAccessor[] fields =
        [.. key.Select(name => message.Fields.InFieldNumberOrder().Single(field => field.PropertyName == name).Accessor)];

    /// <summary>Whether the key is one number, which the server gives out.</summary>
    public bool IsNumbered { get; init; }

    /// <summary>The kind's name in the protocol, under which the records are kept.</summary>
    public string Name => message.FullName;

    Type Type => message.ClrType;

    public static RecordKindAttribute Of<T>() => declared.GetValueOrDefault(typeof(T))
        ?? throw new InvalidOperationException(
            $"Players keep no {typeof(T).Name} yet. Declare its key: [assembly: RecordKind<{typeof(T).Name}>(nameof(…))].");

    public string KeyOf(IMessage record) => Key([.. fields.Select(field => field.GetValue(record))]);

    /// <summary>Keys sort as texts, so their numbers are padded.</summary>
    public string Key(object[] values) => values.Length != fields.Length
        ? throw new ArgumentException($"The key of a {message.Name} is {string.Join(" and ", key)}.", nameof(values))
        : string.Join(' ', values.Select(static value => value is string text
            ? JsonSerializer.Serialize(text)
            : Convert.ToInt64(value, CultureInfo.InvariantCulture).ToString("D10", CultureInfo.InvariantCulture)));

    public void Number(IMessage record, Func<int> next)
    {
        if (IsNumbered && fields[0].GetValue(record) is 0)
            fields[0].SetValue(record, next());
    }
}

sealed class RecordKindAttribute<T>(params string[] key) : RecordKindAttribute(new T().Descriptor, key)
    where T : IMessage, new();
