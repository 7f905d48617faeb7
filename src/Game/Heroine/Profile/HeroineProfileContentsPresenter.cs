using Contents = Nerith.UI.HeroineProfileUtility.ContentsType;

namespace Nerith.UI;

/// <summary>The stories or the voices of one character or card.</summary>
public sealed class HeroineProfileContentsPresenter : UIPresenter<HeroineProfileContentsPresenter.Argument>
{
    protected override void OnAwake(Argument data) { }

    /// <param name="TargetId">A character or a card.</param>
    /// <param name="StrengthenReturnAction">Leads back to the enhancement after a story that was begun from there.</param>
    public sealed record Argument(Contents Contents, int TargetId, Action? StrengthenReturnAction = null);
}
