using Nerith.Title;
using Nerith.UI;

namespace Nerith.Promotion;

/// <summary>Plays a movie, which the player can skip. The scene that the title would open follows.</summary>
public sealed class PromotionSceneManager : SceneManagerBase
{
    public const string KEY_ARGUMENT = "PromotionArgument";

    [Authored] readonly Canvas canvas = null!;
    [Authored] readonly UrlMoviePlayer movieObject = null!;
    [Authored] readonly RawImage screenObject = null!;

    PromotionData? argument;
    bool isEntered, isOver;

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        UIManager.Instance.SetUiCamera(canvas);
        argument = data.GetValueOrDefault(KEY_ARGUMENT) as PromotionData;
        movieObject.OnPrepareCompleted = OnPrepareCompleted;
        movieObject.OnSeekCompleted = OnSeekCompleted;
        movieObject.OnErrorReceived = OnSeekCompleted;
        if (argument is null)
            OnSeekCompleted();
        else
            movieObject.Initialize(argument.filename, Camera.Main, screenObject);
    }

    public override void ChangeToComplete() => isEntered = true;

    /// <summary>Leaves the scene after the movie has ended, was skipped, or could not be played.</summary>
    public void OnSeekCompleted()
    {
        if (isOver)
            return;
        isOver = true;
        Run(Leave());
        NotifyOnSceneInitialized();
    }

    void OnPrepareCompleted()
    {
        Auralis.SoundManager.Instance.AudioPlayer.Stop();
        NotifyOnSceneInitialized();
        Loading.Instance.Hide();
    }

    /// <summary>Changes to the next scene. That is possible only after the change to this one has ended.</summary>
    IEnumerator<Wait> Leave()
    {
        yield return Wait.Until(() => isEntered);
        argument?.Callback?.Invoke();
        TitlePresenter.ChangeScene();
    }
}

/// <param name="filename">The movie's name on the movie server.</param>
/// <param name="Callback">Runs when the movie has ended or was skipped.</param>
public sealed record PromotionData(string filename = "", Action? Callback = null);
