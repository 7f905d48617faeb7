/*
 * Keeps studio layouts in the game's preferences: one JSON string for each slot, and one more with
 * the headers that the short preview is drawn from. OnStart reads the headers, shows the one for
 * the current slot and then builds the list of slots; without such a header the window closes. A
 * tap reaches ClickSlot, which moves the current order through the Hub, and Save and Load read
 * that order again when they run.
 */
using System.Globalization;
using Nerith.UI;

namespace Nerith.Photo;

/// <summary>The saved layouts of this device: a slot for each, and in short what the chosen one holds.</summary>
public sealed class PhotoSaveLoadSelect : PhotoBase
{
    public const string HeaderPlayerPrefsKey = "PhotoSaveLoadHeader";

    /// <summary>The first slot and the first face, of which the others are copies.</summary>
    [Authored] readonly PhotoSaveLoadSlot slot = null!;
    [Authored] readonly PhotoCharaButton charaIcon = null!;

    [Authored] readonly Scenode slotContent = null!, charaContent = null!;
    [Authored] readonly PhotoFrameItem frame = null!;
    [Authored] readonly PhotoStageItem stage = null!;

    readonly List<PhotoSaveLoadSlot> slots = [];
    readonly List<PhotoCharaButton> charaIcons = [];
    PhotoSaveLoadSlot? selectingSlot;

    int Order => Cache.SaveSlotOrder;

    string SavedLayout => Preferences.Game.GetString(SavePlayerPrefsKey(Order));

    /// <summary>
    /// Order 0 gives "PhotoStudioSetting00" and order 11 gives "PhotoStudioSetting11". Layouts
    /// already stored are found by this name, so another format would lose sight of them.
    /// </summary>
    public static string SavePlayerPrefsKey(int order) =>
        string.Format(CultureInfo.InvariantCulture, "PhotoStudioSetting{0:00}", order);

    public void LoadHeader()
    {
        if (Preferences.Game.GetString(HeaderPlayerPrefsKey) is { Length: > 0 } text)
            Data.ParseSaveLoadHeaderFromJson(text);
        Data.ResizeSlots();
    }

    public void ClickSlot(PhotoSaveLoadSlot tapped)
    {
        // Slots are numbered from 1 and orders from 0, so No.3 is order 2. An order without a
        // header yields null below, and the tap is ignored.
        var order = tapped.No - 1;
        // A locked slot has nothing to show or to hold.
        if (order == Order || tapped.IsLock || Data.SaveLoadHeaderDatas.ElementAtOrDefault(order) is not { } header)
            return;
        Hub.SetSaveSlotOrder(order);
        selectingSlot?.IsSelecting = false;
        selectingSlot = tapped;
        tapped.IsSelecting = true;
        ShowHeader(header);
    }

    public void ClickSave() => Dialog.Instance
        .AddYesNoDialog("セーブの確認", $"No.{Order + 1}に設定データを保存します\nよろしいですか？",
            costs: true)
        .Where(static isYes => isYes).Subscribe(_ => Save()).AddTo(this);

    public void ClickLoad()
    {
        if (Preferences.Game.Has(SavePlayerPrefsKey(Order)))
            Dialog.Instance.AddYesNoDialog("ロードの確認",
                $"現在編集中のデータを破棄し\nNo.{Order + 1}の設定データを読み込みます\nよろしいですか？", costs: true)
                .Where(static isYes => isYes).Subscribe(_ => Load()).AddTo(this);
        else
            Dialog.ShowNotice(Word.ERROR_TITLE, $"No.{Order + 1}の設定データは存在しません");
    }

    public void ClickClose() => Hub.DisplaySaveLoad(false);

    /// <summary>
    /// The Hub goes first, so that anything it writes into Data is there when ToJson reads it.
    /// Layout and headers are both set before Preferences.Save is called, and the layout is marked
    /// as kept if that call succeeds. The window closes either way.
    /// </summary>
    public void Save()
    {
        Hub.SaveSaveData();
        var layout = Data.ToJson();
        DebugLog.Log(LogMode.PhotoStudio, $"Layout {Order + 1} is saved");
        Preferences.Game.Set(SavePlayerPrefsKey(Order), layout);
        using (var log = new DebugLogFile(SavePlayerPrefsKey(Order)))
            log.WriteLine(layout);
        Preferences.Game.Set(HeaderPlayerPrefsKey, Data.ToJsonSaveLoadHeader());
        if (Preferences.Game.Save())
            Data.MarkKept();
        else
            Dialog.ShowNotice(Word.ERROR_TITLE, "設定データを保存できませんでした。\n空き容量をご確認ください。");
        ClickClose();
    }

    /// <summary>A damaged layout is refused, and the one in the studio stays.</summary>
    public void Load()
    {
        if (!Data.ParseFromJson(SavedLayout))
        {
            Dialog.ShowNotice(Word.ERROR_TITLE, $"No.{Order + 1}の設定データは壊れているため\n読み込めません");
            return;
        }
        Data.MarkKept();
        // -1 is no valid order, so the selection made in the replaced layout is dropped before the
        // new one is loaded into the studio.
        Hub.SetSelectCharaButtonOrder(-1);
        Hub.LoadSaveData();
        ClickClose();
    }

    protected override void OnStart()
    {
        LoadHeader();
        if (Data.SaveLoadHeaderDatas.ElementAtOrDefault(Order) is not { } header)
        {
            ClickClose();
            return;
        }
        // The authored face is entry 0, so ShowHeader copies one fewer than the header names:
        // three characters need two copies.
        charaIcons.Add(charaIcon);
        ShowHeader(header);
        CreateSlots();
    }

    void CreateSlots()
    {
        slots.Add(slot);
        while (slots.Count < Data.MaxLimitSaveSlotNum)
            slots.Add(slot.Node.Instantiate(slotContent).Get<PhotoSaveLoadSlot>()!);
        foreach (var (order, button) in slots.Index())
        {
            button.SetPhotoBase(this);
            button.No = order + 1;
            button.Node.Name = $"slot-{order + 1}";
            button.OnClick = ClickSlot;
            button.IsFilled = Preferences.Game.Has(SavePlayerPrefsKey(order));
            // Slots between the two limits are listed but locked. With a limit of 5, order 4
            // (No.5) is open and order 5 (No.6) is locked.
            button.IsLock = order >= Data.LimitSaveSlotNum;
            button.IsSelecting = order == Order;
            if (button.IsSelecting)
                selectingSlot = button;
        }
    }

    /// <summary>
    /// Faces are added but not removed here; spare ones are hidden and can serve a later header.
    /// After five characters, a header with three hides orders 3 and 4.
    /// </summary>
    void ShowHeader(PhotoSaveLoadHeader header)
    {
        while (charaIcons.Count < header.CharacterIDs.Count)
            charaIcons.Add(charaIcon.Node.Instantiate(charaContent).Get<PhotoCharaButton>()!);
        foreach (var (order, icon) in charaIcons.Index())
        {
            icon.Node.ActiveSelf = order < header.CharacterIDs.Count;
            icon.SetUp(header.CharacterIDs.ElementAtOrDefault(order), order, isCloseEnabled: false);
        }
        // An id of 0 or less means nothing to show. SetUp ignores a missing row, so the item is
        // hidden rather than cleared.
        frame.Node.ActiveSelf = header.FrameID > 0;
        frame.SetUp(MasterData.GetMPhotoPictureFrame(header.FrameID));
        stage.Node.ActiveSelf = header.StageID > 0;
        stage.SetUp(MasterData.GetMPhotoStageAll().FirstOrDefault(row => row.StageId == header.StageID));
    }
}

/// <summary>One numbered slot of the list.</summary>
public sealed class PhotoSaveLoadSlot : PhotoBase
{
    [Authored] readonly Button button = null!;
    [Authored] readonly TextEx no = null!;
    [Authored] readonly Scenode locking = null!, filled = null!;

    public Action<PhotoSaveLoadSlot>? OnClick { get; set; }

    /// <summary>
    /// The initial -1 goes into the backing field without the setter, so the label is untouched
    /// until CreateSlots gives a number.
    /// </summary>
    public int No
    {
        get;
        set
        {
            field = value;
            no.SetText(value);
        }
    } = -1;

    public bool IsSelecting
    {
        get => button.LooksSelected;
        set => button.LooksSelected = value;
    }

    /// <summary>Whether the slot holds a layout.</summary>
    public bool IsFilled
    {
        get => filled.ActiveSelf;
        set => filled.ActiveSelf = value;
    }

    public bool IsLock
    {
        get => locking.ActiveSelf;
        set
        {
            locking.ActiveSelf = value;
            button.LooksDisabled = value;
        }
    }

    public void Click() => OnClick?.Invoke(this);

    protected override void OnDestroy() => OnClick = null;
}
