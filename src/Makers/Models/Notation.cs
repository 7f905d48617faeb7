using System.Globalization;
using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Nerith.Makers.Models;

/// <summary>
/// Reads lists of records from text. A list begins with its name at the start of a line. Each indented line is a
/// record: its type, the values of its constructor, then properties, as in <c>Skirt 0.6 0.3 folds=9</c>. After "|"
/// follow those of the record that it is made of. Lines that are indented further go on; <c>use other</c> puts in
/// another list. Commas part the items of a value, colons the numbers of an item: <c>0:0.7,90:0.8</c> is a curve.
/// </summary>
static class Notation
{
    public static Dictionary<string, List<T>> Read<T>(IEnumerable<string> files)
    {
        var types = typeof(T).Assembly.GetTypes().Where(type => !type.IsAbstract && type.IsAssignableTo(typeof(T)))
            .ToDictionary(type => type.Name);
        var lists = new Dictionary<string, List<T>>();
        List<T> list = [];
        foreach (var line in files.SelectMany(Statements))
            line.Try(() =>
            {
                if (line.Indent == 0)
                {
                    list = [];
                    lists.Add(line.Words[0], list);
                }
                else if (line.Words[0] == "use")
                    list.AddRange(line.Words.Skip(1).SelectMany(name => lists.Named(name, "list above")));
                else
                    list.Add((T)Make(types.Named(line.Words[0], "record"), [.. line.Words[1..]]));
            });
        return lists;
    }

    /// <summary>The lines of a file, each with those that go on with it.</summary>
    static List<TextLine> Statements(string file)
    {
        const int IndentOfRecords = 2;
        var statements = new List<TextLine>();
        foreach (var line in TextLine.Read(file))
            if (line.Indent > IndentOfRecords && statements is [.., var begun])
                statements[^1] = begun with { Words = [.. begun.Words, .. line.Words] };
            else
                statements.Add(line);
        return statements;
    }

    static object Make(Type type, List<string> words)
    {
        var own = words.TakeWhile(word => word != "|").ToList();
        var plain = own.TakeWhile(word => !word.Contains('=')).ToList();
        var parameters = type.GetConstructors()[0].GetParameters();
        if (plain.Count > parameters.Length || plain.Count < parameters.Count(parameter => !parameter.IsOptional))
            throw new FormatException($"{type.Name} begins with: {string.Join(' ', parameters.Select(parameter => parameter.Name))}.");
        var made = type.GetConstructors()[0].Invoke([.. parameters.Select(parameter =>
            parameter.Position < plain.Count
                ? Value(parameter.ParameterType, plain[parameter.Position]) : parameter.DefaultValue)]);
        foreach (var pair in own.Skip(plain.Count).Select(word => word.Split('=')))
        {
            var property = type.GetProperty(pair[0], BindingFlags.Public | BindingFlags.Instance | BindingFlags.IgnoreCase)
                ?? throw new FormatException($"{type.Name} has no \"{pair[0]}\".");
            property.SetValue(made, Value(property.PropertyType, pair[^1]));
        }
        if (own.Count < words.Count)
        {
            var stuff = type.GetProperties().FirstOrDefault(property => property.IsDefined(typeof(MadeOfAttribute)))
                ?? throw new FormatException($"{type.Name} takes nothing after \"|\".");
            stuff.SetValue(made, Make(stuff.PropertyType, words[(own.Count + 1)..]));
        }
        return made;
    }

    static object Value(Type type, string text)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsEnum)
            return Enum.Parse(type, text, ignoreCase: true);
        if (type == typeof(Curve))
            return new Curve(((float, float)[])Value(typeof((float, float)[]), text.Contains(':') ? text : "0:" + text));
        if (type == typeof(Path3))
            return new Path3((Vector3[])Value(typeof(Vector3[]), text));
        if (type.GetElementType() is { } element)
        {
            var items = text.Split(',').Select(item => Value(element, item)).ToArray();
            var array = Array.CreateInstance(element, items.Length);
            items.CopyTo(array, 0);
            return array;
        }
        if (type != typeof(Vector3) && !type.IsAssignableTo(typeof(ITuple)))
            return Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
        var fields = type.GetFields(BindingFlags.Public | BindingFlags.Instance);
        var numbers = text.Split(':');
        return fields.Length == numbers.Length
            ? Activator.CreateInstance(type, [.. fields.Zip(numbers, (field, number) => Value(field.FieldType, number))])!
            : throw new FormatException($"\"{text}\" needs {fields.Length} numbers.");
    }
}

/// <summary>Marks the property that takes what stands after "|" in a line of the <see cref="Notation"/>.</summary>
[AttributeUsage(AttributeTargets.Property)]
sealed class MadeOfAttribute : Attribute;
