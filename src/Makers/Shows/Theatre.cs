using System.Xml.Linq;
using Nerith.Makers.Figures.Motions;
using Nerith.Rules;

namespace Nerith.Makers.Shows;

/// <summary>What all shows draw on: the stock, and their lines.</summary>
public sealed class Theatre(Playbook playbook, MasterTables master, Func<string, string, ClipTiming> timingOf)
    : ShowStock(master, timingOf)
{
    public Playbook Playbook => playbook;

    /// <summary>The template of a booking's skill object.</summary>
    public XElement Produce(Booking booking) => new Production(this, booking).Write();
}
