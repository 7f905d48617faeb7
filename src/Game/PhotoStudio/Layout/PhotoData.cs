using Nerith.ADV;

namespace Nerith.Photo;

/// <summary>
/// The studio's model: the wanted layout, short contents of the save slots, and the current state. All components read
/// it, and change it through <see cref="PhotoEvent"/>.
/// </summary>
public sealed class PhotoData : Component, IUpdate
{
    /// <summary>The members of a row that tell its kind and its place.</summary>
    public const string class_id_key = "cl", class_index_key = "i";

    string kept = "";

    [Authored] public int PhotoPoint { get; set; }

    [Authored] public int MaxLimitLocateCharaNum { get; set; }

    /// <summary>How many heroines there is room for.</summary>
    [Authored] public int LimitLocateCharaNum { get; set; }

    /// <summary>How many save slots are shown; those beyond <see cref="LimitSaveSlotNum"/> are locked.</summary>
    [Authored] public int MaxLimitSaveSlotNum { get; set; }

    [Authored] public int LimitSaveSlotNum { get; set; }

    public List<PhotoCharaData> CharacterDatas { get; private set; } = [];

    public PhotoStageData StageData { get; private set; } = new();

    public List<PhotoSaveLoadHeader> SaveLoadHeaderDatas { get; private set; } = [];

    public PhotoCacheData CacheData { get; } = new();

    /// <summary>Whether the layout would be lost, because it was changed since <see cref="MarkKept"/>.</summary>
    public bool IsUnsaved => ToJson() != kept;

    public bool IsSelecting => IsValidOrder(CacheData.SelectCharaButtonOrder);

    public bool IsSelectingChara => IsSetChara(CacheData.SelectCharaButtonOrder);

    public bool IsCharaMode => CacheData.Operate3DTarget == PhotoCacheData.OperateTarget.Chara;

    public bool IsCameraMode => CacheData.Operate3DTarget == PhotoCacheData.OperateTarget.Camera;

    /// <summary>The selected slot.</summary>
    public PhotoCharaData? CurrentChara => IsSelecting ? CharacterDatas[CacheData.SelectCharaButtonOrder] : null;

    public bool IsValidOrder(int order) => order >= 0 && order < CharacterDatas.Count;

    /// <summary>Whether somebody stands in the slot.</summary>
    public bool IsSetChara(int order) => IsValidOrder(order) && CharacterDatas[order].CharacterID > 0;

    public bool IsMatchCurrentChara(Predicate<PhotoCharaData> test) => CurrentChara is { } slot && test(slot);

    /// <summary>Always false: whoever is put into a slot comes in her usual costume.</summary>
    public bool IsValidCostume(int order) => false;

    public void Update() => ResizeSlots();

    /// <summary>Adds missing slots. Surplus ones are kept.</summary>
    public void ResizeSlots()
    {
        while (CharacterDatas.Count < LimitLocateCharaNum)
            CharacterDatas.Add(new());
        while (CacheData.CharaModelDatas.Count < LimitLocateCharaNum)
            CacheData.CharaModelDatas.Add(new());
        while (SaveLoadHeaderDatas.Count < LimitSaveSlotNum)
            SaveLoadHeaderDatas.Add(new());
        foreach (var header in SaveLoadHeaderDatas)
            while (header.CharacterIDs.Count < LimitLocateCharaNum)
                header.CharacterIDs.Add(-1);
    }

    /// <summary>The layout is in a save slot now, or nothing has been arranged yet.</summary>
    public void MarkKept() => kept = ToJson();

    public string ToJson()
    {
        var rows = new JsonCommandList();
        rows.AddRange(CharacterDatas.Select(static (slot, i) => slot.ToJsonElement(i)));
        rows.Add(StageData.ToJsonElement(0));
        return rows.ToString();
    }

    public string ToJsonSaveLoadHeader()
    {
        var rows = new JsonCommandList();
        rows.AddRange(SaveLoadHeaderDatas.Select(static (header, i) => header.ToJsonElement(i)));
        return rows.ToString();
    }

    /// <summary>Loads a layout from its text. False for a damaged text without any slot, which changes nothing.</summary>
    public bool ParseFromJson(string text)
    {
        var rows = Read(text);
        var slots = rows.Where(static row => IsOf(row, PhotoCharaData.class_id))
            .Select(PhotoCharaData.ParseFromJsonElement).ToList();
        if (slots.Count == 0)
            return false;
        CharacterDatas = slots;
        if (rows.FindLast(static row => IsOf(row, PhotoStageData.class_id)) is { } stage)
            StageData = PhotoStageData.ParseFromJsonElement(stage);
        // A layout of fewer slots than there are now must not lack one for the rest of this frame.
        ResizeSlots();
        return true;
    }

    /// <summary>Loads the headers of all save slots from their text. False for a damaged text, which changes nothing.</summary>
    public bool ParseSaveLoadHeaderFromJson(string text)
    {
        var headers = Read(text).Where(static row => IsOf(row, PhotoSaveLoadHeader.class_id))
            .Select(PhotoSaveLoadHeader.ParseFromJsonElement).ToList();
        if (headers.Count == 0)
            return false;
        SaveLoadHeaderDatas = headers;
        return true;
    }

    static JsonCommandList Read(string text)
    {
        var rows = new JsonCommandList();
        rows.Parse(text);
        return rows;
    }

    static bool IsOf(JsonCommandElement row, string kind) => row[class_id_key]?.Str == kind;
}
