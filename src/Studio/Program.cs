using Nerith.Studio.Backgrounds;
using Nerith.Studio.Banners;
using Nerith.Studio.Bosses;
using Nerith.Studio.Guide;
using Nerith.Studio.Lessons;
using Nerith.Studio.Movies;
using Nerith.Studio.Pictures;
using Nerith.Studio.Stills;
using Nerith.Makers.Content;

// Turns content/ into build/content; what has not changed is kept. All checkouts on a machine share a cache, and
// take over what one of them has made; MIRAVALE_CACHE names another folder for it.
var cache = Environment.GetEnvironmentVariable("MIRAVALE_CACHE") ?? Path.Combine(
    Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "MiravaleBuildCache");
try
{
    var builder = new ContentBuilder(ContentFolder.Path, ContentFolder.Built, Console.WriteLine, cache)
    {
        KeepsPictures = args.Contains("--keep-pictures")
    };
    builder.Run(
    [
        .. ContentMakers.All,
        new BackgroundMaker(), new PictureMaker(), new StillMaker(), new BossMaker(), new GuideMaker(), new BannerMaker(), new MovieMaker(),
        new LessonFilmMaker()
    ]);
    return 0;
}
catch (AggregateException failures)
{
    foreach (var failure in failures.InnerExceptions)
        Console.Error.WriteLine($"content: error: {failure.Message.ReplaceLineEndings("\ncontent: error: ")}");
    return 1;
}
