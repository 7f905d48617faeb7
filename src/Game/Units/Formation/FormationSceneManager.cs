namespace Nerith.UI;

/// <summary>
/// The scene of both the decks and the enhancement. Its arguments say which of the two it opens first.
/// </summary>
public sealed class FormationSceneManager : SceneManagerBase
{
    const float MusicFadeSeconds = 0.3f;

    public static void PlayMusic() =>
        SoundUtility.PlayBGM(SoundDefine.eSoundIDs.bgm_0020_fm_school01, MusicFadeSeconds);

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        WindowManager.Instance.ChangeTo(WindowType.Simple);
        PlayMusic();
        switch (data.GetValueOrDefault(SendParameter.FORMATION_MAIN_KEY))
        {
            case "growUp":
                OpenGrowUpView(data);
                break;
            case "formation":
                OpenFormationView();
                break;
        }
        data.GetAfterOpenViewActionForFormationScene()?.Invoke();
        NotifyOnSceneInitialized();
    }

    static void OpenGrowUpView(IReadOnlyDictionary<string, object?> data)
    {
        Header.Instance.SetSection(Section.GrowUp, isCallOnValueChanged: false);
        MainCanvas.AddStrengthenPortalView(new StrengthenPortalPresenter.Context(
            data.GetStrengthenState(StrengthenState.None), data.GetListDispType(StrengthenListCategory.Character)));
        // For a player who comes from a campaign, the portal opens a further screen by itself and hides the loading
        // screen then.
        if (!data.GetIsExistFromCampaignTransit(false))
            Loading.Instance.Hide(LoadingType.Tips);
    }

    static void OpenFormationView()
    {
        Header.Instance.SetSection(Section.Formation, isCallOnValueChanged: false);
        MainCanvas.AddFormationTopView(new FormationTopPresenter.Context(0, HeaderMode.UITop));
        Loading.Instance.Hide(LoadingType.Tips);
    }
}
