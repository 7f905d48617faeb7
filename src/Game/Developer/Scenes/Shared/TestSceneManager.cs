using Nerith.UI;

namespace Nerith.Developer;

/// <summary>
/// The head of a scene that only developers see. It logs in if nobody has, so that it can be entered from anywhere, and
/// begins when the data is there.
/// </summary>
public abstract class TestSceneManager : SceneManagerBase
{
    readonly DataLoader dataLoader = new();

    public override void OnInitialize()
    {
        base.OnInitialize();
        Header.ChangeHeaderModeStatic(HeaderMode.Hide);
        BackButtonManager.RegisterBackAction(ToHome).AddTo(this);
    }

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data) => Run(Prepare());

    public void ToTitle() => LevelManager.Instance.ResetToFirstScene();

    public void ToHome() => LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);

    /// <summary>Master data, the player's own and the catalog of downloads are there.</summary>
    protected abstract void Begin();

    protected override void OnDestroy()
    {
        dataLoader.Dispose();
        base.OnDestroy();
    }

    /// <summary>A login that fails leads to the title by itself.</summary>
    IEnumerator<Wait> Prepare()
    {
        var isLoggedIn = false;
        yield return Wait.For(dataLoader.Load().Do(_ => isLoggedIn = true));
        if (!isLoggedIn)
            yield break;
        yield return Wait.Until(static () => ResourceLoader.IsLoadCatalog);
        Begin();
        Loading.Instance.Hide();
        NotifyOnSceneInitialized();
    }
}
