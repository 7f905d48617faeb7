namespace Nerith.Makers.Content;

/// <summary>Turns authored files into files that the game loads. Every maker has its line in <see cref="ContentMakers"/>.</summary>
public interface IContentMaker
{
    /// <summary>
    /// Folders whose code shapes the result: "Figures" in the maker's own project, "/Engine/Rendering" in another. A change there,
    /// in Makers/Tools or in Formats makes everything again.
    /// </summary>
    IReadOnlyList<string> Code { get; }

    /// <summary>A maker plans when all of the earlier stages are done, and may read what they have made.</summary>
    Stage Stage => Stage.Models;

    /// <summary>The steps for what lies in the authored folder now; both folders are full paths.</summary>
    IEnumerable<ContentStep> Plan(string content, string build);
}

/// <summary>The order in which makers run.</summary>
public enum Stage
{
    /// <summary>What is made from authored files alone.</summary>
    Models,
    /// <summary>What is written for the rows of the master data, or copied from a model.</summary>
    Scripts,
    /// <summary>What is taken from the models.</summary>
    Pictures,
    /// <summary>What is put together from those pictures.</summary>
    Collages,
    /// <summary>What may name any of all that, and checks that it is there.</summary>
    Stories,
    /// <summary>Bundles, and their catalog.</summary>
    Packing,
    /// <summary>What is filmed in the game itself, which plays only what is packed; packing follows once more.</summary>
    Films
}

/// <summary>One step of a maker, run beside others and only when a source or the maker's code has changed.</summary>
/// <param name="Sources">The files it reads.</param>
/// <param name="Outputs">The files it writes; their folders exist when it runs.</param>
public sealed record ContentStep(IReadOnlyList<string> Sources, IReadOnlyList<string> Outputs, Action Make)
{
    /// <summary>What else it is made from: the little that it takes from a file too large or too restless to be its source.</summary>
    public IReadOnlyList<string> Facts { get; init; } = [];
}
