/*
 * Compares download sizes, the published folder, the heaviest model and the memory of a first
 * session with fixed limits. Run reads the sizes from the catalog and the files, then starts this
 * same program again with AsNewcomer and an empty folder. That second process is meant for Play,
 * which drives the game by pressing buttons until a battle stands and reports its own peak. A
 * process of its own keeps the memory of the other measurements out of that figure.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.Json;
using Nerith.ADV;
using Nerith.Battle;
using Nerith.Formats;
using Nerith.General;
using Nerith.Server;
using Nerith.Title;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Bench;

/// <summary>
/// How much players have to fetch and to keep, and how much memory the way from the first start to the first battle
/// takes.
/// </summary>
static class DownloadBench
{
    /// <summary>The argument with which this program becomes the game of a new player.</summary>
    public const string AsNewcomer = "--as-newcomer";

    /// <summary>
    /// A decimal million, not 2^20: a limit of 50 MB means 50,000,000 bytes.
    /// </summary>
    const double Megabyte = 1e6;
    const int MostTriangles = 60_000, MostMegabytes = 650;

    static readonly string props = Path.Combine(ContentFolder.Built, "AssetBundle", "Graphics", "Props");

    public static void Run(Report report)
    {
        var catalog = Catalog.Read(File.ReadAllBytes(Path.Combine(ContentFolder.Public, "catalog")));
        Size("the first download, before the first line", SizeOf(catalog, "inApp"), 50);
        Size("all that is fetched until home opens", SizeOf(catalog, "initial"), 200);
        Size("the whole game", SizeOf(catalog, "All"), 300);
        Size("a player's folder", Publish(), 450);
        var things = Directory.EnumerateFiles(props, "*.glb");
        // Tuples compare by triangles first and by name only when these are equal. Max throws if
        // the folder holds no model.
        var (triangles, heaviest) = things.Select(static file => (Triangles(file), Path.GetFileNameWithoutExtension(file))).Max();
        report.Line("triangles of the heaviest thing", $"{triangles:N0} ({heaviest})", $"at most {MostTriangles:N0}", triangles <= MostTriangles);

        var folder = Directory.CreateTempSubdirectory("bench");
        // A run that ends in time adds no line here, for the child writes the memory line itself.
        // After ten minutes it is killed and a failed line takes its place.
        using (var game = Process.Start(System.Environment.ProcessPath!, [AsNewcomer, folder.FullName]))
            if (!game.WaitForExit(TimeSpan.FromMinutes(10)))
            {
                game.Kill();
                report.Line("the way to the first battle", "has no end", "there", false);
            }
        folder.Delete(recursive: true);

        void Size(string what, long bytes, double aim) =>
            report.Line(what, $"{bytes / Megabyte:0} MB", $"at most {aim} MB", bytes <= aim * Megabyte);
    }

    /// <summary>Plays as somebody who presses whatever leads on.</summary>
    public static void Play(string folder)
    {
        // The folder is chosen before anything plays: FirstMinutes is an iterator, so calling it
        // runs none of its body until it is stepped.
        DataFolder.Use(folder);
        StartBench.Play(FirstMinutes(), static _ => { }, line: DownloadThrottle.Broadband);
    }

    static IEnumerator<Wait> FirstMinutes()
    {
        // Order is preference: of the buttons found, the one whose name stands first here is
        // pressed.
        string[] leadingOn = ["movieSkipButton", "btnYes", "buttonOk", "btnOk"], pastStory = ["btnSkip", "menuToggle"];
        var started = Stopwatch.StartNew();
        Instance.SetInt(ePlayerPrefsType.TermsOfService, 1);
        Instance.SetInt(ePlayerPrefsType.Quality, (int)QualityLevels.MEDIUM);
        Application.Start();
        // The title's button may exist before it can be used, so the wait is for Interactable and
        // not just for the node.
        yield return Wait.Until(static () => Scenes.FindFirst<TitleButtonEx>() is { Interactable: true });
        Scenes.FindFirst<TitlePresenter>()!.TapStart();
        while (Scenes.FindFirst<BattleManager>() is null || Loading.IsShown)
        {
            yield return Wait.UnscaledSeconds(0.5f);
            // A lookup gives an empty sequence for a name that no button has, so the choice below
            // needs no check, and a round without a fitting button presses nothing.
            var buttons = Scenes.FindAll<Button>().Where(static button => button.TakesInput).ToLookup(static button => button.Node.Name);
            // A story is skipped at its first line, when all that it shows is there.
            var names = EventPresenter.Reference?.Talk.IsOpen == true ? leadingOn.Concat(pastStory) : leadingOn;
            names.SelectMany(name => buttons[name]).FirstOrDefault()?.Click();
        }
        // Lets the battle run on for five seconds, so that its first frames count towards the
        // peak. The reported time includes them.
        yield return Wait.UnscaledSeconds(5);
        using var self = Process.GetCurrentProcess();
        var peak = self.PeakWorkingSet64 / Megabyte;
        // Uses a report of its own, as the one given to Run lives in the parent process.
        new Report().Line("memory at its peak, from the first start to the first battle",
            $"{peak:0} MB with the server, after {started.Elapsed.TotalSeconds:0} s", $"below {MostMegabytes} MB", peak < MostMegabytes);
    }

    /// <summary>What a player without any file has to fetch for a label: its bundles, and those that they need.</summary>
    static long SizeOf(Catalog catalog, string label)
    {
        var bundles = catalog.Bundles.ToDictionary(static bundle => bundle.File);
        var fetched = catalog.Bundles.Where(bundle => bundle.Labels.Contains(label)).ToHashSet();
        // Follows needs of needs, round by round. Add is false for a bundle already in the set, so
        // each is expanded once and even a circle ends: if A needs B and B needs C, the rounds are
        // A, B, C and then nothing.
        for (var next = fetched.ToList(); next.Count > 0;)
            next = [.. next.SelectMany(static bundle => bundle.Needs).Distinct().Select(need => bundles[need]).Where(fetched.Add)];
        return fetched.Sum(static bundle => bundle.Size);
    }

    /// <summary>Makes the folder that players of this machine's system get, and returns its size.</summary>
    static long Publish()
    {
        var system = OperatingSystem.IsWindows() ? "win" : OperatingSystem.IsMacOS() ? "osx" : "linux";
        // Gives names such as "linux-x64", which both the publish command and the folder measured
        // below use.
        var target = $"{system}-{RuntimeInformation.OSArchitecture}".ToLowerInvariant();
        var root = Path.Combine(ContentFolder.Path, "..");
        using var publishing = Process.Start("dotnet",
            ["publish", Path.Combine(root, "src", "Desktop"), "-r", target, "-v", "quiet", "--nologo"]);
        publishing.WaitForExit();
        // A failed publish throws, since a folder left by an earlier one could otherwise be
        // measured in its place.
        return publishing.ExitCode != 0
            ? throw new InvalidOperationException("The player's folder cannot be made.")
            : new DirectoryInfo(Path.Combine(root, "build", $"Miravale-{target}")).EnumerateFiles("*", SearchOption.AllDirectories)
                .Sum(static file => file.Length);
    }

    /// <summary>Counts the triangles of a model by what stands at its head.</summary>
    static int Triangles(string model)
    {
        // A glb file has 12 bytes of header, then the length and the type of its JSON chunk in
        // four bytes each, so the JSON starts at 20.
        const int head = 20, lengthAt = 12;
        var bytes = File.ReadAllBytes(model);
        using var description = JsonDocument.Parse(bytes.AsMemory(head, BitConverter.ToInt32(bytes, lengthAt)));
        var counts = description.RootElement.GetProperty("accessors").EnumerateArray()
            .Select(static accessor => accessor.GetProperty("count").GetInt32()).ToList();
        // Three indices make a triangle: 180,000 of them count as 60,000. Each mesh counts once,
        // however many nodes show it, and a primitive without indices throws.
        return description.RootElement.GetProperty("meshes").EnumerateArray()
            .SelectMany(static mesh => mesh.GetProperty("primitives").EnumerateArray())
            .Sum(primitive => counts[primitive.GetProperty("indices").GetInt32()] / 3);
    }
}
