using Nerith.Date;

namespace Nerith.General;

public sealed partial class MasterData
{
    public static DatingData GetDatingData(int id) => new(GetMDating(id));

    public static IEnumerable<DatingData> GetDatingDataAll() => GetMDatingAll().Select(static row => new DatingData(row));
}
