using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Nerith.Networking;

/// <summary>
/// Protobuf reads nearly any bytes as nearly any message and keeps what it does not know. That lets old games talk to
/// new servers, but it would also take one message for another; so the fields must at least have their own form.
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
