using Nerith.Api.DataReward;
using static Nerith.ADV.FlashVariable;

namespace Nerith.UI;

/// <summary>Asks how a scenario is to be played. A popup that goes without an answer is a cancel.</summary>
public sealed class ScenarioStartPresenter : UIPresenter<ScenarioStartArgument>
{
    public enum InstantResponse { None, No, Yes }

    [Authored] readonly ScenarioStartView scenarioStartView = null!;

    readonly Subject<InstantResponse> instantResponseSubject = new();
    InstantResponse instantResponse;

    /// <summary>The popup closes when its subscriber has heard enough.</summary>
    public Observable<ScenarioStartResponse> GetScenarioStartResponseObservalble() =>
        instantResponseSubject.Select(_ => MakeScenarioStartResponse()).Do(onDispose: () => scenarioStartView.Alive()?.Close());

    protected override void OnAwake(ScenarioStartArgument data)
    {
        var view = scenarioStartView;
        view.SetUp(data);
        view.CancelButtonClickEvent.Subscribe(_ => SetNext(InstantResponse.No)).AddTo(this);
        view.ConfirmButtonClickEvent.Subscribe(_ => SetNext(InstantResponse.Yes)).AddTo(this);
        view.FirstRewardClickEvent.Subscribe(
            _ => MainCanvas.AddQuestFirstRewardView(new(data.Reward!, data.IsGetReward))).AddTo(this);
        view.DisableCostumeClickEvent
            .Subscribe(static _ => UIManager.CreateToast(Word.QUEST_DISABLE_CHANGE_COSTUME)).AddTo(this);
    }

    protected override void Dispose()
    {
        if (instantResponse == InstantResponse.None)
            SetNext(InstantResponse.No);
        instantResponseSubject.Dispose();
    }

    void SetNext(InstantResponse response)
    {
        instantResponse = response;
        instantResponseSubject.OnNext(response);
    }

    ScenarioStartResponse MakeScenarioStartResponse() => new()
    {
        Cancel = instantResponse != InstantResponse.Yes,
        EnableVoice = scenarioStartView.EnableVoice,
        EnableCostumeChange = scenarioStartView.EnableConstumeChange
    };
}

/// <summary>What the popup before a scenario shows and allows.</summary>
public sealed record ScenarioStartArgument
{
    /// <summary>What reading it brings the first time; the first one is shown.</summary>
    public IReadOnlyList<Reward>? Reward { get; init; }

    public bool IsGetReward { get; init; }
    public LoadingScenarioType ScenarioType { get; init; }
    public bool EnableVoice { get; init; } = true;

    /// <summary>Whether the heroines may wear what the player has chosen for them.</summary>
    public bool EnableCostumeChange { get; init; }

    public int QuestImageId { get; init; }
}

public sealed record ScenarioStartResponse
{
    public bool Cancel { get; init; }
    public bool EnableVoice { get; init; } = true;
    public bool EnableCostumeChange { get; init; }

    /// <summary>Hands the choices to the scenario, among its first variables.</summary>
    public void WriteTo(ScenarioData start)
    {
        start.flashParameters ??= [];
        start.flashParameters[KEY_ENABLE_COSTUME_CHANGE] = $"{EnableCostumeChange}";
        start.flashParameters[KEY_ENABLE_VOICE] = $"{EnableVoice}";
    }
}
