namespace Nerith.Photo;

/// <summary>
/// The buttons of all slots. A tap on a heroine selects her, a tap on an empty slot lets the player choose a heroine for
/// it.
/// </summary>
public sealed class PhotoCharaSelector : PhotoBase, IUpdate
{
    [Authored] readonly PhotoCharaButton template = null!;
    [Authored] readonly Scenode buttonsRoot = null!;

    readonly List<PhotoCharaButton> photoCharaButtons = [];

    /// <summary>The slot for which a heroine is being chosen.</summary>
    PhotoCharaButton? selected;

    public int ButtonNum => Data.LimitLocateCharaNum;

    /// <summary>Whether a character is offered: each heroine whom the player has once, in the costume that she wears.</summary>
    public static bool IsDisplay(MCharacter character) =>
        HeroineUtility.GetWornCostume(character.HeroineId)?.CharacterId == character.Id;

    /// <summary>Whether the heroine of a character is free, and does not stand in another slot.</summary>
    public bool IsSelectable(MCharacter character) => !Data.CharacterDatas.Index()
        .Any(slot => slot.Index != selected?.OrderID && slot.Item.Character?.HeroineId == character.HeroineId);

    public void InitButton(PhotoCharaButton button)
    {
        button.SetPhotoBase(this);
        button.OnClickCharacterFocus = ClickCharacterFocus;
        button.OnClickCharacterReset = ClickCharacterReset;
        button.OnClickCharacterSelect = ClickCharacterSelect;
    }

    public PhotoCharaButton CreatePhotoCharaButton()
    {
        var button = template.Node.Instantiate(buttonsRoot).Get<PhotoCharaButton>()!;
        button.Node.ActiveSelf = true;
        // The last slot's button is the first that is made; the first slot's is to stand on top.
        button.Node.SiblingIndex = 0;
        InitButton(button);
        return button;
    }

    /// <summary>Each button shows who stands in its slot.</summary>
    public void ChangeCharacter()
    {
        foreach (var button in photoCharaButtons)
            if (Data.IsValidOrder(button.OrderID))
                button.SetUp(Data.CharacterDatas[button.OrderID].CharacterID, button.OrderID, Data.IsSetChara(button.OrderID));
            else
                button.SetUp(-1, button.OrderID, isCloseEnabled: false);
    }

    public void ChangeOrder()
    {
        foreach (var button in photoCharaButtons)
            button.IsSelect = button.OrderID == Cache.SelectCharaButtonOrder;
    }

    /// <summary>A second tap deselects.</summary>
    public void ClickCharacterFocus(PhotoCharaButton button) =>
        Hub.SetSelectCharaButtonOrder(Cache.SelectCharaButtonOrder == button.OrderID ? -1 : button.OrderID);

    public void ClickCharacterReset(PhotoCharaButton button) => Hub.ClearSelectCharaButton(button.OrderID);

    public void ClickCharacterSelect(PhotoCharaButton button)
    {
        Hub.SetSelectCharaButtonOrder(button.OrderID);
        selected = button;
        Dialog.Instance.AddHeroineSelectDialog(IsDisplay, IsSelectable, characterId =>
        {
            Hub.ChangeCharacterID(characterId, button.OrderID);
            if (!Data.IsValidCostume(button.OrderID))
                Hub.SetDefaultCostume(characterId, button.OrderID);
        }).Subscribe(_ => selected = null).AddTo(this);
    }

    public void Update()
    {
        while (photoCharaButtons.Count < ButtonNum)
            photoCharaButtons.Add(CreatePhotoCharaButton());
        for (var i = 0; i < photoCharaButtons.Count; i++)
        {
            photoCharaButtons[i].OrderID = photoCharaButtons.Count - 1 - i;
            photoCharaButtons[i].IsLock = photoCharaButtons[i].OrderID >= ButtonNum;
        }
        ChangeCharacter();
    }

    protected override void OnStart()
    {
        template.Node.ActiveSelf = false;
        Hub.OnChangeSelectCharaButtonOrder += ChangeOrder;
    }

    protected override void OnDestroy()
    {
        if (!Hub.IsGone())
            Hub.OnChangeSelectCharaButtonOrder -= ChangeOrder;
    }
}
