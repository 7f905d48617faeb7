/*
 * Reads the version of the running assembly and gives it as three-part text, as the major number
 * alone, and as that number in culture-independent digits.
 */
using System.Reflection;

namespace Nerith;

/// <summary>The build's own number.</summary>
public static class Version
{
    /// <summary>As players read it: "1.0.0".</summary>
    public static string Text { get; } = Assembly.GetExecutingAssembly().GetName().Version!.ToString(3);

    public static int GetVersionCode() => Assembly.GetExecutingAssembly().GetName().Version!.Major;

    public static string GetBuildNumber() => GetVersionCode().ToString(System.Globalization.CultureInfo.InvariantCulture);
}
