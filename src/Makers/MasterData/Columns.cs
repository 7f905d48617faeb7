using System.Collections;
using System.Globalization;
using System.IO.Enumeration;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Nerith.Battle;
using Nerith.Makers.MasterData.Text;

namespace Nerith.Makers.MasterData;

/// <summary>
/// Converts a row's cells to the fields of a message. The sheet "columns" defines what each column holds.
/// </summary>
sealed class Columns(Workbook book)
{
    const string Date = "date", Reward = "reward";
    const int FreeCrystal = 0, OnlyKind = 1;

    readonly Dictionary<string, string> meanings = [];

    public IMessage Build(FieldDescriptor table, Row row)
    {
        var message = table.MessageType.Parser.ParseFrom(ByteString.Empty);
        foreach (var column in row.Stored.Where(column => column == "id" || row[column] != ""))
        {
            try
            {
                Set(message, table.MessageType.FindFieldByName(column), row[column], MeaningOf($"{table.Name}.{column}"));
            }
            catch (FormatException error)
            {
                throw row.Fault($"{column}: {error.Message}", column);
            }
        }
        return message;
    }

    /// <summary>
    /// The table whose rows the column names, an enumeration, <see cref="Date"/>, <see cref="Reward"/>, or nothing.
    /// </summary>
    string MeaningOf(string column)
    {
        if (!meanings.TryGetValue(column, out var meaning))
            meanings[column] = meaning = book.Rows("columns").FirstOrDefault(Fits)?["holds"] ?? "";
        return meaning;

        bool Fits(Row row) => row["names"].Words().Any(pattern => FileSystemName.MatchesSimpleExpression(pattern, column));
    }

    void Set(IMessage message, FieldDescriptor field, string text, string meaning)
    {
        if (meaning == Reward)
            SetReward(message, field, text.Words());
        else if (field.IsRepeated)
            foreach (var word in text.Words())
                ((IList)field.Accessor.GetValue(message)).Add(Number(word, meaning));
        else
            field.Accessor.SetValue(message, field.FieldType switch
            {
                FieldType.String => Text(text, meaning),
                FieldType.Float => (float)Values.Number(text),
                _ => (object)Number(text, meaning)
            });
    }

    /// <summary>
    /// "Item potion 3" or "Money 500" fills the kind, the field after it with the id, and the next quantity.
    /// </summary>
    void SetReward(IMessage message, FieldDescriptor kindField, string[] words)
    {
        var kind = (eRewardTypes)Number(words[0], nameof(eRewardTypes));
        var table = book.Row("reward_kinds", kind.ToString())["table"];
        var id = words switch
        {
            [_, "0", _] when table != "" => throw new FormatException($"{kind} 0 names nothing"),
            [_, var thing, _] => Number(thing, table),
            [_, _] when table == "" => kind == eRewardTypes.Crystal ? FreeCrystal : OnlyKind,
            _ => throw new FormatException($"\"{string.Join(' ', words)}\" should read like \"Item potion 3\" or \"Money 500\"")
        };
        var following = message.Descriptor.Fields.InFieldNumberOrder()
            .Where(field => field.FieldNumber > kindField.FieldNumber).ToList();
        kindField.Accessor.SetValue(message, (int)kind);
        following[0].Accessor.SetValue(message, id);
        following.First(field => field.Name.Contains("quantity")).Accessor.SetValue(message, Number(words[^1], ""));
    }

    string Text(string text, string meaning) => meaning switch
    {
        "" => text,
        Date => DateTime.TryParseExact(text, "yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture, default, out _)
            ? text
            : throw new FormatException($"\"{text}\" is not a date like 2024-01-31 05:00:00"),
        // Some texts hold the id of a row, or several with commas between them.
        _ => string.Join(',', text.Words().Select(word => Number(word, meaning)))
    };

    /// <summary>
    /// Finds an enumeration of the protocol or of the battle's rules by its name, without a namespace.
    /// </summary>
    static Type? EnumerationOf(string name) => new[] { typeof(eRewardTypes), typeof(StateType) }
        .Select(known => known.Assembly.GetType($"{known.Namespace}.{name}")).FirstOrDefault(found => found is not null);

    int Number(string word, string meaning)
    {
        var isNumber = int.TryParse(word, CultureInfo.InvariantCulture, out var number);
        if (meaning == "" || word == "0")
            return isNumber ? number : throw new FormatException($"\"{word}\" is not a whole number");
        if (EnumerationOf(meaning) is not { } names)
            return Number(book.Row(meaning, word)["id"], "");
        // Rows may carry codes that the enumeration has no name for.
        return isNumber ? number
            : Enum.IsDefined(names, word) ? (int)Enum.Parse(names, word)
            : throw new FormatException($"\"{word}\" is none of {string.Join(", ", Enum.GetNames(names))}");
    }
}
