using Nerith.HeartScope;

namespace Nerith.UI;

/// <summary>
/// Opens what lies over the stage: the heroine's screen, and the one beyond it that the scene's arguments name.
/// </summary>
public sealed class CommunicateUIManager : Component
{
    public const string DATA_KEY_SUB_VIEW = "sub";

    public enum SubView { None, Profile, Dating, HeartScope, Lesson }

    public CommunicateManager CommunicateManager { get; private set; } = null!;

    public int HeroineID { get; private set; } = -1;

    public IReadOnlyDictionary<string, object?>? Datas { get; private set; }

    public void OnAwake(CommunicateManager communicateManager, int heroineId, IReadOnlyDictionary<string, object?>? datas)
    {
        CommunicateManager = communicateManager;
        HeroineID = heroineId;
        Datas = datas;
        Header.Instance.Show();
        var subView = datas.GetCommunicateSubView();
        if (subView != SubView.None)
            Loading.Instance.Show(LoadingType.Tips);
        var top = MainCanvas.AddHeroineTopView(new(communicateManager, heroineId)
        {
            HeroineCommunicateState = datas.GetHeroineCommunicateState(HeroineCommunicateState.None),
            IsSkipPlayBGM = datas.IsSkipPortalBGM()
        });
        top.WhenOpen(subView switch
        {
            SubView.Profile => OpenProfileView,
            SubView.Dating => OpenDatingView,
            SubView.HeartScope => OpenHeartScopeSelectView,
            SubView.Lesson => OpenLessonView,
            _ => null
        });
    }

    public void OpenProfileView() => HeroineProfilePresenter.Open(new(HeroineID, CommunicateManager)
    {
        OpenContentsType = Datas.GetProfileTab(), SelectId = Datas.GetSelectID()
    }).EndLoading().AddTo(this);

    public void OpenDatingView()
    {
        Header.Instance.UpdateRingHeroineLevel();
        DatePresenter.Open(new(HeroineID, Datas, CommunicateManager)).EndLoading().AddTo(this);
    }

    /// <summary>Opens the choice of growth boards, and over it the board that the arguments name, if any.</summary>
    public void OpenHeartScopeSelectView()
    {
        var choice = MainCanvas.AddHeartScopeSelectView(new(HeroineID, Datas!.GetHeartScopeCharacterID()));
        CommunicateManager.RestBehind(choice);
        choice.WhenOpen(OpenHeartScopeView);
    }

    /// <summary>The board ends the loading screen itself, when it is drawn.</summary>
    public void OpenHeartScopeView()
    {
        var character = Datas!.GetHeartScopeCharacterID();
        if (HeartScope.Utility.Chatacter.IsValidID(character))
            HeartScope.Utility.View.AddHeartScopeView(new HeartScopeData
            {
                CharacterID = character, NodeID = Datas!.GetHeartScopeNodeID(), EntranceHeroineId = HeroineID
            }).Subscribe().AddTo(this);
        else
            HideLoading();
    }

    public void OpenLessonView() => MainCanvas.AddTrainingView().WhenOpen(HideLoading);

    internal static void HideLoading() => Loading.Instance.Hide();
}

static class OpeningExtensions
{
    /// <summary>Ends the loading screen when the new screen has opened, or could not be opened.</summary>
    public static IDisposable EndLoading(this Observable<UIView> opening) => opening.Subscribe(
        static view => view.WhenOpen(CommunicateUIManager.HideLoading),
        static outcome =>
        {
            if (outcome.IsFailure)
                CommunicateUIManager.HideLoading();
        });
}
