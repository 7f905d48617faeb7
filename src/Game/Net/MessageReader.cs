using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Nerith.Networking;

/// <summary>
/// Parses messages of the server. Protobuf reads nearly any bytes as nearly any message and ignores unknown fields, so
/// that old games can talk to new servers. To notice a wrong message all the same, the known fields must have their own
/// wire type.
/// </summary>
static class MessageReader
{
    public static T Read<T>(byte[] bytes, MessageParser<T> parser) where T : IMessage<T>
    {
        var message = parser.ParseFrom(bytes);
        var input = new CodedInputStream(bytes);
        for (uint tag; (tag = input.ReadTag()) != 0; input.SkipLastField())
            if (message.Descriptor.FindFieldByNumber(WireFormat.GetTagFieldNumber(tag)) is { } field
                && !CanCarry(WireFormat.GetTagWireType(tag), field))
                throw new InvalidDataException($"This is not a {message.Descriptor.FullName}: \"{field.Name}\" has another form.");
        return message;
    }

    static bool CanCarry(WireFormat.WireType form, FieldDescriptor field)
    {
        var own = field.FieldType switch
        {
            FieldType.String or FieldType.Bytes or FieldType.Message => WireFormat.WireType.LengthDelimited,
            FieldType.Float => WireFormat.WireType.Fixed32,
            _ => WireFormat.WireType.Varint
        };
        // Lists of numbers also come as one run.
        return form == own || field.IsRepeated && form == WireFormat.WireType.LengthDelimited;
    }
}
