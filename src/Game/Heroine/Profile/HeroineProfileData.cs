using Nerith.Api.Profile;
using Contents = Nerith.UI.HeroineProfileUtility.ContentsType;

namespace Nerith.UI;

/// <summary>Whose notebook opens, and where.</summary>
/// <param name="CommunicateManager">The scene in which she is visited; none elsewhere.</param>
public sealed record HeroineProfileData(int HeroineId, CommunicateManager? CommunicateManager = null)
{
    /// <summary>What the server has told; <see cref="HeroineProfilePresenter.Open"/> asks for it.</summary>
    public ResponseGet Response { get; init; } = new();

    /// <summary>The tab. It decides whether the notebook tells of her, or of the stories with her.</summary>
    public Contents OpenContentsType { get; init; }

    /// <summary>The character or card whose stories open at once.</summary>
    public int SelectId { get; init; } = -1;
}
