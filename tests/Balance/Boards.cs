namespace Nerith.Balance;

static class Boards
{
    /// <summary>The nodes of a character's growth board, from its start outwards.</summary>
    public static IEnumerable<MHeartScope> BoardOf(this MasterTables master, int character) =>
        master.Derive(static tables => tables.Rows<MHeartScope>().Where(static node => node.IsStart == 0)
            .OrderBy(static node => node.AreaNo).ToLookup(static node => node.CharacterId))[character];
}
