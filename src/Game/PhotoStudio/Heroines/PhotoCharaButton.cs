using Nerith.UI;

namespace Nerith.Photo;

/// <summary>The button of a slot, with the face of the heroine who stands there.</summary>
public sealed class PhotoCharaButton : PhotoBase
{
    [Authored] readonly HeroineIcon charaIcon = null!;
    [Authored] readonly Scenode charaScenode = null!;
    [Authored] readonly Scenode? lockScenode = null, selecterScenode = null, closeScenode = null, characterSelectButton = null;

    public int OrderID
    {
        get;
        set
        {
            if (field != value)
                Node.Name = $"slot{value}";
            field = value;
        }
    } = -1;

    public Action<PhotoCharaButton>? OnClickCharacterSelect { get; set; }

    public Action<PhotoCharaButton>? OnClickCharacterFocus { get; set; }

    public Action<PhotoCharaButton>? OnClickCharacterReset { get; set; }

    /// <summary>Whether the slot is locked.</summary>
    public bool IsLock
    {
        get;
        set
        {
            field = value;
            lockScenode?.ActiveSelf = value;
        }
    } = true;

    public bool IsSelect
    {
        get => selecterScenode is { ActiveSelf: true };
        set => selecterScenode?.ActiveSelf = value;
    }

    public bool IsEnableClose
    {
        get => closeScenode is { ActiveSelf: true };
        set => closeScenode?.ActiveSelf = value;
    }

    /// <summary>Shows a character's heroine, or an empty place.</summary>
    public void SetUp(int characterId)
    {
        var heroine = MasterData.GetMCharacter(characterId)?.HeroineId;
        charaScenode.ActiveSelf = heroine is not null;
        characterSelectButton?.ActiveSelf = heroine is null;
        if (heroine is { } id && charaIcon.HeroineID != id)
            charaIcon.SetHeroine(id);
    }

    public void SetUp(int characterId, int order, bool isCloseEnabled)
    {
        SetUp(characterId);
        OrderID = order;
        IsEnableClose = isCloseEnabled;
    }

    public void ClickCharacterSelect() => OnClickCharacterSelect?.Invoke(this);

    public void ClickCharacterFocus() => OnClickCharacterFocus?.Invoke(this);

    public void ClickCharacterReset() => OnClickCharacterReset?.Invoke(this);

    protected override void OnDestroy() => OnClickCharacterSelect = OnClickCharacterFocus = OnClickCharacterReset = null;
}
