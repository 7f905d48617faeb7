/*
 * Turns the public members of an object into an editable page by reflection. At each draw the page
 * asks its delegate for the object, walks the members by category and hands each one to the static
 * Draw, which makes a button of a method, plain text of a read-only property and an editor of a
 * writable one. Edit picks the control by the value's runtime type and returns the next value,
 * which is written back if it differs.
 */
using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using System.Globalization;
using System.Reflection;

namespace Nerith.Developer;

/// <summary>
/// Shows any object as a page of options: its public properties as fields, its public methods without parameters as
/// buttons. <c>[Category]</c> gives a heading, <c>[DisplayName]</c> other words than the member's name, <c>[Range]</c>
/// the limits of a number.
/// </summary>
public sealed class OptionPage(string title, Func<object> options)
{
    static readonly PerGame<List<OptionPage>> added = new(static () => []);
    static readonly EditorOptionsWrap step = new() { width = 60 };

    /// <summary>
    /// Filled at the first draw and then kept, so the delegate may return another object later, but
    /// it has to be of the same type.
    /// </summary>
    IReadOnlyList<IGrouping<string, MemberInfo>>? categories;

    public string Title => title;

    /// <summary>The additional pages whose subject exists now.</summary>
    public static IReadOnlyList<OptionPage> Added => added.Value;

    public static void Add(OptionPage page) => added.Value.Add(page);

    /// <summary>
    /// Pages are compared by reference, so this needs the same instance that was added.
    /// </summary>
    public static void Remove(OptionPage page) => added.Value.Remove(page);

    public void Draw(DebugRuntimeWindow window)
    {
        var container = options();
        categories ??= [.. MembersOf(container.GetType()).GroupBy(CategoryOf)];
        foreach (var category in categories)
        {
            if (category.Key.Length > 0)
                window.LabelField(category.Key);
            using (window.IndentScope())
                foreach (var member in category)
                    Draw(window, container, member);
        }
    }

    /// <summary>The category of a member, else that of its page.</summary>
    static string CategoryOf(MemberInfo member) =>
        (member.GetCustomAttribute<CategoryAttribute>()
            ?? member.DeclaringType!.GetCustomAttribute<CategoryAttribute>())?.Category ?? "";

    /// <summary>
    /// Properties come before methods, which also decides the order within a category. Inherited
    /// members are left out.
    /// </summary>
    static IEnumerable<MemberInfo> MembersOf(Type type)
    {
        const BindingFlags Own = BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly;
        var fields = type.GetProperties(Own)
            .Where(static property => property.CanRead && property.GetIndexParameters().Length == 0);
        var buttons = type.GetMethods(Own).Where(static method =>
            !method.IsSpecialName && method.GetParameters().Length == 0 && method.ReturnType == typeof(void));
        return [.. fields, .. buttons];
    }

    static void Draw(DebugRuntimeWindow window, object container, MemberInfo member)
    {
        var name = member.GetCustomAttribute<DisplayNameAttribute>()?.DisplayName ?? member.Name;
        if (member is MethodInfo method)
        {
            using var row = window.HorizontalScope();
            window.ValueField("");
            if (window.Button(name))
                method.Invoke(container, BindingFlags.DoNotWrapExceptions, null, null, null);
            return;
        }
        var property = (PropertyInfo)member;
        object? value;
        try
        {
            // Without DoNotWrapExceptions the catch would get a TargetInvocationException, and its
            // general message would be shown instead of the getter's own.
            value = property.GetValue(container, BindingFlags.DoNotWrapExceptions, null, null, null);
        }
        catch (Exception error)
        {
            // An option that has no value now, such as the name of something that does not exist, must leave the others
            // usable.
            window.LabelField(name, error.Message);
            return;
        }
        // Setters can have effects, such as saving settings or playing a skill, so one is called
        // just when the value has changed and not at every draw. A null from Edit writes nothing
        // either.
        if (property.SetMethod is not { IsPublic: true })
            window.LabelField(name, Convert.ToString(value, CultureInfo.InvariantCulture));
        else if (Edit(window, name, value, property.GetCustomAttribute<RangeAttribute>()) is { } next
            && !next.Equals(value))
            property.SetValue(container, next, BindingFlags.DoNotWrapExceptions, null, null, null);
    }

    /// <summary>
    /// The type of the value decides, not that of the property: a string property that is null ends
    /// in the default case and can't be edited.
    /// </summary>
    static object? Edit(DebugRuntimeWindow window, string name, object? value, RangeAttribute? range)
    {
        using var row = window.HorizontalScope();
        window.LabelField(name);
        switch (value)
        {
            case bool isOn:
                return window.RadioButton(isOn ? 1 : 0, ["OFF", "ON"]) == 1;
            case Enum choice:
                // Names that share a number become one choice.
                var choices = Enum.GetValuesAsUnderlyingType(choice.GetType()).Cast<object>()
                    .Select(number => Enum.ToObject(choice.GetType(), number)).Distinct().ToList();
                var chosen =
                    window.RadioButton(choices.IndexOf(choice), [.. choices.Select(static one => one.ToString()!)]);
                // A value without a name of its own, such as a combination of flags, has index -1;
                // it is kept until a choice is made.
                return chosen < 0 ? choice : choices[chosen];
            case int number:
                return (int)EditNumber(window, number, range, int.MinValue, int.MaxValue);
            case long number:
                return EditNumber(window, number, range, long.MinValue, long.MaxValue);
            case float number:
                return window.FloatField(number);
            case string text:
                return window.TextField(text);
            case List<int> numbers:
                var next = ParseNumbers(window.TextField(string.Join(", ", numbers)));
                // Lists are equal by reference only. Returning the old one when the numbers agree
                // keeps Draw from setting an equal copy each time.
                return next.SequenceEqual(numbers) ? numbers : next;
            default:
                window.LabelField(value?.ToString());
                return value;
        }
    }

    /// <summary>Whole numbers between commas; anything else counts as 0.</summary>
    static List<int> ParseNumbers(string text) =>
    [
        .. from part in text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
           select int.TryParse(part, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)
               ? number
               : 0
    ];

    static long EditNumber(DebugRuntimeWindow window, long value, RangeAttribute? range, long least, long most)
    {
        if (range is not null)
        {
            // These casts unbox, so the attribute has to be declared with whole numbers, as in
            // [Range(1, 10)].
            least = (int)range.Minimum;
            most = (int)range.Maximum;
        }
        var next = window.LongField(value);
        // The buttons work on the number just typed, and the limits are applied last: with a range
        // of 1 to 10, a typed 25 becomes 10, and "-" at 1 stays 1. The comparisons also prevent
        // overflow at the ends of long.
        if (window.Button("-", step) && next > least)
            next--;
        if (window.Button("+", step) && next < most)
            next++;
        return Math.Clamp(next, least, most);
    }
}
