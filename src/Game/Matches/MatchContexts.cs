using Nerith.Api.Pvp;

namespace Nerith.UI;

// What the first screens of matches and raids are opened with.

public sealed partial class PvPTopPresenter
{
    public sealed record Context(ResponseTop Top, ResponseGetList Rivals, PvPType Type);
}

public sealed partial class LimitedPvPTopPresenter
{
    public sealed record Context(ResponseTop Top, ResponseGetList Rivals, PvPType Type);
}

public sealed partial class TarskTopPresenter
{
    /// <param name="TimeLag">Seconds by which the server is ahead of the device.</param>
    public sealed record Context(Api.Raid.ResponseGet Response, long TimeLag);
}

public enum PvPType { NormalRank = 1, BountyChallenge, EventRank }
