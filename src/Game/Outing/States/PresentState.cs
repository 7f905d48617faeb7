using Nerith.Api.Shop;
using Nerith.Auralis;
using Nerith.Ebbet;
using Nerith.Effect;
using Nerith.Networking;
using Nerith.Tutorial;
using Nerith.UI;
using Nerith.UI.Date;
using Nerith.UI.SHOP;
using static Nerith.Date.DateDataUtility;
using static Nerith.Date.DateStateManager;
using static Nerith.General.SoundDefine;

namespace Nerith.Date;

/// <summary>The player chooses presents and gives them to the heroine. After her reaction the outing ends.</summary>
public sealed class PresentState : DateState
{
    const float FadeSeconds = 0.1f;

    [Authored] readonly Quadnode UIParent = null!;
    [Authored] readonly Scenode UIPrefab = null!;

    PresentSelect presentSelect = null!;
    IDisposable? handle, stopbackKey, disposable;
    EffectManager? effectManager;
    EffHandle? effHandle;
    int satisfactionValue;
    bool presented;

    static bool IsTutorial => TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.NonForced_DateEnd);

    DateSatisfaction Satisfaction => GetDateSatisfactionFromValue(satisfactionValue);

    IEnumerable<ItemIcon> Chosen => presentSelect.Elements.Where(static icon => icon.Quantity > 0);

    protected override void OnInit()
    {
        presentSelect = UIPrefab.Instantiate(UIParent.Node).Get<PresentSelect>()!;
        FrontWindow.Show(presentSelect.Node, isShown: true);
        presentSelect.OnClickItem = IsTutorial ? TutorialClickItem : ClickItem;
        presentSelect.OnClickAdd = AddOne;
        presentSelect.OnClickPresentButton = ClickPresentButton;
        presentSelect.OnClickShop = ClickShop;
        presentSelect.OnClickAllClear = ClickAllClear;
    }

    protected override Result OnReadyEnter()
    {
        Say(eSoundTags.DATE_PRESENT_START);
        presentSelect.Node.ActiveSelf = true;
        if (!IsTutorial)
            handle = BackButtonManager.RegisterOnClick(Exit);
        Share.Date3D.SetUpDatePresent();
        return Result.Next;
    }

    protected override Result OnEnter()
    {
        if (Share.Date3D.IsLoading)
            return Result.Continue;
        ShowBackButton();
        ClickAllClear();
        presentSelect.MarkLoved(Share.HeroineId);
        return Result.Next;
    }

    protected override Result OnExit()
    {
        presentSelect.Node.ActiveSelf = false;
        handle?.Dispose();
        Header.ChangeHeaderModeStatic(HeaderMode.Hide);
        StopEffect();
        Manager.Enter(presented ? StateType.EndingEvent : StateType.DateTop);
        return Result.Next;
    }

    protected override void OnDestroy()
    {
        stopbackKey?.Dispose();
        disposable?.Dispose();
    }

    static void ShowBackButton() =>
        Header.Instance.ChangeHeaderMode(main: false, lineHelp: false, back: true, characterRing: false, grand: false,
            hamburger: false);

    // Choosing

    void ClickAllClear()
    {
        foreach (var icon in presentSelect.Elements)
            icon.SetQuantity(0, immediate: true);
        UpdatePresents();
    }

    void UpdatePresents()
    {
        Share.ConsumeItemDictionary = Chosen.ToDictionary(static icon => icon.ItemID, static icon => icon.Quantity);
        presentSelect.SetSelectedNum(Share.ConsumeItemDictionary.Values.Sum());
        satisfactionValue = AnticipateSatisfaction(Share, Chosen);
        presentSelect.SetSatisfaction(satisfactionValue);
        presentSelect.SetReward(Share);
    }

    void ClickItem(ItemIcon icon) => CallClickItemDialog(icon, null);

    /// <summary>Chooses one more of a present. If the limit is reached, the dialog explains why.</summary>
    void AddOne(ItemIcon icon)
    {
        if (LimitOf(icon) <= icon.Quantity)
        {
            CallClickItemDialog(icon, null);
            return;
        }
        icon.SetQuantity(icon.Quantity + 1, immediate: true);
        UpdatePresents();
    }

    /// <summary>The most of this present that can be chosen, given the stock and the other chosen presents.</summary>
    int LimitOf(ItemIcon icon) =>
        Math.Min(PRESENT_MAX - Chosen.Where(other => other != icon).Sum(static other => other.Quantity), icon.MaxQuantity);

    void TutorialClickItem(ItemIcon icon) => CallClickItemDialog(icon, () =>
    {
        presentSelect.EmphasisDecideButton();
        presentSelect.OnClickItem = ClickItem;
    });

    void CallClickItemDialog(ItemIcon icon, Action? then)
    {
        if (icon.MaxQuantity < 1)
        {
            Dialog.Instance.AddHintDialog(HintType.DatingItem, ClickShop).Subscribe().AddTo(this);
            return;
        }
        var limit = LimitOf(icon);
        if (limit < 1)
        {
            Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE, Word.DATING_PRESENT_LIMIT_ERROR_DIALOG, "OK")
                .Subscribe().AddTo(this);
            return;
        }
        Dialog.Instance.AddAmountDialog(
            Word.DIALOG_ITEM_SELECT_TITLE, MasterData.GetMItem(icon.ItemID)!, icon.Quantity, limit, (response, amount) =>
        {
            if (response is DialogResponse.Confirm or DialogResponse.Yes)
                icon.SetQuantity(amount, immediate: true);
            UpdatePresents();
            then?.Invoke();
        }, isSetZero: true).Subscribe().AddTo(this);
    }

    // Buying more

    void ClickShop() => API.ShopGet(eventId: 0).Answered(OpenShop).Subscribe().AddTo(this);

    void OpenShop(ResponseGet response)
    {
        Header.Instance.SetSection(Section.Shop, isCallOnValueChanged: false);
        var presents = new ShopData(response.GoodsList, ShopCategoryType.NormalCrystal, QuestUtility.Match);
        var shop = MainCanvas.AddShopView(new(presents, TransitionType: TransitionType.BackButtonOnly));
        shop?.AfterClose += ReturnFromShop;
    }

    /// <summary>Shows the new stock and restores the choice from before the visit to the shop.</summary>
    void ReturnFromShop()
    {
        var chosen = Share.ConsumeItemDictionary ?? [];
        presentSelect.Remake();
        presentSelect.MarkLoved(Share.HeroineId);
        foreach (var icon in presentSelect.Elements)
            icon.SetQuantity(chosen.GetValueOrDefault(icon.ItemID), immediate: true);
        UpdatePresents();
        DateSceneManager.PlayBGM();
        Header.Instance.SetSection(Section.Heroine, isCallOnValueChanged: false);
        ShowBackButton();
    }

    // Giving

    void ClickPresentButton()
    {
        Header.ChangeHeaderModeStatic(HeaderMode.Hide);
        presented = true;
        stopbackKey = BackButtonManager.CreateStopBackKeyHandle();
        MainCanvas.AddDatePresent(new PresentForYouArgument(Satisfaction, Share, AfterPresentForYou, FinishPresentReaction));
        presentSelect.Node.ActiveSelf = false;
        Say(eSoundTags.DATE_PRESENT);
        if (SatisfactionEffect(Satisfaction) is { Length: > 0 } effect)
            effHandle = (effectManager ??= EffectManager.CreateInstance(Node.Scene!, Share.Date3D.Camera))
                .Play(effect, Share.RentEventMacroParent.Position, Share.RentEventMacroParent.Rotation, Vector3.One);
    }

    /// <summary>Starts the heroine's reaction.</summary>
    void AfterPresentForYou()
    {
        LovedPresents.Learn(Share.HeroineId, Share.ConsumeItemDictionary!.Keys);
        disposable = Share.Date3D.PresentReaction().Subscribe(heroine => heroine?.SetSatisfaction(Satisfaction));
        Say(PresentTag(Satisfaction));
    }

    void FinishPresentReaction()
    {
        disposable?.Dispose();
        PresentFade.FadeIn(UIManager.Instance.GetFadeFadeTransforms(), EasingPattern.SineInOut, FadeSeconds).Subscribe(
            fade => Share.Fade = fade, _ =>
            {
                Share.Date3D.ReturnEventMacroAnimator();
                var step = IsTutorial ? LocalUser.Instance.SetTutorialFlag((int)TutorialDefine.eTutorialIds.DATE_PRESENT_20)
                    : Observable.ReturnUnit();
                step.Subscribe(_ => Finish()).AddTo(this);
            }).AddTo(this);
    }

    void Finish()
    {
        stopbackKey?.Dispose();
        MainCanvas.Instance.CloseView(CanvasLayer.Overlay);
        SoundManager.Instance.VoicePlayer.Stop(FadeSeconds);
        Share.DateSceneManager.EndOuting(Exit, "やめる", () =>
        {
            // The server has refused the presents, so the player keeps them.
            presented = false;
            Share.Fade.Alive()?.Node.DestroyNow();
            Exit();
        });
    }

    void Say(eSoundTags occasion) => DateDataUtility.Say(Share.HeroineId, occasion);

    void StopEffect()
    {
        if (effHandle is not null)
            effectManager?.Stop(effHandle, isHide: false);
        effHandle = null;
    }
}
