/*
 * Keeps a shared stage whose figure is loaded by a coroutine and is hidden or shown through the
 * scale of her root. Init must run before CreateCharacter, because loading and placing use that
 * root. While CreateCharacterMain is loading, new requests and a wish to destroy the figure are
 * only noted in Character, and the coroutine reads them after each load. Motions are stored with
 * the figure and released with her, so SetMotionCharacter finds only those loaded since the last
 * figure was destroyed.
 */
using Nerith.ADV;
using Nerith.Effect;
using Nerith.Figures;
using Nerith.Motion;
using Nerith.OvraEx;

namespace Nerith.Gacha;

/// <summary>The 3D stage of the gacha scene, with its effects and at most one figure.</summary>
public sealed partial class Gacha3DManager : Component
{
    /// <summary>
    /// DefaultMotion replaces an idle motion that the request leaves out. ShownCharacter is the
    /// model that LoadCharacterMain loads, whatever ArmorId was requested.
    /// </summary>
    const int DefaultMotion = 584, ShownCharacter = 1;

    /// <summary>Seconds in which the figure returns from a preloaded motion to her idle one.</summary>
    const float ReturnSeconds = 0.2f;

    static readonly PerGame<Gacha3DManager?> instance = new(static () => null);

    Transform? characterRoot;

    public static Gacha3DManager Instance =>
        instance.Value = Expand.Instancing(instance.Value, static () =>
            new Scenode(nameof(Gacha3DManager)).Add<Gacha3DManager>())!;

    public Transform? Root { get; private set; }

    public EffectManager? EffectManager { get; set; }

    public CharacterData Character { get; } = new();

    public void Init(Transform root, Transform figureRoot, Camera camera)
    {
        Root = root;
        characterRoot = figureRoot;
        EffectManager = EffectManager.CreateInstance(camera);
    }

    /// <summary>
    /// Loads a figure, who stays hidden until <see cref="ShowCharacter"/>. Of several requests during a load, only the
    /// last one is followed.
    /// </summary>
    public void CreateCharacter(CharacterArg request)
    {
        if (Character.IsLoading)
            Character.Reserve = request;
        else if (Character.ArmorId != request.ArmorId)
            Run(CreateCharacterMain(request));
    }

    /// <summary>
    /// A running load is not broken off: the root is hidden at once, and CreateCharacterMain clears
    /// the figure when that load ends, along with any request reserved by then.
    /// </summary>
    public void DestroyCharacter()
    {
        ShowCharacter(false);
        if (Character.IsLoading)
            Character.IsDestroy = true;
        else
            Character.Clear();
    }

    public void ShowCharacter(bool isShow) => characterRoot.Alive()?.LocalScale = isShow ? Vector3.One : Vector3.Zero;

    /// <summary>Plays a motion once. It does nothing if the motion is not loaded.</summary>
    public void SetMotionCharacter(int motionId, float seconds, bool isPlayShow) =>
        PlayOnce(motionId, seconds, ReturnSeconds, isPlayShow);

    /// <summary>Nothing calls this.</summary>
    public void LoadAndSetMotionCharacter(int motionId, float seconds, bool isPlayShow)
    {
        if (Character.Animator is not null)
            LoadCharacterAnim(motionId).Subscribe(_ => PlayOnce(motionId, seconds, returnSeconds: 0, isPlayShow))
                .AddTo(this);
    }

    protected override void OnDestroy() => Character.Clear();

    IEnumerator<Wait> CreateCharacterMain(CharacterArg request)
    {
        Character.IsLoading = true;
        // If B and C are requested while A loads, C overwrites B in Reserve; A is then destroyed,
        // C is loaded, and only C's Ended runs.
        for (var next = request; next is not null && !Character.IsDestroy; next = Character.Reserve)
        {
            request = next;
            Character.Reserve = null;
            Character.Destroy();
            yield return Wait.For(LoadCharacterMain(request));
        }
        // Clear also resets ArmorId and IsLoading, so that the same figure can be requested again
        // after a load that gave none.
        if (Character.IsDestroy || Character.Scenode is not { } figure)
        {
            Character.Clear();
            yield break;
        }
        Place(request, figure);
        // Must come before Ended: a request made in that callback would otherwise go into Reserve,
        // which this coroutine no longer reads.
        Character.IsLoading = false;
        request.Ended?.Invoke();
    }

    IEnumerator<Wait> LoadCharacterMain(CharacterArg request)
    {
        if (request.IsUseSimpleAnimatorController)
        {
            if (request.MotionId == CharacterArg.None)
                request.MotionId = DefaultMotion;
            // The motion is loaded before the model because Place looks it up as soon as the
            // figure is there.
            yield return Wait.For(LoadCharacterAnim(request.MotionId));
        }
        yield return Wait.For(LiveFigure.LoadModel(ShownCharacter, characterRoot!.Node)
            .Do(figure => Character.Scenode = figure.Node));
    }

    /// <summary>
    /// Stores the clip before a subscriber sees it, under the key that CharacterData.Motion looks
    /// up, such as "584" for motion 584. The motion must have a row in the master data.
    /// </summary>
    Observable<AnimationClip> LoadCharacterAnim(int motionId) =>
        ResourceLoader.AssetBundleLoadAsync<AnimationClip>(AssetPath.ToAnimationPath(MasterData.GetMAnimation(motionId)!.filePath))
            .WhereNotNull().Do(clip => Character.MotionRes.Addtion($"{motionId}", clip));

    void Place(CharacterArg request, Scenode model)
    {
        Character.ArmorId = request.ArmorId;
        // The zero scale keeps the figure hidden until ShowCharacter.
        characterRoot!.LocalPose = new Pose(request.Pos, Angles.ToRotation(request.Rot), Vector3.Zero);
        DebutSceneManager.StopAiming(model);
        if (!request.IsUseSimpleAnimatorController)
            return;
        var animator = Character.Animator = model.Get<LiveFigure>()!.Motion;
        animator.SetBodyBaseAnim(Character.Motion(request.MotionId));
        animator.CrossFade(SimpleAnimatorController.LAYER_BODY, Character.Motion(request.MotionId), 0);
    }

    void PlayOnce(int motionId, float seconds, float returnSeconds, bool shows)
    {
        // Tested before the figure is shown, so a missing motion leaves a hidden figure hidden.
        if (Character.Animator is not { } animator || Character.Motion(motionId) is not { } clip)
            return;
        if (shows)
            ShowCharacter(true);
        animator.CrossFadeOnce(SimpleAnimatorController.LAYER_BODY, clip, seconds, returnSeconds);
    }
}
