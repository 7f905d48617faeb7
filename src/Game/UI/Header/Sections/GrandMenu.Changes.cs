using Nerith.Home;
using Nerith.Networking;
using Nerith.Tutorial;
using Nerith.UI.SHOP;
using static Nerith.General.LevelManager;
using Arguments = System.Collections.Generic.Dictionary<string, object?>;

namespace Nerith.UI;

// The way into each section, behind the loading screen: its first screen anew where its scene is the current one, else that scene.
public sealed partial class GrandMenu
{
    /// <summary>The tutorial of outings is played with her.</summary>
    const int TutorialHeroine = 1;

    static bool IsIn(SceneType scene) => LevelManager.Instance.CurrentSceneType == scene;

    static void HideTips() => Loading.Instance.Hide(LoadingType.Tips);

    void Change(Section section)
    {
        if (IsChangingSection)
            return;
        var (former, pending) = (NowSection, changeToFunctionArgumentData);
        IsChangingSection = true;
        Loading.Instance.Show(LoadingType.Tips);
        Header.Instance.CloseMenu();
        Mark(section);
        var hasBegun = section switch
        {
            Section.Home => ChangeHomeSection(),
            Section.GrowUp => ChangeGrowUpSection(pending),
            Section.Formation => ChangeFormationSection(),
            Section.Quest => ChangeQuestSection(pending),
            Section.Heroine => ChangeHeroineSection(pending),
            Section.Shop => ChangeShopSection(former),
            _ => ChangeGachaSection(pending)
        };
        if (!hasBegun)
            Abandon(former);
    }

    void ClearChangeToFunctionArgumentData()
    {
        changeToFunctionArgumentData = null;
        IsChangingSection = false;
    }

    /// <summary>The player stays where he was, with his screens.</summary>
    void Abandon(Section former)
    {
        ClearChangeToFunctionArgumentData();
        Mark(former);
        Header.ChangeHeaderModeStatic(MainCanvas.Instance.GetTopContentView()?.HeaderMode ?? WindowManager.Instance.CurrentBaseHeaderMode);
        HideTips();
    }

    /// <summary>False while another change of scene runs.</summary>
    bool ChangeScene(SceneType scene, Arguments? arguments, Action? arrived = null)
    {
        if (!LevelManager.Instance.ChangeTo(scene, arrived, arguments))
            return false;
        // This is told however the change ends.
        LevelManager.Instance.OnComplete.AsObservable().Take(1).Subscribe(_ => ClearChangeToFunctionArgumentData()).AddTo(this);
        MainCanvas.Instance.DeleteAllView();
        return true;
    }

    bool Replace(Func<UIView?> open, bool hidesTips = true)
    {
        MainCanvas.Instance.DeleteAllView();
        if (open() is not { } top)
            return false;
        top.AddOpenComplateCallback = ClearChangeToFunctionArgumentData;
        if (hidesTips)
            HideTips();
        return true;
    }

    bool ChangeHomeSection()
    {
        if (!IsIn(SceneType.Main) || HomeManager.IsInstance && HomeManager.Instance.IsReservedStageLoad)
            return ChangeScene(SceneType.Main, null, static () => Header.Instance.ChangeHeaderMode(HeaderMode.Home));
        MainCanvas.Instance.DeleteAllView();
        if (WindowManager.Instance.CurrentWindowType != WindowType.Home)
            WindowManager.Instance.ChangeTo(WindowType.Home);
        MainCanvas.AddHomeTopView();
        HomeManager.Instance.SetCameraAsMain();
        Header.Instance.ChangeHeaderMode(HeaderMode.Home);
        ClearChangeToFunctionArgumentData();
        HideTips();
        return true;
    }

    bool ChangeGrowUpSection(Arguments? pending)
    {
        var state = pending.GetStrengthenState(StrengthenState.None);
        var category = pending.GetListDispType(StrengthenListCategory.Character);
        // Sent by a campaign, the portal leads on by itself and ends the loading screen there.
        var leadsOn = pending.GetIsExistFromCampaignTransit(false);
        if (IsIn(SceneType.Formation))
            return Replace(() => MainCanvas.AddStrengthenPortalView(new StrengthenPortalPresenter.Context(state, category)), !leadsOn);
        var arguments = new Arguments { [SendParameter.FORMATION_MAIN_KEY] = "growUp" };
        if (pending is not null)
        {
            arguments.AddStrengthenState(state);
            arguments.AddListDispType(category);
            arguments.AddIsExistFromCampaignTransit(leadsOn);
        }
        return ChangeScene(SceneType.Formation, arguments);
    }

    bool ChangeFormationSection() => IsIn(SceneType.Formation)
        ? Replace(static () => MainCanvas.AddFormationTopView(new FormationTopPresenter.Context(0, HeaderMode.UITop, IsChangeBGM: true)))
        : ChangeScene(SceneType.Formation, new() { [SendParameter.FORMATION_MAIN_KEY] = "formation" });

    bool ChangeQuestSection(Arguments? pending)
    {
        const int mapMusic = 1013;
        if (pending is not null || MainCanvas.Instance.GetBottomContentView() is not QuestPortalView { Context: { } lists })
            return ChangeScene(SceneType.Quest, pending);
        if (Auralis.SoundManager.Instance.AudioPlayer.Sounds.Any(static sound => sound.IsPlaying() && sound.SoundData.Id == mapMusic))
            QuestUtility.PlayQuestPortalBGM();
        return Replace(() => MainCanvas.AddQuestPortalView(lists));
    }

    bool ChangeHeroineSection(Arguments? pending)
    {
        var arguments = new Arguments(pending?.Where(static entry => SendParameter.CommunicateKeys.Contains(entry.Key)) ?? []);
        arguments.AddCommunicateHeroineID(TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.NonForced_DateEnd)
            ? TutorialHeroine
            : arguments.GetCommunicateHeroineID(CommunicateManager.HeroineId));
        return ChangeScene(SceneType.Communicate, arguments);
    }

    bool ChangeGachaSection(Arguments? pending) => ChangeScene(SceneType.Gacha, pending, static () =>
    {
        HomeManager.KillInstance();
        Header.Instance.ChangeHeaderMode(HeaderMode.Gacha);
        HideTips();
    });

    /// <summary>The screens stay until the goods have come.</summary>
    bool ChangeShopSection(Section former)
    {
        var hasCome = false;
        API.ShopGet(0).Subscribe(request =>
        {
            hasCome = true;
            OpenShop(request.Response.GoodsList);
        }, _ =>
        {
            if (!hasCome)
                Abandon(former);
        }).AddTo(this);
        return true;
    }

    void OpenShop(IReadOnlyList<Api.Shop.Goods> goods)
    {
        var wish = ShopOpenCondition ?? new(ShopCategoryType.PaidCrystal);
        var data = new ShopData(goods, wish.EShopCategoryType, wish.Match);
        var isLacking = ShopCommon.IsLackPurchaseID(goods, wish.PurchaseID);
        ShopOpenCondition = null;
        MainCanvas.Instance.DeleteAllView();
        if (isLacking)
            ShopListView.LackDialog().Subscribe();
        _ = data.EShopType switch
        {
            ShopType.Normal => MainCanvas.AddShopView(new ShopToggleGroupPresenter.Context(data, isLacking ? -1 : wish.PurchaseID)),
            ShopType.TimeLimited => MainCanvas.AddShopView(new ShopToggleGroupPresenter.Context(data)),
            ShopType.RankMedal => MainCanvas.AddRankMedalShopView(new RankMedalShopPresenter.Context(data, HeaderMode.UITop)),
            ShopType.EventPoint => MainCanvas.AddEventPointShopView(
                new EventPointShopPresenter.Context(ResumeSettings.Instance.EventID.Value, data, HeaderMode.UITop)),
            _ => null
        };
        Header.Instance.ChangeHeaderMode(HeaderMode.UITop);
        ClearChangeToFunctionArgumentData();
        HideTips();
    }
}
