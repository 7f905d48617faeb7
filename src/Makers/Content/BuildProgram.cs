using SkiaSharp;

namespace Nerith.Makers.Content;

/// <summary>Runs content makers for the programs Studio and Films.</summary>
public static class BuildProgram
{
    /// <summary>
    /// Brings build/content up to date, one round of makers after the other, and returns the program's exit code.
    /// All checkouts on a machine share a cache of finished files; MIRAVALE_CACHE names another folder for it.
    /// </summary>
    public static int Run(string[] options, params IReadOnlyList<IContentMaker>[] rounds)
    {
        // Otherwise it draws as if the processor were an old one.
        SKGraphics.Init();
        var applicationData = Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
        var cache = Environment.GetEnvironmentVariable("MIRAVALE_CACHE") ?? Path.Combine(applicationData, "MiravaleBuildCache");
        if (options is [BuildHelpers.Option, var phase])
        {
            new ContentBuilder(ContentFolder.Path, ContentFolder.Built, Console.WriteLine, cache)
                .Help(Enum.Parse<BuildPhase>(phase), rounds.SelectMany(static makers => makers),
                    BuildHelpers.UntilDismissed());
            return 0;
        }
        SharedOutputs.RemoveUnused(cache);
        using var progress = new BuildProgress(Console.Error.WriteLine);
        try
        {
            var builder = new ContentBuilder(ContentFolder.Path, ContentFolder.Built, Console.WriteLine, cache)
            {
                KeepsPictures = options.Contains("--keep-pictures"),
                Progress = progress,
                HasHelpers = !options.Contains("--keep-pictures")
            };
            foreach (var makers in rounds)
                builder.Run(makers);
            return 0;
        }
        catch (ContentException faults)
        {
            Console.Error.WriteLine(faults.Message);
            return 1;
        }
    }
}
