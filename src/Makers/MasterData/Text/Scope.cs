using System.Collections.Immutable;

namespace Nerith.Makers.MasterData.Text;

/// <summary>What names mean in a formula: first the variables of the loops, then the columns of the row, then the tables.</summary>
sealed record Scope(Workbook Book, ImmutableDictionary<string, object> Variables, Row? Row = null)
{
    public object this[string name]
    {
        get
        {
            if (Variables.TryGetValue(name, out var value))
                return value;
            return Row?.Knows(name) == true ? Row[name] : Book.Rows(name);
        }
    }

    public Scope With(string name, object value) => this with { Variables = Variables.SetItem(name, value) };
}
