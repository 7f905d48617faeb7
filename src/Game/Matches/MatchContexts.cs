namespace Nerith.UI;

// What the first screen of raids is opened with.

public sealed partial class TarskTopPresenter
{
    /// <param name="TimeLag">Seconds by which the server is ahead of the device.</param>
    public sealed record Context(Api.Raid.ResponseGet Response, long TimeLag);
}
