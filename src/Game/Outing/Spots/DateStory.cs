using Nerith.Date;
using static Nerith.General.LevelManager;

namespace Nerith.UI;

/// <summary>The story that is unlocked when a place reaches a level.</summary>
public sealed record DateStory(DatingData Outing, DateTabMean Mean)
{
    /// <summary>The level before the one that unlocks the story.</summary>
    public int Rank => (int)Mean - 1;

    public string SpotName => Outing.Id > 0 ? Outing.SpotData.Name : Word.ERROR_TITLE;

    public bool IsOpen =>
        DateDataUtility.IsPlayableScenario(LocalUser.Instance.GetDatingData(Outing.Id).GetSpotLevel(), Mean);

    /// <summary>The story's title, hidden until the story is unlocked.</summary>
    public string Title => IsOpen ? MasterData.GetMScenario(ScenarioId)?.Name ?? "" : "？？？";

    int ScenarioId => DateDataUtility.GetScenarioID(Outing, Mean, 0);

    /// <summary>Plays the story, or tells how to unlock it.</summary>
    /// <param name="arguments">
    /// Arguments of the heroine's scene after the story. Without them it opens the list of all stories.
    /// </param>
    public Observable<Unit> Play(Dictionary<string, object?>? arguments = null)
    {
        if (!IsOpen)
            return Dialog.Instance.AddConfirmDialog(Word.DATING_SCENARIO_REPLAY_CONDITION_TITLE,
                string.Format(Word.DATING_SCENARIO_REPLAY_CONDITION, SpotName, Rank));
        if (ScenarioId <= 0)
            return Dialog.Instance.AddConfirmDialog(Word.DATING_SCENARIO_REPLAY_ERROR_DIALOG_TITLE,
                string.Format(Word.DATING_SCENARIO_REPLAY_ERROR_DIALOG, (int)Mean));
        var heroine = MasterData.GetMHeroine(Outing.HeroineId)!;
        return QuestUtility.StartDateScenario(ScenarioId, Outing.Id, heroine, SceneType.Communicate, arguments)
            .AsUnitObservable();
    }
}
