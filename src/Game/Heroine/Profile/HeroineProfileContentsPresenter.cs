using Contents = Nerith.UI.HeroineProfileUtility.ContentsType;

namespace Nerith.UI;

/// <summary>The stories or the voices of one character or card.</summary>
public sealed class HeroineProfileContentsPresenter : UIPresenter<HeroineProfileContentsPresenter.Argument>
{
    [Authored] readonly HeroineProfileContentsView view = null!;

    protected override void OnAwake(Argument data) => view.Set(data);

    /// <param name="TargetId">A character or a card.</param>
    /// <param name="StrengthenReturnAction">Leads back to the enhancement after a story that was begun from there.</param>
    public sealed record Argument(Contents Contents, int TargetId, Action? StrengthenReturnAction = null);
}

public sealed class HeroineProfileContentsView : UIView
{
    [Authored] readonly TextEx headLine = null!;
    [Authored] readonly HeroineScenarioList? scenarioList = null;
    [Authored] readonly VoiceAchievementList? voiceList = null;

    public void Set(HeroineProfileContentsPresenter.Argument argument)
    {
        headLine.Value = $"{HeroineProfileUtility.GetContentsName(argument.Contents)}選択";
        scenarioList?.ContentsType = argument.Contents;
        scenarioList?.Init(argument.StrengthenReturnAction);
        scenarioList?.UpdateList(argument.TargetId);
        voiceList?.UpdateList(argument.TargetId);
        BeforeClose += () => voiceList?.CloseEvent();
    }
}
