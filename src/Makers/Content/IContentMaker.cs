namespace Nerith.Makers.Content;

/// <summary>
/// Turns authored files into files that the game loads. Every maker has its line in <see cref="ContentMakers"/>.
/// </summary>
public interface IContentMaker
{
    /// <summary>
    /// Folders whose code shapes the result: "Figures" in the maker's own project, "/Engine/Rendering" in another. A
    /// change there, in Makers/Tools or in Formats makes everything again.
    /// </summary>
    IReadOnlyList<string> Code { get; }

    /// <summary>The phase in which the maker runs. It may read what earlier phases have made.</summary>
    BuildPhase Phase => BuildPhase.Models;

    /// <summary>The steps for what lies in the authored folder now; both folders are full paths.</summary>
    IEnumerable<ContentStep> Plan(string content, string build);
}

/// <summary>The order in which makers run.</summary>
public enum BuildPhase
{
    /// <summary>Made from authored files alone.</summary>
    Models,
    /// <summary>Written for rows of the master data, or copied from models.</summary>
    Scripts,
    /// <summary>Pictures and films of the models.</summary>
    Pictures,
    /// <summary>Put together from those pictures.</summary>
    Collages,
    /// <summary>Stories, which may name any file of the earlier phases and check that it exists.</summary>
    Stories,
    /// <summary>Bundles, and their catalog.</summary>
    Packing,
    /// <summary>Movies of the running game, which needs the packed content. Packing follows once more.</summary>
    Films
}

/// <summary>One step of a maker, run beside others and only when a source or the maker's code has changed.</summary>
/// <param name="Sources">The files it reads.</param>
/// <param name="Outputs">The files it writes; their folders exist when it runs.</param>
public sealed record ContentStep(IReadOnlyList<string> Sources, IReadOnlyList<string> Outputs, Action Make)
{
    /// <summary>
    /// Further inputs, as text. Used in place of a source file that changes often but of which the step needs little.
    /// </summary>
    public IReadOnlyList<string> Facts { get; init; } = [];
}
