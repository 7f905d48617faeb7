using Nerith.Networking;
using Nerith.Tutorial;

namespace Nerith.UI;

/// <summary>The side menu: everything that is not a section. It has the back key while it is open.</summary>
public sealed class HeaderMenu : Component
{
    const float SlideSeconds = 0.24f;

    [Authored] readonly Quadnode drawer = null!;
    [Authored] readonly CanvasGroup shade = null!;
    [Authored] readonly Button campaignButton = null!, communityButton = null!, dataDownloadButton = null!;

    readonly SerialDisposable handle = new();
    Tween? slide;

    /// <summary>None until the community has opened.</summary>
    static string? CommunityPage => Deployment.Current.AddressOf("community_page");

    /// <summary>It takes touches only while it is open, however long it is seen.</summary>
    public void SetOpen(bool isOpen)
    {
        slide?.Kill();
        Node.ActiveSelf = true;
        Node.Get<CanvasGroup>()!.BlocksTouches = isOpen;
        handle.Disposable = isOpen ? BackButtonManager.RegisterBackAction(CloseMenu) : null;
        if (isOpen)
            UpdateButtonInteractable();
        slide = Tween.Value(shade.Alpha, isOpen ? 1 : 0, SlideSeconds, Reveal).Ease(isOpen ? Ease.CubicOut : Ease.CubicIn)
            .Unscaled().For(this).OnComplete(() => Node.ActiveSelf = isOpen);
        Reveal(shade.Alpha);
    }

    public void UpdateButtonInteractable()
    {
        campaignButton.Interactable = TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.HOME_7);
        communityButton.Interactable = CommunityPage is not null;
    }

    protected override void OnDestroy() => handle.Dispose();

    void Reveal(float share) =>
        (shade.Alpha, drawer.AnchoredPosition) = (share, drawer.AnchoredPosition with { X = (1 - share) * drawer.Width });

    void CloseMenu()
    {
        if (Header.IsInstance && Header.Instance.IsMenuOpen)
            Header.Instance.MenuButtonAction();
    }

    void BackToTitle() => Dialog.Instance.AddYesNoDialog(
        Word.RETURN_TITLE_DIALOG_TITLE, Word.RETURN_TITLE_DIALOG)
        .Where(static yes => yes).Subscribe(static _ =>
    {
        Loading.Instance.Show(LoadingType.Tips);
        LevelManager.Instance.ResetToFirstScene();
    });

    void OpenItemList() => MainCanvas.AddItemListView();

    void OpenSetting() => MainCanvas.AddGameSetting();

    void OpenGem() => MainCanvas.AddGemInfo();

    void OpenHelpWebview() => MainCanvas.AddNoticeView(new(Environment.WebHelpURL, UseDate: true, CheckEnable: false));

    void OpenSupport() => MainCanvas.AddUserSupport();

    void OpenAccountCoop() => MainCanvas.AddAccountCoop();

    void OpenCommunity() => OutsidePage.Open(CommunityPage ?? "");

    void OpenFriend() => Visit(
        API.GetFriend().InThisScene().Select(static request => MainCanvas.AddFriendTopView(new FriendTopPresenter.Context(request.Response))));

    void OpenUserProfile() => Visit(API.UserInfo(LocalUser.Instance.FollowCode.CurrentValue).InThisScene()
        .Select(static request => MainCanvas.AddUserProfileView(new UserProfileArgument(IsEditable: true, request.Response))));

    void OpenCampaign() => API.CampaignGet().InThisScene()
        .Subscribe(static request => MainCanvas.AddHomeCampaignView([.. request.Response.CampaignList])).AddTo(this);

    void OpenAllDownloadDialog()
    {
        dataDownloadButton.Interactable = false;
        FullDownload.Offer().Do(onDispose: () => dataDownloadButton.Alive()?.Interactable = true).Subscribe().AddTo(this);
    }

    /// <summary>Leaves the menu for a full screen, from which it cannot be opened again.</summary>
    void Visit(Observable<UIView?> opened)
    {
        CloseMenu();
        opened.Subscribe(static view =>
        {
            var hidden = new MenuDisableHandle();
            view.Subscribe(_ => hidden.Dispose());
        }).AddTo(this);
    }

    /// <summary>Hides the menu button until it is disposed.</summary>
    public sealed class MenuDisableHandle : IDisposable
    {
        public MenuDisableHandle() => Show(false);

        public void Dispose() => Show(true);

        static void Show(bool active)
        {
            if (Header.IsInstance)
                Header.Instance.MenuActive(active);
        }
    }
}
