using Google.Protobuf.Reflection;
using Nerith.Formats;
using Nerith.Master;

namespace Nerith.Makers.Tests;

/// <summary>
/// Players' records, master files and answers on their way are bytes that know fields only by number and type. Whoever
/// changes one in a .proto file changes writer and reader at once, and only what was written before is misread.
/// </summary>
public sealed class SchemaTests
{
    static readonly string list = Path.Combine(ContentFolder.Path, "..", "src", "Protocol", "fields.txt");

    [Fact]
    public void Every_field_keeps_its_number_and_its_type()
    {
        var frozen = File.ReadLines(list).Where(static line => line != "" && !line.StartsWith('#')).ToHashSet();
        var present = typeof(MasterData0).Assembly.GetTypes()
            .Select(static type => type.GetProperty("Descriptor")?.GetValue(null)).OfType<FileDescriptor>()
            .SelectMany(static file => file.MessageTypes.SelectMany(Fields).Concat(file.EnumTypes.SelectMany(Values)))
            .ToHashSet();
        var lost = frozen.Except(present).ToList();
        var added = present.Except(frozen).ToList();
        Assert.True(lost.Count == 0, "Stored players and other versions of the game rely on these fields. Write them as they were, and give "
            + "what is new a field of its own. Never change or remove their lines in src/Protocol/fields.txt:\n"
                + string.Join('\n', lost));
        Assert.True(added.Count == 0, "These fields are new. Add their lines to src/Protocol/fields.txt, beside those of their message; "
            + "from then on they stay as they are:\n" + string.Join('\n', added));
    }

    static IEnumerable<string> Fields(MessageDescriptor message) => message.Fields.InFieldNumberOrder()
        .Select(field => $"{message.FullName}.{field.Name} = {field.FieldNumber} {TypeOf(field)}")
        .Concat(message.NestedTypes.Where(static inner => !IsMapEntry(inner)).SelectMany(Fields))
        .Concat(message.EnumTypes.SelectMany(Values));

    static IEnumerable<string> Values(EnumDescriptor choice) =>
        choice.Values.Select(value => $"{choice.FullName}.{value.Name} = {value.Number}");

    static string TypeOf(FieldDescriptor field) => field switch
    {
        { IsMap: true } => $"map {Single(field.MessageType.FindFieldByNumber(1))} {Single(field.MessageType.FindFieldByNumber(2))}",
        { IsRepeated: true } => $"repeated {Single(field)}",
        _ => Single(field)
    };

    static string Single(FieldDescriptor field) => field.FieldType switch
    {
        FieldType.Message => field.MessageType.FullName,
        FieldType.Enum => field.EnumType.FullName,
        var type => $"{type}".ToLowerInvariant()
    };

    static bool IsMapEntry(MessageDescriptor message) => message.GetOptions()?.MapEntry == true;
}
