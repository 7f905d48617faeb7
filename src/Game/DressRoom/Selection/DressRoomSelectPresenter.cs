using Nerith.Api.DataUserInventory;
using Nerith.DressRoom;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>The costumes of one heroine. A tap has her try one on behind the curtain; only the decision counts.</summary>
public sealed class DressRoomSelectPresenter : UIPresenter<int>
{
    /// <summary>How long the curtain stays closed after a change, so that hair and cloth come to rest.</summary>
    const float SettleSeconds = 0.5f;

    /// <summary>How far the mark of a costume reaches out to the left of the list.</summary>
    const float Rim = 16;

    [Authored] readonly DressRoomSelectView view = null!;

    DressRoomCharacterManager heroine = null!;
    int heroineID = -1;
    Routine? change;

    /// <summary>The costume that the heroine tries on.</summary>
    public TUserCharacterInventory? Previewed => view.CharacterPage.CurrentSelectedInventory;

    public bool IsWearSelectingDress => Previewed?.CharacterId == HeroineUtility.GetWornCostume(heroineID)?.CharacterId;

    /// <summary>Lists a heroine's costumes and marks the one that she wears. False if the player does not have her.</summary>
    public bool ChangeCharacter(int heroineId)
    {
        if (HeroineUtility.GetWornCostume(heroineId) is not { } worn)
            return false;
        heroineID = heroineId;
        view.SetHeroine(heroineId);
        view.CharacterPage.Show(HeroineUtility.GetCostumes(heroineId), worn);
        return true;
    }

    /// <summary>Brings the heroine in, and ends the loading screen.</summary>
    public void Init(DressRoomPhotoScripts photos)
    {
        heroine = photos.DressRoomCharacterManager;
        heroine.View = view;
        photos.DressRoomOperator.TextBoxSpacer = view.TextBoxSpacer;
        Run(InitCharacter());
    }

    /// <summary>Brings in the heroine whose costumes are listed now. She does not comment on what she wears.</summary>
    public void LoadCurrentCharacter()
    {
        heroine.CharaChanged = false;
        Change();
    }

    protected override void OnAwake(int heroineId)
    {
        view.CharacterPage.OnClick = _ => Change();
        ChangeCharacter(heroineId);
    }

    IEnumerator<Wait> InitCharacter()
    {
        yield return Wait.For(LoadPreviewed());
        Loading.Instance.Hide(LoadingType.Tips);
    }

    /// <summary>Has the heroine change. If she is changing already, she goes on to the costume that is chosen by then.</summary>
    void Change()
    {
        if (change is not { IsDone: false })
            change = Run(ChangeBehindCurtain());
    }

    /// <summary>The curtain leaves the costumes free, so that the player can decide or choose another one meanwhile.</summary>
    IEnumerator<Wait> ChangeBehindCurtain()
    {
        using var noWayBack = BackButtonManager.CreateStopBackKeyHandle();
        TUserCharacterInventory? worn;
        try
        {
            var free = ((Quadnode)view.Transform).Width - view.TextBoxSpacer.Width + Rim;
            do
            {
                SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0313_sys_change_clothes);
                yield return Wait.For(Loading.Instance.CloseCurtain(free));
                do
                {
                    worn = Previewed;
                    yield return Wait.For(LoadPreviewed());
                    yield return Wait.Seconds(SettleSeconds);
                }
                while (worn != Previewed);
                yield return Wait.For(Loading.Instance.OpenCurtain());
            }
            while (worn != Previewed);
        }
        finally
        {
            if (Loading.IsShown)
                Loading.Instance.Hide(LoadingType.Curtain);
        }
    }

    IEnumerator<Wait> LoadPreviewed()
    {
        if (Previewed is not { } costume)
            yield break;
        yield return Wait.For(heroine.LoadStart(costume.CharacterId));
        heroine.SetCharacter();
        view.SetInteractable(true);
    }

    void ClickDecide()
    {
        var costumeId = Previewed!.CharacterId;
        if (costumeId == LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(heroineID)?.DispUserCharacterId)
            UIManager.CreateToast("この衣装は着用中です");
        else
            ApiHeroineSetCharacter(costumeId);
    }

    void ApiHeroineSetCharacter(int costumeId) => API.HeroineCostume(costumeId).Subscribe(request =>
    {
        // With the sign of the connection, a closed curtain has gone too.
        if (change is { IsDone: false })
            Loading.IsShown = true;
        UIManager.CreateToast(MessageUtility.GetMessage(MessageDefine.eMessageIds.CHANGE_COSTUME));
        LocalUser.Instance.Merge(request.Response);
        view.CharacterPage.Refresh();
    }).AddTo(this);
}
