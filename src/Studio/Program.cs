using Nerith.Studio.Backgrounds;
using Nerith.Studio.Banners;
using Nerith.Studio.Guide;
using Nerith.Studio.Movies;
using Nerith.Studio.Pictures;
using Nerith.World.Content;

// Turns content/ into build/content; what has not changed is kept. Checkouts that name the same folder in
// MIRAVALE_CACHE take over what one of them has made.
try
{
    var builder = new ContentBuilder(ContentFolder.Path, ContentFolder.Built, Console.WriteLine,
        Environment.GetEnvironmentVariable("MIRAVALE_CACHE"));
    builder.Run([.. ContentMakers.All, new BackgroundMaker(), new PictureMaker(), new GuideMaker(), new BannerMaker(), new MovieMaker()]);
    return 0;
}
catch (AggregateException failures)
{
    foreach (var failure in failures.InnerExceptions)
        Console.Error.WriteLine($"content: error: {failure.Message.ReplaceLineEndings("\ncontent: error: ")}");
    return 1;
}
