using Nerith.Date;
using static Nerith.General.LevelManager;

namespace Nerith.UI;

/// <summary>The story that belongs to a rank of a place.</summary>
public sealed record DateStory(DatingData Outing, DateTabMean Mean)
{
    /// <summary>The rank that was left when the story came.</summary>
    public int Rank => (int)Mean - 1;

    public string SpotName => Outing.Id > 0 ? Outing.SpotData.Name : Word.ERROR_TITLE;

    public bool IsOpen => DateDataUtility.IsPlayableScenario(LocalUser.Instance.GetDatingData(Outing.Id).GetSpotLevel(), Mean);

    /// <summary>Told only to those who may see it.</summary>
    public string Title => IsOpen ? MasterData.GetMScenario(ScenarioId)?.Name ?? "" : "？？？";

    int ScenarioId => DateDataUtility.GetScenarioID(Outing, Mean, 0);

    /// <summary>Plays it. One that is still closed tells how it is opened.</summary>
    /// <param name="arguments">What the heroine's scene is told afterwards; without them it opens the list of all stories.</param>
    public Observable<Unit> Play(Dictionary<string, object?>? arguments = null) =>
        !IsOpen ? Dialog.Instance.AddConfirmDialog(Word.DATING_SCENARIO_REPLAY_CONDITION_TITLE,
            string.Format(Word.DATING_SCENARIO_REPLAY_CONDITION, SpotName, Rank))
        : ScenarioId <= 0 ? Dialog.Instance.AddConfirmDialog(Word.DATING_SCENARIO_REPLAY_ERROR_DIALOG_TITLE,
            string.Format(Word.DATING_SCENARIO_REPLAY_ERROR_DIALOG, (int)Mean))
        : QuestUtility.StartDateScenario(ScenarioId, Outing.Id, MasterData.GetMHeroine(Outing.HeroineId)!, SceneType.Communicate, arguments)
            .AsUnitObservable();
}
