/*
 * Starts a story from the list, either whole or from a chosen row. With the toggle on, OnSetEvent
 * loads the script and lists its rows; otherwise it plays at once. Play notes the choice in
 * adv_scenario, which is static and so outlasts the scene change, and Start names this scene as
 * the one to return to. PlayAgain repeats the noted choice.
 */
using Nerith.ADV;
using Nerith.Auralis;
using Nerith.Developer;
using Nerith.UI;

namespace Nerith.General;

/// <summary>Plays any story, from its beginning or from any of its rows, and comes back here.</summary>
public sealed class EventConfirmManager : TestSceneManager
{
    const float MusicFade = 0.3f;

    /// <summary>
    /// What was played last, and from which row; it can be repeated after every change of the script.
    /// </summary>
    static readonly PerGame<(int Id, int Row)?> adv_scenario = new(static () => null);

    [Authored] readonly PickList scenarios = null!, rows = null!;
    [Authored] readonly Toggle fromRow = null!;
    [Authored] readonly Button again = null!;

    public void OnSetEvent(int id)
    {
        if (fromRow.IsOn)
            WithScript(id,
                script => rows.Show(script.Select(static (element, index) => new ScenarioRow(element, index)), Describe,
                row => Play(id, row.Index)));
        else
            Play(id, row: 0);
    }

    public void PlayAgain()
    {
        // The pattern matches only when something has been played, and unpacks it in the same
        // step.
        if (adv_scenario.Value is var (id, row))
            Play(id, row);
    }

    protected override void Begin()
    {
        TapEffect.GetTapEffect?.Active(false);
        SoundManager.Instance.AudioPlayer.Stop(MusicFade);
        scenarios.Show(MasterData.GetMScenarioAll(), static row => $"{row.Id} : {row.Name}", row => OnSetEvent(row.Id));
        // Setting this once is enough, as playing leaves the scene and coming back runs Begin
        // again.
        again.Interactable = adv_scenario.Value is not null;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        TapEffect.GetTapEffect?.Active(true);
    }

    void Play(int id, int row)
    {
        adv_scenario.Value = (id, row);
        // Row 0 needs no excerpt, so the story starts without a script of its own. For row 5 the
        // script is loaded first and the excerpt from that row is passed along.
        if (row == 0)
            Start(id, script: null);
        else
            WithScript(id, script => Start(id, ScriptExcerpt.From(script, row)));
    }

    static string Describe(ScenarioRow row)
    {
        // OfType drops null arguments, and the filter below drops empty words: index 3 with a
        // command "wait" and nothing else reads "3  wait".
        IEnumerable<string> words = [$"{row.Index}", row.Command, row.Name, .. row.Arguments.ParamList.OfType<string>()];
        return string.Join("  ", words.Where(static word => word.Length > 0));
    }

    static void Start(int id, string? script) => LevelManager.Instance.ChangeTo(LevelManager.SceneType.ADVScenario, new()
    {
        [ScenarioData.key] =
            new ScenarioData { id = id, Script = script, sceneType = LevelManager.SceneType.EventConfirm }
    });

    /// <summary>
    /// AddTo ties the subscription to this component, so a text that arrives after the scene is
    /// gone isn't used.
    /// </summary>
    void WithScript(int id, Action<JsonCommandList> use) => ADVResourceLoader.LoadScenarioData(id, this).Subscribe(text =>
    {
        var script = new JsonCommandList();
        script.Parse(text);
        use(script);
    }).AddTo(this);
}
