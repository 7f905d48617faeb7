using Nerith.World.Content;

// Turns content/ into build/content; what has not changed is kept. Run it from the repository's root.
try
{
    new ContentBuilder("content", "build/content", Console.WriteLine).Run(ContentMakers.All);
    return 0;
}
catch (AggregateException failures)
{
    foreach (var failure in failures.InnerExceptions)
        Console.Error.WriteLine(failure.Message);
    return 1;
}
