namespace Nerith.Server;

/// <summary>
/// The master file that holds the events, as players download it: with the dates of the present round. Packing takes a
/// while and every login asks for it, so it is packed once for each round and each change of the file.
/// </summary>
sealed class DatedTables(string files)
{
    readonly Lock gate = new();
    (DateTime Written, (int, int) Round) packed;
    byte[] bytes = [];

    public byte[] At(DateTime now)
    {
        lock (gate)
        {
            var wanted = (File.GetLastWriteTimeUtc(MasterRows.EventsIn(files)), EventCalendar.NumberAt(now));
            if (packed != wanted)
            {
                bytes = MasterRows.Dated(files, now);
                packed = wanted;
            }
            return bytes;
        }
    }
}
