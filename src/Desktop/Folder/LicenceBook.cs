using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text.RegularExpressions;
using Microsoft.Build.Framework;
using Microsoft.Build.Utilities;

/// <summary>
/// Writes the licences and notices of all packages whose files a player gets into one text. The build compiles and runs it
/// while it publishes.
/// </summary>
public sealed class LicenceBook : Task
{
    static readonly Regex legalFile = new Regex("(licen[cs]e|notice|copying)", RegexOptions.IgnoreCase);

    /// <summary>The folders of the packages.</summary>
    [Required]
    public ITaskItem[] Packages { get; set; }

    /// <summary>The texts of licences that packages only name, as NAME.txt.</summary>
    [Required]
    public string Texts { get; set; }

    [Required]
    public string File { get; set; }

    public override bool Execute()
    {
        // Packages of one maker come with the same text.
        var parts = new SortedDictionary<string, List<string>>(StringComparer.Ordinal);
        var folders = Packages.Select(item => item.ItemSpec.TrimEnd('/', '\\')).Distinct();
        foreach (var folder in folders.OrderBy(path => path, StringComparer.OrdinalIgnoreCase))
        {
            var name = Path.GetFileName(Path.GetDirectoryName(folder)) + " " + Path.GetFileName(folder);
            foreach (var text in TextsOf(folder, name))
            {
                if (!parts.TryGetValue(text, out var names))
                    parts[text] = names = new List<string>();
                names.Add(name);
            }
        }
        var chapters = parts.OrderBy(part => part.Value[0], StringComparer.Ordinal)
            .Select(part => new string('=', 80) + "\n" + string.Join("\n", part.Value) + "\n" + new string('=', 80) + "\n\n" + part.Key);
        Directory.CreateDirectory(Path.GetDirectoryName(File));
        var book = "Miravale uses the following software.\n\n" + string.Join("\n\n", chapters) + "\n";
        System.IO.File.WriteAllText(File, book.Replace("\n", "\r\n"));
        return !Log.HasLoggedErrors;
    }

    IEnumerable<string> TextsOf(string folder, string name)
    {
        var files = Directory.GetFiles(folder).Where(file => legalFile.IsMatch(Path.GetFileName(file))).OrderBy(file => file).ToList();
        foreach (var file in files)
            yield return Read(file);
        if (files.Any(file => !Path.GetFileName(file).ToLowerInvariant().Contains("notice")))
            yield break;
        var about = System.IO.File.ReadAllText(Directory.GetFiles(folder, "*.nuspec").Single());
        var copyright = Value(about, "copyright") ?? Value(about, "authors");
        var licence = Value(about, "license") ?? (Value(about, "licenseUrl")?.Contains("MiloszKrajewski") == true ? "MIT" : "");
        var text = Path.Combine(Texts, licence + ".txt");
        if (!System.IO.File.Exists(text))
        {
            Log.LogError($"{name} has no licence text, and {text} does not exist.");
            yield break;
        }
        var holder = copyright.StartsWith("Copyright") || copyright.StartsWith("©") ? copyright : "Copyright " + copyright;
        yield return holder + "\n" + licence + "\n\n" + Read(text);
    }

    static string Read(string file) => System.IO.File.ReadAllText(file).Replace("\r", "").Trim('\n');

    static string Value(string about, string element)
    {
        var match = Regex.Match(about, $"<{element}(?: [^>]*)?>([^<]+)</{element}>");
        return match.Success ? match.Groups[1].Value.Trim() : null;
    }
}
