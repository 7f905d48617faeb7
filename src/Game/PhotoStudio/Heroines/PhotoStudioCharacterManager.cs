using Nerith.Figures;
using Nerith.Motion;
using static Nerith.General.FacialDefine;

namespace Nerith.Photo;

/// <summary>
/// Makes the heroines follow the layout. In every frame it compares what is wanted of each slot with what stands there,
/// and begins one step towards it: the old thing goes in one frame, the new one is fetched from the next on.
/// </summary>
public sealed class PhotoStudioCharacterManager : PhotoBase, IUpdate
{
    const float FadeSeconds = 0.3f, SettleSeconds = 0.2f;

    /// <summary>How many metres above the ground a heroine is kept, out of sight, until she is dressed and posed.</summary>
    const float Loft = 500;

    [Authored] readonly Camera mainCamera = null!;
    [Authored] readonly Transform? skyLight = null;

    /// <summary>Lists that a tap on a heroine shows, and the next tap hides.</summary>
    [Authored] readonly Scenode? motionScrollView = null, faceScrollView = null;

    bool isShowUI;

    public PhotoTimingObservable<CharacterLoadTiming> TimingObservable { get; } = new();

    public static bool IsNeedLoadChara(PhotoCharaData slot, PhotoCharaModelData model) =>
        slot.ArmorViewID >= 0 && slot.ArmorViewID != model.ArmorViewID && model.LoadModelStatus == LoadStatus.None;

    public static bool IsNeedUnloadChara(PhotoCharaData slot, PhotoCharaModelData model) =>
        slot.ArmorViewID != model.ArmorViewID && model.LoadModelStatus == LoadStatus.Loaded;

    public static bool IsNeedLoadFaceAnimation(PhotoCharaData slot, PhotoCharaModelData model) =>
        model is { LoadModelStatus: LoadStatus.Loaded, LoadFaceAnimStatus: LoadStatus.None }
        && slot.FaceAnimationID >= 0 && slot.FaceAnimationID != model.FaceAnimationID;

    public static bool IsNeedUnloadFaceAnimation(PhotoCharaData slot, PhotoCharaModelData model) =>
        slot.FaceAnimationID != model.FaceAnimationID && model.LoadFaceAnimStatus == LoadStatus.Loaded;

    public static bool IsNeedLoadBodyAnimation(PhotoCharaData slot, PhotoCharaModelData model) =>
        model is { LoadModelStatus: LoadStatus.Loaded, LoadBodyAnimStatus: LoadStatus.None }
        && slot.BodyAnimationID >= 0 && slot.BodyAnimationID != model.BodyAnimationID;

    public static bool IsNeedUnloadBodyAnimation(PhotoCharaData slot, PhotoCharaModelData model) =>
        slot.BodyAnimationID != model.BodyAnimationID && model.LoadBodyAnimStatus == LoadStatus.Loaded;

    public static bool IsNeedBodyReplay(PhotoCharaModelData model) =>
        model is { LoadModelStatus: LoadStatus.Loaded, Animation.IsPlayingBody: false, BodyAnimationClip: not null };

    public void Update()
    {
        if (!MasterData.Instance.Loaded)
            return;
        for (var order = 0; Hub.IsValidOrder(order) && Hub.IsValidCacheOrder(order); order++)
            Follow(order, Data.CharacterDatas[order], Cache.CharaModelDatas[order]);
        Hub.SetMainCamera(Cache.SelectCharaButtonOrder, mainCamera, null, skyLight);
    }

    public void LoadCharacterModel(int order, int armorViewId)
    {
        if (armorViewId >= 0 && MasterData.GetPhotoModel(armorViewId) is { } character)
            Run(Load(order, armorViewId, character));
    }

    /// <summary>The node of a slot, below which its heroine and her camera stand.</summary>
    public Scenode GetCharaModelRoot(int order)
    {
        var name = $"POS_{order + 1:00}";
        return Node.Find(name) ?? new Scenode(name, Node);
    }

    /// <summary>A tap on a heroine, wherever on her: selects her, and shows or hides what belongs to her.</summary>
    public void OnPointerClickDelegate(int order)
    {
        if (Cache.SelectCharaButtonOrder != order)
        {
            Hub.SetSelectCharaButtonOrder(order);
            isShowUI = false;
        }
        isShowUI = !isShowUI;
        motionScrollView?.ActiveSelf = isShowUI;
        faceScrollView?.ActiveSelf = isShowUI;
    }

    void Follow(int order, PhotoCharaData slot, PhotoCharaModelData model)
    {
        if (IsNeedLoadChara(slot, model))
            LoadCharacterModel(order, slot.ArmorViewID);
        if (IsNeedUnloadChara(slot, model))
            Hub.UnloadCharaModel(order);
        if (IsNeedLoadFaceAnimation(slot, model))
            PlayFaceAnimation(order, slot.FaceAnimationID, model.Animation);
        if (IsNeedUnloadFaceAnimation(slot, model))
            Hub.UnloadFaceAnimation(order);
        if (IsNeedLoadBodyAnimation(slot, model))
            PlayBodyAnimation(order, slot.BodyAnimationID, model.Animation);
        if (IsNeedUnloadBodyAnimation(slot, model))
            Hub.UnloadBodyAnimation(order);
        if (IsNeedBodyReplay(model))
            model.Animation!.Play(SimpleAnimatorController.LAYER_BODY, model.BodyAnimationClip);
        Hub.UpdateCharaModel(order);
        Hub.UpdateCharaCamera(order);
    }

    IEnumerator<Wait> Load(int order, int armorViewId, MCharacter character)
    {
        Hub.LoadCharaModel(order, armorViewId);
        TimingObservable.Send(CharacterLoadTiming.CharacterLoadStart);
        LiveFigure? figure = null;
        yield return Wait.For(LiveFigure.Load(character.Id, GetCharaModelRoot(order)).Do(loaded =>
        {
            loaded.Transform.LocalPosition = new(0, Loft, 0);
            figure = loaded;
        }));
        if (figure.Alive() is not { } heroine)
        {
            // The next frame may try again, or fetch somebody else.
            Hub.UnloadCharaModel(order);
            yield break;
        }
        TimingObservable.Send(CharacterLoadTiming.CharacterAnimatorLoadStart);
        var slot = Data.CharacterDatas[order];
        PlayFaceAnimation(order, slot.FaceAnimationID, heroine.Motion);
        PlayBodyAnimation(order, slot.BodyAnimationID, heroine.Motion);
        yield return Wait.Seconds(SettleSeconds);
        if (!heroine.IsAlive)
            yield break;
        heroine.Transform.LocalPosition = Vector3.Zero;
        Hub.LoadedCharaModel(order, heroine.Node, heroine.Motion);
        Hub.UpdateCharaModel(order);
        heroine.Node.Below<SpringBones>()?.Reset();
        Hub.ResetCharaCamera(order);
        TimingObservable.Send(CharacterLoadTiming.CharacterLoadFinish);
        TimingObservable.Send(CharacterLoadTiming.CharacterAnimatorLoadFinish);
    }

    void PlayFaceAnimation(int order, eFacialTags face, SimpleAnimatorController? controller)
    {
        if (face < 0 || controller is null || Data.CharacterDatas[order].Character is not { } character)
            return;
        Hub.LoadFaceAnimation(order, face);
        TimingObservable.Send(CharacterLoadTiming.CharacterAnimationLoadStart);
        Run(FacialManager.Instance.LoadAnimationClip(character.HeroineId, face, clip =>
        {
            // Another heroine has taken the slot meanwhile, and loads her own face.
            if (controller.IsGone())
                return;
            if (clip is not null)
                controller.SetFace(clip, clip);
            Hub.LoadedFaceAnimation(order, face, clip);
            TimingObservable.Send(CharacterLoadTiming.CharacterAnimationLoadFinish);
        }));
    }

    void PlayBodyAnimation(int order, int animationId, SimpleAnimatorController? controller)
    {
        if (controller is null || MasterData.GetMAnimation(animationId) is not { } motion)
            return;
        Hub.LoadBodyAnimation(order, animationId);
        TimingObservable.Send(CharacterLoadTiming.CharacterAnimationLoadStart);
        Run(LoadMotion(order, animationId, ADV.AssetPath.ToAnimationPath(motion.filePath), controller));
    }

    IEnumerator<Wait> LoadMotion(int order, int animationId, string path, SimpleAnimatorController controller)
    {
        AnimationClip? clip = null;
        yield return Wait.For(ResourceLoader.LoadFor<AnimationClip>(controller, path).Do(loaded => clip = loaded));
        if (controller.Alive()?.Node.Above<LiveFigure>() is { } figure)
            yield return Wait.For(PhotoStool.Follow(figure, animationId));
        if (controller.IsGone())
            yield break;
        if (clip is not null)
        {
            controller.CrossFade(SimpleAnimatorController.LAYER_BODY, clip, FadeSeconds);
            controller.SetBodyBaseAnim(clip);
        }
        Hub.LoadedBodyAnimation(order, animationId, clip);
        TimingObservable.Send(CharacterLoadTiming.CharacterAnimationLoadFinish);
    }
}
