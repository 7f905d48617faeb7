using Nerith.Motion;
using static Nerith.General.FacialDefine;

namespace Nerith.Photo;

// The character manager reports here what it loads.
public sealed partial class PhotoEvent
{
    /// <summary>The camera on an arm that every heroine gets.</summary>
    [Authored] readonly Scenode cameraPrefab = null!;

    /// <summary>Notes that a model is being loaded. A pose and a face that have not been chosen become the usual ones.</summary>
    public void LoadCharaModel(int order, int armorViewId)
    {
        if (!IsValidCacheOrder(order) || !IsValidOrder(order))
            return;
        var model = Cache.CharaModelDatas[order];
        var slot = photoData.CharacterDatas[order];
        model.ArmorViewID = armorViewId;
        model.LoadModelStatus = LoadStatus.Loading;
        if (MasterData.GetMPhotoCostumeAllDatas().FirstOrDefault(row => row.armor_view_id == armorViewId) is not { } costume)
            return;
        if (slot.FaceAnimationID < 0)
            SetFaceMotionData(order, eFacialTags.Default);
        if (slot.BodyAnimationID < 0 && MasterData.GetMPhotoBodyMotion(costume.default_photo_body_motion_id) is { } pose)
            SetBodyMotionData(order, pose.animation_id);
    }

    public void LoadedCharaModel(int order, Scenode? figure, SimpleAnimatorController? controller)
    {
        if (!IsValidCacheOrder(order) || figure is null)
            return;
        var model = Cache.CharaModelDatas[order];
        model.CharaModelObject = figure;
        model.CharaRootObject = figure.Parent;
        model.Animation = controller;
        model.Face = figure.FindBelow("Face")?.Transform;
        model.LoadModelStatus = LoadStatus.Loaded;
        CreateCharaCamera(order);
    }

    public void CreateCharaCamera(int order)
    {
        if (Both(order) is not var (slot, model) || model.CharaCamera is not null || model.CharaModelObject is not { } figure)
            return;
        model.CharaCamera = CreateCamera(figure, slot.CameraPosition, slot.CameraRotate);
    }

    /// <summary>Creates a camera on an arm that turns around where a heroine stands, whichever way she looks.</summary>
    public CharaCamera? CreateCamera(Scenode figure, Vector3 position, Quaternion rotation)
    {
        if (cameraPrefab.Instantiate(figure.Parent).Get<CharaCamera>() is not { } arm)
            return null;
        arm.Transform.LocalPose = Pose.Identity;
        arm.Position = position;
        arm.Rotation = rotation;
        arm.LookAt(figure.Transform);
        return arm;
    }

    public void ResetCharaCamera(int order)
    {
        if (Both(order) is not var (slot, model) || model.CharaCamera is not { } arm)
            return;
        arm.Position = slot.CameraPosition;
        if (model.CharaModelObject is { } figure)
            arm.LookAt(figure.Transform);
    }

    /// <summary>Moves a heroine's camera to where the layout has it.</summary>
    public void UpdateCharaCamera(int order)
    {
        if (Both(order) is not var (slot, model) || model is not { LoadModelStatus: LoadStatus.Loaded, CharaCamera: { } arm })
            return;
        arm.Position = slot.CameraPosition;
        arm.Rotation = slot.CameraRotate;
    }

    /// <summary>Moves a heroine to where the layout has her. After a move her hair and clothes come to rest at once.</summary>
    public void UpdateCharaModel(int order)
    {
        if (Both(order) is not var (slot, model))
            return;
        if (model is not { LoadModelStatus: LoadStatus.Loaded, CharaModelObject: { } figure })
            return;
        if (figure.Transform.LocalRotation != slot.Rotate)
            figure.Transform.LocalRotation = slot.Rotate;
        if (model.CharaRootObject is not { } root || root.Transform.LocalPosition == slot.Position)
            return;
        root.Transform.LocalPosition = slot.Position;
        foreach (var bones in root.AllBelow<SpringBones>())
            bones.Reset();
    }

    /// <summary>
    /// Shows the studio through the selected heroine's camera, otherwise through the free one. The free one is also used
    /// while she is being moved: her own camera would move with her, so that only the stage would seem to move.
    /// </summary>
    public void SetMainCamera(int order, Camera world, Camera? interfaceCamera, Transform? light)
    {
        var isMoving = photoData.IsCharaMode && Cache.CurrentOperateMode == PhotoCacheData.OperateMode.Translation;
        var current = world;
        for (var i = 0; i < Cache.CharaModelDatas.Count; i++)
            if (Cache.CharaModelDatas[i].CharaCamera?.Camera is { } own)
            {
                var isChosen = i == order && !isMoving && photoData.IsSetChara(i);
                if (isChosen)
                {
                    current = own;
                    own.Order = world.Order;
                }
                own.Node.ActiveSelf = isChosen;
            }
        world.Node.ActiveSelf = current == world;
        Cache.CurrentCamera = current;
        if (current != world)
        {
            SetCameraFOV(photoData.CharacterDatas[order].FieldOfView);
            SetCrooked(photoData.CharacterDatas[order].Crooked);
        }
        if (interfaceCamera.Alive() is { } overlay && !current.Stack.Contains(overlay))
            current.Stack.Add(overlay);
        if (light.Alive() is not { } lamp || lamp.Parent == current.Transform)
            return;
        lamp.Node.SetParent(current.Node);
        lamp.LocalPose = Pose.Identity;
    }

    /// <summary>Removes a heroine's model. Her place and her camera are kept.</summary>
    public void UnloadCharaModel(int order)
    {
        if (!IsValidCacheOrder(order))
            return;
        UnloadFaceAnimation(order);
        UnloadBodyAnimation(order);
        var model = Cache.CharaModelDatas[order];
        model.CharaModelObject?.DestroyNow();
        model.Animation = null;
        model.CharaModelObject = null;
        model.ArmorViewID = -1;
        model.LoadModelStatus = LoadStatus.None;
    }

    public void UnloadFaceAnimation(int order) => SetFace(order, (eFacialTags)(-1), null, LoadStatus.None);

    public void LoadFaceAnimation(int order, eFacialTags face) => SetFace(order, face, null, LoadStatus.Loading);

    public void LoadedFaceAnimation(int order, eFacialTags face, AnimationClip? clip) =>
        SetFace(order, face, clip, LoadStatus.Loaded);

    public void UnloadBodyAnimation(int order) => SetBody(order, -1, null, LoadStatus.None);

    public void LoadBodyAnimation(int order, int animationId) => SetBody(order, animationId, null, LoadStatus.Loading);

    public void LoadedBodyAnimation(int order, int animationId, AnimationClip? clip) =>
        SetBody(order, animationId, clip, LoadStatus.Loaded);

    void SetFace(int order, eFacialTags face, AnimationClip? clip, LoadStatus status)
    {
        if (!IsValidCacheOrder(order))
            return;
        var model = Cache.CharaModelDatas[order];
        model.FaceAnimationID = face;
        model.FaceAnimationClip = clip;
        model.LoadFaceAnimStatus = status;
    }

    void SetBody(int order, int animationId, AnimationClip? clip, LoadStatus status)
    {
        if (!IsValidCacheOrder(order))
            return;
        var model = Cache.CharaModelDatas[order];
        model.BodyAnimationID = animationId;
        model.BodyAnimationClip = clip;
        model.LoadBodyAnimStatus = status;
    }

    /// <summary>The layout of a slot and what is loaded for it; null if there is no such slot.</summary>
    (PhotoCharaData Slot, PhotoCharaModelData Model)? Both(int order) =>
        IsValidOrder(order) && IsValidCacheOrder(order) ? (photoData.CharacterDatas[order], Cache.CharaModelDatas[order]) : null;
}
