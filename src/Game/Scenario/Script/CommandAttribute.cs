using System.Reflection;

namespace Nerith.ADV;

/// <summary>
/// Marks the static method that carries out the rows of a keyword. It takes the <see cref="ADVCmds"/> and the
/// <see cref="ScenarioRow"/>, and returns nothing, or a <see cref="Result"/> if it steers the script.
/// </summary>
/// <param name="shape">
/// The row's words, each <c>label[:kind][=default]</c>. The screenplay maker reads them from the source, so both arguments
/// are literals on one line.
/// </param>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class CommandAttribute(string keyword, string shape) : Attribute
{
    public const string TwinEnding = "_A";

    public string Keyword { get; } = keyword;

    public string Shape { get; } = shape;

    /// <summary>It also answers to the keyword with "_A", for which <see cref="ScenarioRow.Waits"/> is false.</summary>
    public bool Twin { get; init; }
}

/// <summary>Marks a static method that notes, before the script runs, what a row of this keyword will need loaded.</summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class PreloadAttribute(string keyword) : Attribute
{
    public string Keyword { get; } = keyword;
}

public delegate Result CommandFunc(ADVCmds host, ScenarioRow row);

/// <summary>All commands by their keywords.</summary>
static class CommandTable
{
    const BindingFlags AnyStatic = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    static readonly MethodInfo[] methods = [.. typeof(CommandTable).Assembly.GetTypes()
        .Where(static type => type.Namespace == typeof(CommandTable).Namespace).SelectMany(static type => type.GetMethods(AnyStatic))];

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
