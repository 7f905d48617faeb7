namespace Nerith.UI;

/// <summary>
/// Draws the frames and corners. Each method first hides its parts, and then shows those that are needed.
/// </summary>
public partial class ItemIcon
{
    [Authored] readonly Image? backGround = null, rankFrame = null, rankImage = null, cover = null, limitBreakMark = null;
    [Authored] readonly Image? attributeIconBaseImage = null, attributeLeftImage = null, attributeBottomRightImage = null;
    [Authored] readonly Text? rightBottomText = null;
    [Authored] readonly Scenode? lockMark = null, equipmentMark = null;
    [Authored] readonly UISwitch? attributeSwitch = null, equipMode = null;
    [Authored] readonly HeroineIcon? equipmentCharaIcon = null;

    /// <summary>Where cards show the letters of their rarity, in place of stars.</summary>
    [Authored] readonly Image? ICN_Rank = null;

    // These are shown and hidden together with the node that they stand on.
    [Authored] readonly Image? attributeMark = null, weaponTypeMark = null;
    [Authored] readonly Text? quantity = null, eventBonusNumText = null, price = null, skillName = null;

    Sprite? backgroundSprite;
    bool isSetbackgroundSprite;

    /// <summary>The background for things without a rank. Until another one is set, it is that of the template.</summary>
    public Sprite? BackgroundSprite
    {
        get
        {
            if (!isSetbackgroundSprite && backGround is not null)
                BackgroundSprite = backGround.Sprite;
            return backgroundSprite;
        }
        set
        {
            backgroundSprite = value;
            isSetbackgroundSprite = true;
        }
    }

    public void ReflectSubs()
    {
        ReflectRank();
        ReflectRightTop();
        ReflectRightBottom();
        ReflectLeft();
        ReflectRight();
        ReflectLeftBottom();
        ReflectBottom();
        ReflectBackGround();
    }

    public void ReflectRank()
    {
        DisableRank();
        if (Rank == 0)
            return;
        Show(IsCardIcon() ? ICN_Rank ?? rankImage : rankImage, ItemIconManager.LoadRarityImageSprite(displayIconType, Rank));
        Show(rankFrame, ItemIconManager.LoadRankFrameSprite(displayIconType, Rank));
        Show(cover, ItemIconCommonManager.LoadCover(Rank));
    }

    public void ReflectRightTop()
    {
        DisableRightTop();
        lockMark?.ActiveSelf = rightTop == ItemIconRightTop.Lock && rightTopValue == 1;
        if (rightTop != ItemIconRightTop.Attribute)
            return;
        attributeSwitch?.Node.ActiveSelf = true;
        attributeSwitch?.SetMode(SwitchMode.PatternA + rightTopValue);
        Show(attributeMark, ItemIconCommonManager.LoadAttribute((eElementType)rightTopValue), withParent: true);
        ShowElementFrame(attributeIconBaseImage, RankFrameType.AttributeIconBase);
        ShowElementFrame(leftAttribute ? attributeLeftImage : null, RankFrameType.AttributeLeft);
        ShowElementFrame(rightAttribute ? attributeBottomRightImage : null, RankFrameType.AttributeBottomRight);
    }

    public void ReflectRightBottom()
    {
        rightBottomText?.Node.ActiveSelf = rightBottom == ItemIconRightBottom.Level;
        if (rightBottom == ItemIconRightBottom.Level)
            rightBottomText?.Value = Plain(rightBottomValue);
        Write(quantity, rightBottom switch
        {
            ItemIconRightBottom.Quantity when MaxQuantity != Nothing => $"{Plain(rightBottomValue)}/{Plain(MaxQuantity)}",
            ItemIconRightBottom.Quantity => $"×{Plain(rightBottomValue)}",
            ItemIconRightBottom.RangeQuantity => $"×{Plain(rightBottomValue)}～{Plain(MaxQuantity)}",
            _ => null
        });
        if (rightBottomValue == 0 && (rightBottom != ItemIconRightBottom.Quantity || MaxQuantity == Nothing))
            ShowParent(quantity, false);
    }

    public void ReflectLeft()
    {
        DisableLeft();
        equipmentMark?.ActiveSelf = left == ItemIconLeft.Equipment;
        if (left == ItemIconLeft.Equipment)
            equipmentMark?.Parent?.ActiveSelf = true;
        else if (left == ItemIconLeft.WeaponType)
            Show(weaponTypeMark, ItemIconCommonManager.LoadWeaponType((eWeaponType)leftValue), withParent: true);
        else if (left == ItemIconLeft.EquipmentCharacter && equipmentCharaIcon is { } face)
        {
            face.Node.ActiveSelf = true;
            ShowParent(face.Image, true);
            face.SetHeroine(leftValue);
        }
    }

    public void ReflectRight() => Write(eventBonusNumText, rightValue > 0 ? $"+{Plain(rightValue)}%" : null);

    public void ReflectLeftBottom()
    {
        DisableLeftBottom();
        if (leftBottom == ItemIconLeftBottom.LimitBreak)
            Show(limitBreakMark, ItemIconCommonManager.LoadLimitBreak(leftBottomValue));
        else if (leftBottom == ItemIconLeftBottom.EquipPotision)
        {
            equipMode?.SetMode((SwitchMode)leftBottomValue);
            equipMode?.Node.ActiveSelf = true;
        }
    }

    public void ReflectBottom()
    {
        DisableBottom();
        if (bottom == ItemIconBottom.None || (bottom == ItemIconBottom.SkillName ? skillName : price) is not { } text)
            return;
        Write(text, bottomValue);
        DisableRightBottom();
        DisableLeftBottom();
    }

    public void ReflectBackGround()
    {
        if (backGround is null)
            return;
        var plain = BackgroundSprite;
        ItemIconManager.LoadBackGroundSprite(displayIconType, Rank).Subscribe(sprite => backGround.Sprite = sprite ?? plain);
    }

    public void DisableRank() => Hide(rankImage, ICN_Rank, rankFrame, cover);

    public void DisableRightTop()
    {
        lockMark?.ActiveSelf = false;
        ShowParent(attributeMark, false);
        Hide(attributeSwitch, attributeIconBaseImage, attributeLeftImage, attributeBottomRightImage);
    }

    public void DisableRightBottom()
    {
        Hide(rightBottomText);
        ShowParent(quantity, false);
    }

    public void DisableLeft()
    {
        equipmentMark?.Parent?.ActiveSelf = false;
        ShowParent(equipmentCharaIcon?.Image, false);
        ShowParent(weaponTypeMark, false);
    }

    public void DisableLeftBottom() => Hide(limitBreakMark, equipMode);

    public void DisableBottom()
    {
        ShowParent(price, false);
        ShowParent(skillName, false);
    }

    public void DisableSpecialRate() => ShowParent(eventBonusNumText, false);

    /// <summary>Shows the quantity also if it is 0.</summary>
    public void ForceOpenQuantity() => ShowParent(quantity, true);

    // These frames count elements from 1, as the others count ranks.
    void ShowElementFrame(Image? part, RankFrameType style) =>
        Show(part, ItemIconCommonManager.LoadRankFrame(style, rightTopValue + 1));

    /// <summary>Shows a sprite that all icons share. These are loaded already, so the result comes at once.</summary>
    static void Show(Image? part, Observable<Sprite?> shared, bool withParent = false)
    {
        if (part is not null)
            shared.Subscribe((part, node: withParent ? part.Node.Parent! : part.Node), static (sprite, target) =>
            {
                target.part.Sprite = sprite;
                target.node.ActiveSelf = sprite is not null;
            });
    }

    static void Write(Text? part, string? text)
    {
        ShowParent(part, text is not null);
        if (text is not null)
            part?.Value = text;
    }

    static void ShowParent(Component? part, bool on) => part?.Node.Parent?.ActiveSelf = on;

    static void Hide(params ReadOnlySpan<Component?> parts)
    {
        foreach (var part in parts)
            part?.Node.ActiveSelf = false;
    }
}
