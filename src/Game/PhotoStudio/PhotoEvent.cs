using Nerith.Figures;
using static Nerith.General.FacialDefine;
using static Nerith.Photo.PhotoCacheData;

namespace Nerith.Photo;

/// <summary>
/// The studio's hub, through which menus and windows change the layout. The managers see a change in the next frame and
/// load what is missing. Heroines and cameras stand below this node, which is moved to the best place of each stage.
/// </summary>
public sealed partial class PhotoEvent : Component
{
    /// <summary>Degrees, from a telescope to a fish-eye.</summary>
    public const float NarrowestView = 15, WidestView = 120;

    /// <summary>
    /// Where heroines stand when they come in, around the middle of the cast: metres, and degrees inwards. Each one's
    /// camera stands so far aside, and sees so wide, that all who came before her stay in the picture.
    /// </summary>
    static readonly (float Aside, float Behind, float Turn, float CameraAside, float FieldOfView)[] poses =
    [
        (0, 0, 0, 0, 28), (-0.78f, 0.28f, 9, 0.39f, 30), (0.78f, 0.28f, -9, -0.78f, 35), (-1.52f, 0.75f, 16, 1.15f, 41),
        (1.52f, 0.75f, -16, -1.52f, 45)
    ];

    [Authored] readonly PhotoData photoData = null!;

    /// <summary>Another slot has been selected, or none.</summary>
    public event Action? OnChangeSelectCharaButtonOrder;

    /// <summary>A heroine was put into a slot, or taken out.</summary>
    public event Action? OnChangeCharacterID;

    public event Action? OnChangeOperateTarget;

    public event Action? OnChangeOperateMode;

    public event Action? OnChangeFrameID;

    PhotoCacheData Cache => photoData.CacheData;

    public bool IsValidOrder(int order) => photoData.IsValidOrder(order);

    public bool IsValidCacheOrder(int order) => order >= 0 && order < Cache.CharaModelDatas.Count;

    /// <summary>Selects the heroine in a slot; −1 selects nobody.</summary>
    public void SetSelectCharaButtonOrder(int order)
    {
        Cache.SelectCharaButtonOrder = order;
        OnChangeSelectCharaButtonOrder?.Invoke();
    }

    public void ResetSelectCharaButtonOrder() => SetSelectCharaButtonOrder(-1);

    public void SetOperateTarget(OperateTarget target)
    {
        Cache.Operate3DTarget = target;
        OnChangeOperateTarget?.Invoke();
    }

    public void SetOperateMode(OperateMode mode)
    {
        Cache.CurrentOperateMode = mode;
        OnChangeOperateMode?.Invoke();
    }

    public void SetSaveSlotOrder(int order) => Cache.SaveSlotOrder = order;

    public void SetScreenShot(bool isWanted) => Cache.IsScreenShot = isWanted;

    public void ChangeCostumeCharacterID(int characterId) => Cache.CostumeSelectCharacterID = characterId;

    /// <summary>Puts a character into a slot without raising an event; <see cref="SetCostumeData"/> raises it.</summary>
    public void ChangeCharacterID(int characterId, int order)
    {
        if (IsValidOrder(order))
            photoData.CharacterDatas[order].CharacterID = characterId;
    }

    /// <summary>Puts a character into a slot in her own costume. A newcomer also gets a place, a camera and a pose.</summary>
    public void SetDefaultCostume(int characterId, int order)
    {
        if (!IsValidOrder(order) || MasterData.GetMCharacter(characterId) is not { } character)
            return;
        var slot = photoData.CharacterDatas[order];
        slot.ArmorViewID = MasterData.GetPhotoCostumeOf(character)?.armor_view_id ?? -1;
        if (slot.Position == PhotoCharaData.InitialPosition)
            Arrange(slot, order);
        if (slot.BodyAnimationID < 0)
            slot.BodyAnimationID = MasterData.GetPhotoPose(IdlePoses.Of(character.HeroineId, IdlePlace.PhotoStudio));
        SetCostumeData(order, characterId);
    }

    /// <summary>Dresses the heroine of a slot in the costume that she wears everywhere else.</summary>
    public void SetWornCostume(int order)
    {
        if (IsValidOrder(order) && photoData.CharacterDatas[order].Character is { } character
            && HeroineUtility.GetDefaultHeroineCharacter(character.HeroineId) is { } worn
            && MasterData.GetPhotoCostumeOf(worn) is { } costume)
            SetArmorView(order, costume.armor_view_id);
    }

    public void SetCostumeData(int order, int characterId)
    {
        if (!IsValidOrder(order))
            return;
        photoData.CharacterDatas[order].CharacterID = characterId;
        OnChangeCharacterID?.Invoke();
    }

    /// <summary>Sets the look of a slot's heroine; -1 removes her model.</summary>
    public void SetArmorView(int order, int armorViewId)
    {
        if (IsValidOrder(order))
            photoData.CharacterDatas[order].ArmorViewID = armorViewId;
    }

    public void SetFaceMotionData(int order, eFacialTags face)
    {
        if (IsValidOrder(order))
            photoData.CharacterDatas[order].FaceAnimationID = face;
    }

    public void SetBodyMotionData(int order, int animationId)
    {
        if (IsValidOrder(order))
            photoData.CharacterDatas[order].BodyAnimationID = animationId;
    }

    /// <summary>Empties a slot. Its place and its camera stay as they were for the next one.</summary>
    public void ClearSelectCharaButton(int order)
    {
        SetArmorView(order, -1);
        SetFaceMotionData(order, (eFacialTags)(-1));
        SetBodyMotionData(order, -1);
        SetCostumeData(order, -1);
        ResetSelectCharaButtonOrder();
    }

    public void SetFrameID(int frameId)
    {
        photoData.StageData.FrameID = frameId;
        OnChangeFrameID?.Invoke();
    }

    public void SetEffectID(int effectId) => photoData.StageData.EffectID = effectId;

    /// <summary>Changes the stage. The heroines go to its own place for photographs.</summary>
    public void SetStageData(int stageId)
    {
        var stage = photoData.StageData;
        if (stage.StageID != stageId)
        {
            stage.StageID = stageId;
            stage.Position = Vector3.Zero;
            stage.Rotate = Quaternion.Identity;
        }
    }

    public void SetWeatherData(int weatherId) => photoData.StageData.WeatherID = weatherId;

    public void SetStagePosition(float x, float y, float z) => photoData.StageData.Position = new(x, y, z);

    public void SetStageRotation(float x, float y, float z) => photoData.StageData.Rotate = Angles.ToRotation(new(x, y, z));

    /// <summary>Nothing calls this.</summary>
    public void SetLocateCharacterNum(int count)
    {
        photoData.MaxLimitLocateCharaNum = count;
        photoData.ResizeSlots();
    }

    /// <summary>Raises all events after another layout has been loaded.</summary>
    public void LoadSaveData()
    {
        OnChangeOperateMode?.Invoke();
        OnChangeOperateTarget?.Invoke();
        OnChangeSelectCharaButtonOrder?.Invoke();
        OnChangeCharacterID?.Invoke();
        OnChangeFrameID?.Invoke();
    }

    /// <summary>Brings the chosen save slot's header up to date with the layout.</summary>
    public void SaveSaveData()
    {
        if (photoData.SaveLoadHeaderDatas.ElementAtOrDefault(Cache.SaveSlotOrder) is not { } header)
            return;
        header.CharacterIDs.Clear();
        header.CharacterIDs.AddRange(photoData.CharacterDatas.Select(static slot => slot.CharacterID));
        header.StageID = photoData.StageData.StageID;
        header.FrameID = photoData.StageData.FrameID;
    }

    protected override void OnDestroy()
    {
        OnChangeSelectCharaButtonOrder = OnChangeCharacterID = OnChangeOperateTarget = OnChangeOperateMode = OnChangeFrameID = null;
        handle?.Dispose();
    }

    /// <summary>
    /// Gives a newcomer the place and the camera of her slot. In a new layout, all slots lie at the same point.
    /// </summary>
    static void Arrange(PhotoCharaData slot, int order)
    {
        var (aside, behind, turn, cameraAside, fieldOfView) = poses[order % poses.Length];
        slot.Position = PhotoCharaData.InitialPosition + new Vector3(aside, 0, behind);
        slot.Rotate = Angles.ToRotation(new(0, 180 + turn, 0));
        slot.CameraPosition = new(cameraAside, 1.28f, -2.4f);
        slot.FieldOfView = fieldOfView;
    }
}
