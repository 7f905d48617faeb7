namespace Nerith.Makers.Content;

/// <summary>What the programs that build content have in common.</summary>
public static class BuildProgram
{
    /// <summary>
    /// Brings build/content in line with what is authored, one round of makers after the other, and gives the program's exit code.
    /// All checkouts on a machine share a cache, and take over what one of them has made; MIRAVALE_CACHE names another folder for it.
    /// </summary>
    public static int Run(string[] options, params IReadOnlyList<IContentMaker>[] rounds)
    {
        var applicationData = Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
        var cache = Environment.GetEnvironmentVariable("MIRAVALE_CACHE") ?? Path.Combine(applicationData, "MiravaleBuildCache");
        using var progress = new BuildProgress(Console.Error.WriteLine);
        try
        {
            var builder = new ContentBuilder(ContentFolder.Path, ContentFolder.Built, Console.WriteLine, cache)
            {
                KeepsPictures = options.Contains("--keep-pictures"),
                Progress = progress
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
