namespace Nerith.ADV;

// The layers that show pictures or cover them.
public sealed partial class ADVScenarioCommonUI
{
    [Authored] public ADVScenarioStillUI BG_UI { get; } = null!;

    [Authored] public ADVScenarioStillUI StillUI { get; } = null!;

    /// <summary>Covers everything.</summary>
    [Authored] public ADVScenarioFadeUI FadeAll { get; } = null!;

    /// <summary>Covers the stage and the pictures, but not the windows.</summary>
    [Authored] public ADVScenarioFadeUI FadeBG { get; } = null!;

    [Authored] public ADVScenarioContrastUI Contrast { get; } = null!;

    [Authored] public ADVEdgeBlur EdgeBlur { get; } = null!;

    /// <summary>The movie; null while none is playing.</summary>
    public ADVScenarioMovieUI? ScenarioMovieUI { get => field.Alive(); private set; }

    /// <summary>
    /// Fades to a colour. After a fade over everything, taps are ignored until the end of the fade back.
    /// </summary>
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

    /// <summary>Fades back in from a fade over everything, with the colour of that fade.</summary>
    public void Uncover(int frames) => FadeAll.Lift(frames, () => InputGuard(false));

    public void PlayScenarioMovie(string movie, float ratio, Action onFinish)
    {
        ScenarioMovieUI = ResourceLoader.Load<Scenode>("Prefabs/Scenario/Movie")!
            .Instantiate(GetLayer(CanvasFowardLayer.MOVIE)).Get<ADVScenarioMovieUI>()!;
        ScenarioMovieUI.WhenDestroyed(onFinish);
        ScenarioMovieUI.Play(movie, ratio);
    }

    public void FinishScenarioMovie() => ScenarioMovieUI?.MovieFinish();

    /// <summary>Connects the layers. The story starts behind a black cover, which its first fade removes.</summary>
    void CreatePictures()
    {
        // A canvas that a camera draws costs a rendering pass even when it is empty, so it is off without a picture.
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
