using System.Xml.Linq;
using Nerith.Makers.Figures.Motions;
using Nerith.Rules;

namespace Nerith.Makers.Shows;

/// <summary>What all shows draw on: the stock, and their lines.</summary>
public sealed class SkillTimelines(ShowLibrary library, MasterTables master, Func<string, string, ClipTiming> timingOf)
    : TimelineAssets(master, timingOf)
{
    public ShowLibrary Library => library;

    /// <summary>The template of a request's skill object.</summary>
    public XElement Build(RequestedTimeline request) => new TimelineBuilder(this, request).Write();
}
