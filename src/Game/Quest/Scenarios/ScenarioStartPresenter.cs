using Nerith.Api.DataReward;
using static Nerith.ADV.FlashVariable;

namespace Nerith.UI;

/// <summary>The popup before a scenario, with its options. Closed without an answer, it counts as cancelled.</summary>
public sealed class ScenarioStartPresenter : UIPresenter<ScenarioStartArgument>
{
    public enum InstantResponse { None, No, Yes }

    [Authored] readonly ScenarioStartView scenarioStartView = null!;

    readonly Subject<InstantResponse> instantResponseSubject = new();
    InstantResponse instantResponse;

    /// <summary>The answers to the popup, which closes when the subscription ends.</summary>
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

/// <summary>The contents and options of the popup before a scenario.</summary>
public sealed record ScenarioStartArgument
{
    /// <summary>The rewards for the first time; the popup shows the first of them.</summary>
    public IReadOnlyList<Reward>? Reward { get; init; }

    public bool IsGetReward { get; init; }
    public LoadingScenarioType ScenarioType { get; init; }
    public bool EnableVoice { get; init; } = true;

    /// <summary>Whether the heroines may wear what the player has chosen for them.</summary>
    public bool EnableCostumeChange { get; init; }

    public int QuestImageId { get; init; }
}

/// <summary>How the player wants a scenario to be played, or that it is not to begin.</summary>
public sealed record ScenarioStartResponse
{
    public bool Cancel { get; init; }
    public bool EnableVoice { get; init; } = true;
    public bool EnableCostumeChange { get; init; }

    /// <summary>Writes the choices into the scenario's variables.</summary>
    public void WriteTo(ScenarioData start)
    {
        start.flashParameters ??= [];
        start.flashParameters[KEY_ENABLE_COSTUME_CHANGE] = $"{EnableCostumeChange}";
        start.flashParameters[KEY_ENABLE_VOICE] = $"{EnableVoice}";
    }
}
