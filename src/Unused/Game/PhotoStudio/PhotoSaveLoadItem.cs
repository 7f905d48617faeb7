namespace Nerith.Photo;

/// <summary>Saves and loads one slot by itself, without a window and without a question.</summary>
public sealed class PhotoSaveLoadItem : PhotoBase, IUpdate
{
    const float EmptyAlpha = 0.5f;

    [Authored] readonly Scenode iconRoot = null!;
    [Authored] readonly Button loadButton = null!;

    bool isInit;

    /// <summary>The slot, from 0 on; before it has one, the item does nothing.</summary>
    [Authored] public int OrderID { get; set; } = -1;

    public bool IsExist { get; private set; }

    string PlayerPrefsKey => PhotoSaveLoadSelect.SavePlayerPrefsKey(OrderID);

    public void Update()
    {
        if (OrderID >= 0)
            Init();
    }

    public void Init()
    {
        if (isInit)
            return;
        isInit = true;
        IsExist = Preferences.Game.Has(PlayerPrefsKey);
        UpdateUI();
    }

    public void UpdateUI()
    {
        foreach (var icon in iconRoot.Children.Select(static child => child.Get<Graphic>()).OfType<Graphic>())
            icon.Color = icon.Color with { A = IsExist ? 1 : EmptyAlpha };
        loadButton.Interactable = IsExist;
    }

    public void Save()
    {
        Preferences.Game.Set(PlayerPrefsKey, Data.ToJson());
        Preferences.Game.Save();
        IsExist = true;
        UpdateUI();
    }

    /// <summary>A layout that is missing or damaged changes nothing.</summary>
    public void Load()
    {
        if (!IsExist || Preferences.Game.GetString(PlayerPrefsKey) is not { Length: > 0 } text || !Data.ParseFromJson(text))
            return;
        Hub.SetSelectCharaButtonOrder(-1);
        Hub.LoadSaveData();
    }
}
