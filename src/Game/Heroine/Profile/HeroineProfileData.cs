using Nerith.Api.Profile;
using Contents = Nerith.UI.HeroineProfileUtility.ContentsType;

namespace Nerith.UI;

/// <summary>What a heroine's notebook is opened with.</summary>
/// <param name="CommunicateManager">The scene in which she is visited; null elsewhere.</param>
public sealed record HeroineProfileData(int HeroineId, CommunicateManager? CommunicateManager = null)
{
    /// <summary>The server's answer, which <see cref="HeroineProfilePresenter.Open"/> fetches.</summary>
    public ResponseGet Response { get; init; } = new();

    /// <summary>The tab to open. Tabs about the heroine and tabs of her stories are never shown together.</summary>
    public Contents OpenContentsType { get; init; }

    /// <summary>Id of the character or card whose stories open at once; below 1 for none.</summary>
    public int SelectId { get; init; } = -1;
}
