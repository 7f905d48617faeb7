using Nerith.Motion;
using static Nerith.General.FacialDefine;

namespace Nerith.Photo;

// What the character manager has loaded, is told here.
public sealed partial class PhotoEvent
{
    /// <summary>The camera on an arm that every heroine gets.</summary>
    [Authored] readonly Scenode cameraPrefab = null!;

    /// <summary>Her model is on its way. A pose and a face that nobody has chosen yet become her usual ones.</summary>
    public void LoadCharaModel(int order, int armorViewId)
    {
        if (!IsValidCacheOrder(order) || !IsValidOrder(order))
            return;
        var (model, slot) = (Cache.CharaModelDatas[order], photoData.CharacterDatas[order]);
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

    /// <summary>Her arm turns around where she stands, whichever way she looks herself.</summary>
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

    /// <summary>Keeps her camera where the layout has it.</summary>
    public void UpdateCharaCamera(int order)
    {
        if (Both(order) is not var (slot, model) || model is not { LoadModelStatus: LoadStatus.Loaded, CharaCamera: { } arm })
            return;
        arm.Position = slot.CameraPosition;
        arm.Rotation = slot.CameraRotate;
    }

    /// <summary>Keeps her where the layout has her. Hair and cloth of one who is put elsewhere come to rest at once.</summary>
    public void UpdateCharaModel(int order)
    {
        if (Both(order) is not var (slot, model) || model is not { LoadModelStatus: LoadStatus.Loaded, CharaModelObject: { } figure })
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
    /// Looks through the selected heroine's camera, else through the free one. While she is moved about, too: her own camera would
    /// go with her, and nothing would seem to move but the stage.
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

    /// <summary>Her place and her camera stay.</summary>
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

    public void LoadedFaceAnimation(int order, eFacialTags face, AnimationClip? clip) => SetFace(order, face, clip, LoadStatus.Loaded);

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

    /// <summary>What is wanted for a slot, and what stands there.</summary>
    (PhotoCharaData Slot, PhotoCharaModelData Model)? Both(int order) =>
        IsValidOrder(order) && IsValidCacheOrder(order) ? (photoData.CharacterDatas[order], Cache.CharaModelDatas[order]) : null;
}
