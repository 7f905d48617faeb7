using System.Collections;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Nerith.Server.Tests;

/// <summary>Variants of a request, each with one field that no honest game would send so.</summary>
static class Mutations
{
    const int Many = 1000;

    static readonly int[] numbers = [0, -1, 1, 2, 99, 100_000, int.MaxValue, int.MaxValue / 2 + 1, int.MinValue];

    static readonly string[] texts =
        ["", "0", new('あ', 5000), "\0", "\u202E<size=999>x", "' OR 1=1 --", "{0}%s\\", "../../players.db", "\uD83D\uDC69\u200D\uD83D\uDE80"];

    static readonly object absent = new();

    /// <param name="ids">Numbers that mean something to the server, such as what other players own.</param>
    /// <param name="codes">Follow codes.</param>
    public static IEnumerable<T> Of<T>(T request, IReadOnlyCollection<int> ids, IReadOnlyCollection<string> codes) where T : IMessage
    {
        foreach (var field in request.Descriptor.Fields.InFieldNumberOrder())
        {
            var honest = field.Accessor.GetValue(request);
            foreach (var value in field.IsRepeated ? Lists(field, (IList)honest) : Values(field, honest))
            {
                var mutant = Copy(request);
                if (value == absent)
                    field.Accessor.Clear(mutant);
                else if (!field.IsRepeated)
                    field.Accessor.SetValue(mutant, value);
                else
                    Fill((IList)field.Accessor.GetValue(mutant), (IEnumerable)value);
                yield return mutant;
            }
        }

        IEnumerable<object> Values(FieldDescriptor field, object? honest) => field.FieldType switch
        {
            FieldType.Bool => [honest is false],
            FieldType.String => texts.Concat(codes),
            FieldType.Message => honest is null ? [] : [absent, .. Of((IMessage)honest, ids, codes)],
            FieldType.Int32 => numbers.Concat(ids).Cast<object>(),
            _ => numbers.Select(static number => (object)(long)number).Append(long.MinValue).Append(long.MaxValue)
        };

        IEnumerable<IEnumerable> Lists(FieldDescriptor field, IList honest)
        {
            var all = honest.Cast<object>().ToList();
            yield return Array.Empty<object>();
            if (all.Count == 0)
                all.Add(field.FieldType == FieldType.Message ? field.MessageType.Parser.ParseFrom([]) : 1);
            yield return all.Concat(all);
            yield return all.Append(all[0]);
            yield return all.Skip(1);
            yield return Enumerable.Repeat(all[0], Many);
            foreach (var value in Values(field, all[0]).Where(static value => value != absent))
                yield return all.Skip(1).Prepend(value);
        }
    }

    static T Copy<T>(T message) where T : IMessage => (T)message.Descriptor.Parser.ParseFrom(message.ToByteArray());

    static void Fill(IList list, IEnumerable values)
    {
        list.Clear();
        foreach (var value in values)
            list.Add(value);
    }
}
