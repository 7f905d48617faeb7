using System.Text.Json;
using System.Text.RegularExpressions;
using System.Xml;

namespace Nerith.Makers.Content;

/// <summary>
/// Writes faults as compilers do, "file(line): error: text", so that terminals and editors lead to the place.
/// </summary>
static partial class FaultText
{
    /// <param name="content">The folder of authored files, in which a fault may name a file by its name or the end of
    /// its path.</param>
    /// <param name="file">Where the fault lies when its message names no file.</param>
    public static IEnumerable<string> Of(Exception error, string content, string file) => error is AggregateException several
        ? several.Flatten().InnerExceptions.SelectMany(inner => Of(inner, content, file)).Distinct()
        : error.Message.Split('\n').Select(message => Of(message, LineOf(error), content, file));

    static string Of(string message, long line, string content, string file)
    {
        var location = Location().Match(message);
        if (!location.Success || Find(location.Groups["file"].Value, content, file) is not { } named)
            return Of(file, line, message);
        if (location.Groups["line"].Success)
            line = long.Parse(location.Groups["line"].Value);
        return Of(named, line, location.Groups["text"].Value);
    }

    static string Of(string file, long line, string text) =>
        line > 0 ? $"{file}({line}): error: {text}" : $"{file}: error: {text}";

    /// <summary>The line at which an XML or JSON reader has stopped, or 0.</summary>
    static long LineOf(Exception? error) => error switch
    {
        null => 0,
        XmlException xml => xml.LineNumber,
        JsonException { LineNumber: { } line } => line + 1,
        _ => LineOf(error.InnerException)
    };

    static string? Find(string name, string content, string file)
    {
        if (Path.IsPathRooted(name) && File.Exists(name))
            return name;
        var end = "/" + name.Replace('\\', '/');
        return Directory.Exists(content)
            ? Directory.EnumerateFiles(content, Path.GetFileName(name), SearchOption.AllDirectories).Append(file)
                .Where(found => found.Replace('\\', '/').EndsWith(end, StringComparison.Ordinal))
                .OrderByDescending(found => found == file).FirstOrDefault()
            : null;
    }

    [GeneratedRegex(@"^(?<file>([A-Za-z]:)?[^:*?""<>|]+)(:(?<line>\d+))?: (?<text>.+)$")]
    private static partial Regex Location();
}
