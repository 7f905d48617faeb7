namespace Nerith.ADV;

// The layers of the screen that show pictures or veil them.
public sealed partial class ADVScenarioCommonUI
{
    [Authored] public ADVScenarioStillUI BG_UI { get; } = null!;

    [Authored] public ADVScenarioStillUI StillUI { get; } = null!;

    /// <summary>Over everything.</summary>
    [Authored] public ADVScenarioFadeUI FadeAll { get; } = null!;

    /// <summary>Over the stage and the pictures, below the windows.</summary>
    [Authored] public ADVScenarioFadeUI FadeBG { get; } = null!;

    [Authored] public ADVScenarioContrastUI Contrast { get; } = null!;

    [Authored] public ADVEdgeBlur EdgeBlur { get; } = null!;

    /// <summary>None while no movie plays.</summary>
    public ADVScenarioMovieUI? ScenarioMovieUI { get => field.Alive(); private set; }

    /// <summary>From a fade over everything until the end of the fade back, taps are swallowed.</summary>
    public void FadeOut(bool isAll, Color color, int frames, Action? onFinished = null)
    {
        if (isAll)
            InputGuard(true);
        (isAll ? FadeAll : FadeBG).SetOutTransition(color, frames, onFinished);
    }

    public void FadeIn(bool isAll, Color color, int frames, Action? onFinished = null)
    {
        if (isAll)
            FadeAll.SetInTransition(color, frames, onFinished + (() => InputGuard(false)));
        else
            FadeBG.SetInTransition(color, frames, onFinished);
    }

    /// <summary>Ends a fade over everything in the colour in which it was made.</summary>
    public void Uncover(int frames) => FadeAll.Lift(frames, () => InputGuard(false));

    public void PlayScenarioMovie(string movie, float ratio, Action onFinish)
    {
        ScenarioMovieUI = ResourceLoader.Load<Scenode>("Prefabs/Scenario/Movie")!
            .Instantiate(GetLayer(CanvasFowardLayer.MOVIE)).Get<ADVScenarioMovieUI>()!;
        ScenarioMovieUI.WhenDestroyed(onFinish);
        ScenarioMovieUI.Play(movie, ratio);
    }

    public void FinishScenarioMovie() => ScenarioMovieUI?.MovieFinish();

    /// <summary>A story begins in the dark, until its first fade.</summary>
    void CreatePictures()
    {
        // A canvas that a camera draws costs a pass over the picture, also while it is empty.
        BG_UI.OnShown += isShown => bgCanvas.Node.ActiveSelf = isShown;
        AddUpdate(BG_UI.Step);
        AddUpdate(StillUI.Step);
        AddUpdate(Contrast.Step);
        AddUpdate(EdgeBlur.Step);
        AddFixedUpdate(FadeAll.Step);
        AddFixedUpdate(FadeBG.Step);
        AddPause(isPaused => ScenarioMovieUI?.Pause(isPaused));
        OnScenarioEnd += FinishScenarioMovie;
        FadeAll.Cover(Color.Black);
        InputGuard(true);
    }
}
