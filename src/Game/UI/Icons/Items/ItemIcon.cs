namespace Nerith.UI;

/// <summary>
/// The icon of everything that the player can own, get or choose. This file loads its picture; the others set its
/// content, its corners and its long press. All parts but the image are optional in the template.
/// </summary>
public partial class ItemIcon : IconBase
{
    const int Nothing = -1;

    [Authored] readonly ButtonEx? button = null;
    [Authored] ItemIconType type;

    ItemIconType displayIconType = ItemIconType.None;
    int displayIconID = Nothing;
    IDisposable? itemIconDisposable;
    bool is_clear;

    /// <summary>
    /// The kind. <see cref="ItemIconType.Item"/> also means that none was chosen, so that the first content decides.
    /// </summary>
    public ItemIconType Type => type;

    public ButtonEx? Button => button;

    public int ItemID { get; set; } = Nothing;

    public string Name { get; set; } = "";

    public string Description { get; set; } = "";

    public static ItemIconType ConvertItemIconType(eRewardTypes rewardType) => rewardType switch
    {
        eRewardTypes.WeaponMaterial => ItemIconType.Material,
        eRewardTypes.Item => ItemIconType.Item,
        eRewardTypes.Weeapon => ItemIconType.Weapon,
        eRewardTypes.Card => ItemIconType.Card,
        eRewardTypes.Character => ItemIconType.CharacterBUC,
        eRewardTypes.CardSkill => ItemIconType.CardSkill,
        eRewardTypes.PassiveSkill => ItemIconType.PassiveSkill,
        eRewardTypes.ExchangePoint => ItemIconType.ExchangePoint,
        eRewardTypes.GachaTicket => ItemIconType.GachaTicket,
        eRewardTypes.Title => ItemIconType.Title,
        eRewardTypes.Scenario => ItemIconType.Scenario,
        eRewardTypes.Parameter => ItemIconType.Status,
        eRewardTypes.CharaStory => ItemIconType.CharacterQuest,
        eRewardTypes.Poem => ItemIconType.Poem,
        eRewardTypes.Voice => ItemIconType.Voice,
        eRewardTypes.FacialMotion => ItemIconType.FacialMotion,
        eRewardTypes.BodyMotion => ItemIconType.BodyMotion,
        eRewardTypes.Stage => ItemIconType.StageThumbnail,
        eRewardTypes.SubScription => ItemIconType.SubScription,
        eRewardTypes.Fragment => ItemIconType.CharacterFragment,
        eRewardTypes.RankMedal => ItemIconType.Medal,
        eRewardTypes.EventPoint => ItemIconType.EventPoint,
        eRewardTypes.Money => ItemIconType.Money,
        eRewardTypes.Drop => ItemIconType.Drop,
        eRewardTypes.Crystal => ItemIconType.Crystal,
        _ => ItemIconType.None
    };

    public static bool IsCardIcon(ItemIconType kind) =>
        kind is ItemIconType.Card or ItemIconType.CardFull or ItemIconType.CardView or ItemIconType.CardSkill
            or ItemIconType.CardSmall;

    public static bool IsCharaIcon(ItemIconType kind) =>
        ShowsCharacterRow(kind) || kind is ItemIconType.CharacterQuest or ItemIconType.CharacterBUC;

    public bool IsCardIcon() => IsCardIcon(type);

    public bool IsDefaultType() => type == ItemIconType.Item;

    public bool IsSetButton() => button is not null;

    public virtual void SetItemType(ItemIconType kind)
    {
        type = kind;
        DisableLongClickForSubScription();
    }

    public virtual void SetItemType(eRewardTypes rewardType) => SetItemType(ConvertItemIconType(rewardType));

    /// <summary>Sets whether skills are shown without their plate, from the next content on.</summary>
    public void SetClear(bool flag) => is_clear = flag;

    public void SetEnable(bool on) => Image.Enabled = on && Image.Sprite is not null;

    /// <summary>Nothing calls this.</summary>
    public void SetItemIconActive(bool on)
    {
        Node.ActiveSelf = on;
        button?.Node.ActiveSelf = on;
    }

    /// <summary>Shows the picture of an id and all corners.</summary>
    public void ReflectUI(int itemID)
    {
        ItemID = itemID;
        ReflectIcon();
        ReflectSubs();
    }

    /// <summary>Loads the picture, unless it is shown already.</summary>
    public void ReflectIcon()
    {
        var id = GetDisplayIconID(is_clear);
        if ((type, id) == (displayIconType, displayIconID))
            return;
        ReleasePicture();
        displayIconType = type;
        displayIconID = id;
        NowState = State.Loading;
        SetSetting(loadingSetting);
        itemIconDisposable = ItemIconManager.LoadSprite(type, id, this)
            .Subscribe(this, static (sprite, icon) => icon.Loaded(sprite, icon));
    }

    /// <summary>The number of the picture, which several things may share.</summary>
    public int GetDisplayIconID(bool is_clear) => type switch
    {
        ItemIconType.Memoribilia => MasterData.GetMHeroineMemorabilia(ItemID)?.Icon.ToInt(ItemID) ?? ItemID,
        ItemIconType.PassiveSkill => MasterData.GetMPassive(ItemID)?.ImageNo ?? 0,
        ItemIconType.SkillCategory => (int?)SkillLook.Of(ItemID)?.CategoryIcon ?? 0,
        ItemIconType.SkillAttribute => (int?)SkillLook.Of(ItemID)?.AttributeIcon ?? 0,
        ItemIconType.Skill => (int?)SkillLook.Of(ItemID)?.CardIcon(is_clear) ?? 0,
        _ => ItemID
    };

    public override void Clear()
    {
        base.Clear();
        ItemID = Nothing;
        ReleasePicture();
        SetInitCommon("", "", 0);
        ReflectSubs();
    }

    /// <summary>Hides picture and frame. Kind and id are kept.</summary>
    public void Unset()
    {
        SetSetting(notSetting);
        ReleasePicture();
        Hide(rankFrame);
        Hide(limitBreakMark);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        DisableLongClickForSubScription();
        button?.OnLongPointerDownAsObservable().Subscribe(LongClickInternal).AddTo(this);
        SetLongClickAnim();
    }

    protected override void OnDestroy()
    {
        ReleasePicture();
        base.OnDestroy();
    }

    static bool ShowsCharacterRow(ItemIconType kind) => kind is ItemIconType.Character or ItemIconType.CharacterFull
        or ItemIconType.CharacterLarge or ItemIconType.CharacterView or ItemIconType.CharacterIllust
        or ItemIconType.CharacterBattle;

    void ReleasePicture()
    {
        itemIconDisposable?.Dispose();
        ItemIconManager.UnloadIcon(displayIconType, displayIconID, this);
        displayIconID = Nothing;
    }
}
