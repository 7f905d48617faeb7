using System.Xml.Linq;
using Nerith.Makers.Figures.Motions;
using Nerith.Rules;

namespace Nerith.Makers.Shows;

/// <summary>Builds the timelines of skills and attacks from the scripts of a library.</summary>
public sealed class SkillTimelines(ShowLibrary library, MasterTables master, Func<string, string, ClipTiming> timingOf)
    : TimelineAssets(master, timingOf)
{
    public ShowLibrary Library => library;

    /// <summary>The template of a requested timeline.</summary>
    public XElement Build(RequestedTimeline request) => new TimelineBuilder(this, request).Write();
}
