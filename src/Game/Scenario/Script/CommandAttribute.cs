using System.Reflection;

namespace Nerith.ADV;

/// <summary>
/// Marks the static method that executes the rows with a keyword. It takes the <see cref="ADVCmds"/> and the
/// <see cref="ScenarioRow"/>, and returns nothing, or a <see cref="Result"/> if it controls the flow of the script. The
/// columns of the row stand in content/Scenario/Commands.txt.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class CommandAttribute(string keyword) : Attribute
{
    public const string TwinEnding = "_A";

    public string Keyword { get; } = keyword;

    /// <summary>
    /// Whether there is also a command with "_A" at the end, for which <see cref="ScenarioRow.Waits"/> is false.
    /// </summary>
    public bool Twin { get; init; }
}

/// <summary>
/// Marks a static method that is called for each row with a keyword when the script is loaded, and registers the assets
/// that the row needs.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class PreloadAttribute(string keyword) : Attribute
{
    public string Keyword { get; } = keyword;
}

public delegate Result CommandFunc(ADVCmds host, ScenarioRow row);

/// <summary>All commands by their keywords.</summary>
static class CommandTable
{
    const BindingFlags AnyStatic =
        BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly MethodInfo[] methods = [.. typeof(CommandTable).Assembly.GetTypes()
        .Where(static type => type.Namespace == typeof(CommandTable).Namespace)
        .SelectMany(static type => type.GetMethods(AnyStatic))];

    public static IReadOnlyDictionary<string, CommandFunc> CommandFuncs { get; } = (
        from method in methods
        from mark in method.GetCustomAttributes<CommandAttribute>()
        from keyword in mark.Twin ? [mark.Keyword, mark.Keyword + CommandAttribute.TwinEnding] : new[] { mark.Keyword }
        select (keyword, Bind(method))).ToDictionary();

    public static ILookup<string, CommandFunc> Preloads { get; } = (
        from method in methods
        from mark in method.GetCustomAttributes<PreloadAttribute>()
        select (mark.Keyword, Note: Bind(method))).ToLookup(static found => found.Keyword, static found => found.Note);

    static CommandFunc Bind(MethodInfo method)
    {
        if (method.ReturnType == typeof(Result))
            return method.CreateDelegate<CommandFunc>();
        var act = method.CreateDelegate<Action<ADVCmds, ScenarioRow>>();
        return (host, row) =>
        {
            act(host, row);
            return Result.NextLine;
        };
    }
}
