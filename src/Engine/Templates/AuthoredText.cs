/*
 * Turns text into typed values through one table that maps a type to its reader. The static
 * constructor fills in the basic types, and Register adds or replaces others. For a type not yet
 * in the table, ReaderOf builds a reader for nullables, enumerations, lists or self-parsing types,
 * and keeps the result. Text that makes no sense ends in a FormatException, whose message the
 * helpers here word for the author of the file.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace Nerith.Engine;

/// <summary>
/// Reads the values that authored files write as text: numbers, truth values, vectors ("1 2 3", or one number for all),
/// colours, angles, names of enumerations, and lists with commas. A type that parses itself is read as well.
/// </summary>
public static class AuthoredText
{
    /// <summary>
    /// A null entry records that a type cannot be read, so the search is not repeated. Registering
    /// the type later replaces it, but list and nullable readers already built keep the entry
    /// reader they were built with.
    /// </summary>
    static readonly ConcurrentDictionary<Type, Func<string, object>?> readers = new();

    static AuthoredText()
    {
        // The key is the type that the lambda returns, so changing what one returns registers it
        // for a different type.
        Register(text => text);
        Register(text => text switch { "true" => true, "false" => false, _ => throw Wrong(text, "true or false") });
        Register(text => Number<int>(text, NumberStyles.AllowLeadingSign, "a whole number"));
        Register(text => Number<long>(text, NumberStyles.AllowLeadingSign, "a whole number"));
        Register(text => Numbers(text, 1, "a number")[0]);
        Register(text => Number<double>(text, NumberStyles.Float, "a number"));
        Register(text => new Vector2(Numbers(text, 2, "two numbers")));
        Register(text => new Vector3(Numbers(text, 3, "three numbers")));
        Register(text => new Vector4(Numbers(text, 4, "four numbers")));
        Register(text => Angles.ToRotation(new Vector3(Numbers(text, 3, "three angles in degrees"))));
        Register(text =>
        {
            var numbers = Numbers(text, 4, "x, y, width and height");
            return new Rect(numbers[0], numbers[1], numbers[2], numbers[3]);
        });
        Register(text => Color.TryParse(text, out var color) ? color : throw Wrong(text, "a colour such as #129AA2"));
    }

    /// <summary>
    /// Registers how a type is read. The function throws a <see cref="FormatException"/> for a text that makes no
    /// sense.
    /// </summary>
    public static void Register<T>(Func<string, T> read) where T : notnull => readers[typeof(T)] = text => read(text);

    public static bool CanRead(Type type) => ReaderOf(type) is not null;

    public static object Read(Type type, string text) =>
        (ReaderOf(type) ?? throw new NotSupportedException($"{type.Name} cannot be written as text."))(text);

    public static T Read<T>(string text) => (T)Read(typeof(T), text);

    /// <summary>The type of a list's entries; null for anything that is not a list.</summary>
    internal static Type? EntryOf(Type type)
    {
        if (type.IsArray)
            return type.GetElementType();
        // The first type argument is taken as the entry type, which holds for List<T>.
        return type.IsGenericType && type.IsAssignableTo(typeof(IList)) ? type.GetGenericArguments()[0] : null;
    }

    internal static IList MakeList(Type type, IReadOnlyCollection<object?> entries)
    {
        // An array gets its final size here and is filled by index, since its Add throws; other
        // lists are created empty and grow.
        var list = type.IsArray
            ? Array.CreateInstance(type.GetElementType()!, entries.Count)
            : (IList)Activator.CreateInstance(type)!;
        var i = 0;
        foreach (var entry in entries)
            if (type.IsArray)
                list[i++] = entry;
            else
                list.Add(entry);
        return list;
    }

    /// <summary>
    /// Empty entries vanish: "a, ,b" gives two entries, and an empty text gives an empty list.
    /// </summary>
    internal static string[] Split(string list) =>
        list.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can write throw inside an
    /// expression.
    /// </summary>
    internal static FormatException Wrong(string text, string expected) => new($"\"{text}\" is not {expected}");

    /// <summary>
    /// Runs only for types without an entry, so a registered reader takes precedence over the rules
    /// below.
    /// </summary>
    static Func<string, object>? ReaderOf(Type type) => readers.GetOrAdd(type, static type =>
    {
        if (Nullable.GetUnderlyingType(type) is { } plain)
            return ReaderOf(plain);
        if (type.IsEnum)
            return text => ReadEnum(type, text);
        // A list can be read only if its entries can. The text is split at commas first, so an
        // entry cannot itself contain one.
        if (EntryOf(type) is { } entry)
            return ReaderOf(entry) is { } read ? text => MakeList(type, [.. Split(text).Select(read)]) : null;
        if (!type.GetInterfaces().Any(face => face.IsGenericType && face.GetGenericTypeDefinition() == typeof(IParsable<>)))
            return null;
        // The type is known only at run time, so Parser is closed over it by reflection, once; the
        // delegate it returns then parses without reflection.
        return typeof(AuthoredText).GetMethod(nameof(Parser), BindingFlags.Static | BindingFlags.NonPublic)!
            .MakeGenericMethod(type).CreateDelegate<Func<Func<string, object>>>()();
    });

    static Func<string, object> Parser<T>() where T : IParsable<T> => text => T.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>
    /// Matches names regardless of case and refuses numbers. With flags A = 1 and C = 4, "a c"
    /// gives 5.
    /// </summary>
    static object ReadEnum(Type type, string text)
    {
        var names = Enum.GetNames(type);
        long value = 0;
        // Only flags can be combined.
        foreach (var word in type.IsDefined(typeof(FlagsAttribute), false) ? text.Split(' ') : [text])
        {
            var name = names.FirstOrDefault(name => name.Equals(word, StringComparison.OrdinalIgnoreCase))
                ?? throw new FormatException($"\"{word}\" is not a valid {type.Name}{Faults.DidYouMean(word, names)}");
            value |= Convert.ToInt64(Enum.Parse(type, name), CultureInfo.InvariantCulture);
        }
        return Enum.ToObject(type, value);
    }

    /// <summary>
    /// A number too large for its type fails to parse as well, and so gets the same message as a
    /// word.
    /// </summary>
    static T Number<T>(string text, NumberStyles style, string expected) where T : struct, INumber<T> =>
        T.TryParse(text, style, CultureInfo.InvariantCulture, out var number) ? number : throw Wrong(text, expected);

    static float[] Numbers(string text, int count, string expected)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[count];
        // Either one word or exactly count words: for a count of 3, "2" gives 2, 2, 2, while "1 2"
        // and an empty text are refused.
        if (words.Length != 1 && words.Length != count)
            throw Wrong(text, expected);
        for (var i = 0; i < count; i++)
            if (!float.TryParse(words[words.Length == 1 ? 0 : i], NumberStyles.Float, CultureInfo.InvariantCulture,
                out numbers[i]))
                throw Wrong(text, expected);
        return numbers;
    }
}
