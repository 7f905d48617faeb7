/*
 * Handles the side menu's buttons. Most handlers open a view on MainCanvas directly, while
 * friends, profile and campaign first request the data that their view shows. Friends and profile
 * also pass through Visit, which closes the menu and keeps its button hidden until the opened view
 * emits.
 */
using Nerith.Networking;
using Nerith.Tutorial;

namespace Nerith.UI;

/// <summary>The side menu: everything that is not a section.</summary>
public sealed class HeaderMenu : HeaderDrawer
{
    [Authored] readonly Button campaignButton = null!, communityButton = null!, dataDownloadButton = null!;

    /// <summary>The address of the community's page; null until the community has opened.</summary>
    static string? CommunityPage => Deployment.Current.AddressOf("community_page");

    public override void UpdateButtonInteractable()
    {
        campaignButton.Interactable = TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.HOME_7);
        // The address is read when this method runs, so a change to it reaches the button only at
        // the next call.
        communityButton.Interactable = CommunityPage is not null;
    }

    void BackToTitle() => Dialog.Instance.AddYesNoDialog(
        Word.RETURN_TITLE_DIALOG_TITLE, Word.RETURN_TITLE_DIALOG, costs: true)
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

    void OpenFriend() => Visit(API.GetFriend().InThisScene()
        .Select(static request => MainCanvas.AddFriendTopView(new FriendTopPresenter.Context(request.Response))));

    void OpenUserProfile() => Visit(API.UserInfo(LocalUser.Instance.FollowCode.CurrentValue).InThisScene()
        .Select(static request => MainCanvas.AddUserProfileView(new UserProfileArgument(IsEditable: true, request.Response))));

    /// <summary>
    /// Does not go through Visit, so the menu is not closed here and its button stays.
    /// </summary>
    void OpenCampaign() => API.CampaignGet().InThisScene()
        .Subscribe(static request => MainCanvas.AddHomeCampaignView([.. request.Response.CampaignList])).AddTo(this);

    void OpenAllDownloadDialog()
    {
        // Switched off first, so that a second press cannot start another offer. The disposal
        // callback runs on completion, failure or the menu's end, and by then the button may be
        // gone, hence Alive.
        dataDownloadButton.Interactable = false;
        FullDownload.Offer().Do(onDispose: () => dataDownloadButton.Alive()?.Interactable = true).Subscribe().AddTo(this);
    }

    /// <summary>Leaves the menu for a full screen, from which it cannot be opened again.</summary>
    void Visit(Observable<UIView?> opened)
    {
        CloseMenu();
        opened.Subscribe(static view =>
        {
            // Created only once the view has been opened, so a failed request leaves the menu
            // button visible.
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
            // A handle can outlive the header, for instance when the scene changes; then there is
            // no button to switch.
            if (Header.IsInstance)
                Header.Instance.MenuActive(active);
        }
    }
}
