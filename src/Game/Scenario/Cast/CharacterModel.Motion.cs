/*
 * Chooses, loads and plays the body clips of the characters on the stage. A motion's name is
 * resolved to an asset path, its clip is loaded into a cache shared by the characters, and only
 * then is it handed to the character's controller; playing a motion never loads it. Because
 * loading can span frames, the routines look the character up again after waiting. A pose may
 * bring a follow-up idle motion, which loading leaves in NextBaseMotion and playing uses up.
 */
using Nerith.Motion;
using Nerith.Scenario;
using static Nerith.General.FacialDefine;
using static Nerith.Motion.SimpleAnimatorController;

namespace Nerith.ADV;

// Poses and other motions of the body.
public sealed partial class CharacterModel
{
    /// <summary>
    /// Contains none of the words in the tables below, so it leads to the last row of either.
    /// </summary>
    const string UsualMotion = "通常";

    /// <summary>
    /// Clips for motions that are named by a word. The first row whose word is contained in the name is used; the last
    /// row matches every name.
    /// </summary>
    static readonly (string Word, string Path)[] femaleMotions =
    [
        ("喜", "PCFs/PCF_02081"), ("怒", "PCFs/PCF_02121"), ("哀", "PCFs/PCF_02161"), ("んー", "PCFs/PCF_02201"),
        ("驚き", "PCFs/PCF_02241"), ("走る", "PCFs/PCF_00081"), ("歩く", "PCFs/PCF_02001"), ("", "PCFs/PCF_00000")
    ];

    /// <summary>
    /// Moods have no rows here: "怒" gives PCM_00000 for a man, but PCF_02121 for a woman.
    /// </summary>
    static readonly (string Word, string Path)[] maleMotions =
        [("走る", "PCMs/PCM_00011"), ("歩く", "PCMs/PCM_02001"), ("", "PCMs/PCM_00000")];

    /// <summary>What figures that bring clips of their own, such as beasts, call the two gaits.</summary>
    static readonly Dictionary<string, string> gaits = new()
    {
        [CharaWalkMove.WALK_MOTION] = "walk", [CharaWalkMove.RUN_MOTION] = "run"
    };

    /// <summary>
    /// Filled by LoadMotion and InitNPCMotion and read by ClipOf, under keys from GetMotionCID.
    /// </summary>
    readonly ModelResource motionRes = new();

    /// <summary>
    /// The key contains the character, so two characters with the same motion have an entry each:
    /// "chara001" and "1561" give "chara001_M_1561".
    /// </summary>
    public static string GetMotionCID(string cid, string motion) => motion == "" ? "" : $"{cid}_M_{motion}";

    /// <summary>
    /// The empty word is contained in every name, so a row is found even for an unknown motion, and
    /// the path is not null.
    /// </summary>
    public static string GetBodyMotionPath(string motion, Gender gender) =>
        Array.Find(gender == Gender.Male ? maleMotions : femaleMotions,
            row => motion.Contains(row.Word, StringComparison.Ordinal)).Path;

    /// <summary>
    /// Gives a character a pose and a face. The routine ends when they start, which takes time only if a clip has to be
    /// loaded.
    /// </summary>
    public IEnumerator<Wait> Motion(string cid, Acting acting)
    {
        if (Find(cid) is not { } info)
            yield break;
        yield return Wait.For(LoadActing(info, acting));
        // While the clips were loading, she may have left or been replaced by another model under
        // the same id.
        if (Find(cid) == info)
            SetMotion(info, acting);
    }

    /// <summary>Sets a character's idle motion.</summary>
    public IEnumerator<Wait> BaseMotion(string cid, string pose)
    {
        if (Find(cid) is not { } info || pose == "")
            yield break;
        // Set before the wait, so that a motion that starts meanwhile already returns to the new
        // pose.
        info.BaseMotion = pose;
        yield return Wait.For(LoadMotion(info, pose));
        // If she is idle now, cross-fade: swapping the clip under her would jerk.
        if (Find(cid) == info && info is { Model.ActiveSelf: true, SimpleAnimatorController.IsPlayingBody: false })
            SetBodyMotion(info, pose, TRANSITION_DURATION);
        // Needed also if she is busy or hidden, when the step above is skipped. It reads the field
        // again, so a later call made during loading prevails.
        ResetBaseMotion(cid);
    }

    public void ResetBaseMotion(string cid)
    {
        if (Find(cid) is { } info)
            SetBaseBodyMotion(info, info.BaseMotion);
    }

    /// <summary>Has everybody who makes a gesture be at rest again.</summary>
    public void EndGestures()
    {
        // Looping poses go on, and characters whose controller is not initialized yet are left
        // out.
        foreach (var controller in ModelInfo.Values.Select(static info => info.SimpleAnimatorController).OfType<SimpleAnimatorController>())
            if (controller is { IsPlayingBody: true, BodyClip.Loops: false })
                controller.PlayBase(0);
    }

    public void ReserveMotion(string cid, IDisposable cancellation) => Find(cid)?.ReservedMotion = cancellation;

    /// <summary>
    /// Without dispose, only the handle is forgotten and the delayed motion itself is not
    /// cancelled.
    /// </summary>
    public void DeleteReserveMotion(string cid, bool dispose = false)
    {
        var reserved = Find(cid)?.ReservedMotion;
        Find(cid)?.ReservedMotion = null;
        if (dispose)
            reserved?.Dispose();
    }

    /// <summary>Nothing calls this.</summary>
    public void StopReserveMotion()
    {
        foreach (var cid in ModelInfo.Keys)
            DeleteReserveMotion(cid, dispose: true);
    }

    /// <summary>
    /// Null for names that are no number. GetMotionPath then searches the word tables, where a
    /// number without a row would match only the last entry.
    /// </summary>
    static MAnimationData? AnimationOf(string motion) =>
        Utility.TryParse(motion, out var id) ? MasterData.GetMAnimation(id) : null;

    static string GetMotionPath(CharaModelInfo info, string motion) => AnimationOf(motion) is { } row
        ? AssetPath.ToAnimationPath(row.filePath)
        : AssetPath.ToCharacterMotionPath(GetBodyMotionPath(motion, info.Rig?.Gender ?? Gender.Female));

    IEnumerator<Wait> InitMotion(CharaModelInfo info)
    {
        info.BaseMotion = info.Rig?.InitMotion ?? UsualMotion;
        yield return Wait.For(LoadMotion(info, info.BaseMotion));
        yield return Wait.For(LoadFacialMotions(info));
        // Has to follow the default clips, some of which it replaces, and precede Initialize,
        // which receives the faces.
        yield return Wait.For(InitNPCMotion(info));
        if (info.Animator.Alive() is not { } animator)
            yield break;
        var controller = info.Figure?.Motion ?? animator.Node.Add<SimpleAnimatorController>();
        yield return Wait.For(controller.LoadAnimatorController());
        // The model may have been destroyed during this further wait.
        if (!animator.IsAlive)
            yield break;
        controller.Initialize(animator, BaseFaces(info));
        // Published only once initialized, since other methods take a non-null controller as ready
        // for use.
        info.SimpleAnimatorController = controller;
        animator.Node.Get<FigureFace>()?.OutranksClips = true;
        SetBaseBodyMotion(info, info.BaseMotion);
    }

    /// <summary>Replaces default clips by those that a model brings along.</summary>
    IEnumerator<Wait> InitNPCMotion(CharaModelInfo info)
    {
        if (info.Model.Alive()?.Get<NPCMotionInitilizer>() is not { } initializer)
            yield break;
        yield return Wait.For(initializer.LoadMotions((clip, entry) =>
        {
            motionRes.Addtion(GetMotionCID(info.Name, entry.RegisterKey), clip);
            if (entry.MotionType == InitMotionType.initBody)
                info.BaseMotion = entry.RegisterKey;
            else
                info.Faces[TagOf(entry.MotionType)] = clip;
        }));

        // Vowels are mapped by their distance from a, so MouseA and its successors must keep the
        // order of a to o. Types not listed count as the default face.
        static eFacialTags TagOf(InitMotionType type) => type switch
        {
            >= InitMotionType.a and <= InitMotionType.o => eFacialTags.MouseA + (type - InitMotionType.a),
            InitMotionType.closeEyeDown => eFacialTags.CloseEyeDown,
            _ => eFacialTags.Default
        };
    }

    IEnumerator<Wait> LoadActing(CharaModelInfo info, Acting acting)
    {
        yield return Wait.For(LoadMotion(info, acting.Pose));
        yield return Wait.For(LoadNextMotion(info, acting.Pose));
    }

    IEnumerator<Wait> LoadMotion(CharaModelInfo info, string motion)
    {
        if (ClipOf(info, motion) is null)
            yield return Wait.For(LoadInto<AnimationClip>(motionRes, GetMotionCID(info.Name, motion), GetMotionPath(info, motion)));
    }

    IEnumerator<Wait> LoadNextMotion(CharaModelInfo info, string motion)
    {
        // Motions named by a word have no row and thus no follow-up.
        var next = AnimationOf(motion)?.nextAnimID ?? 0;
        if (next <= 0)
            yield break;
        info.NextBaseMotion = $"{next}";
        yield return Wait.For(LoadMotion(info, info.NextBaseMotion));
    }

    /// <summary>
    /// Clips that the figure brings along win over loaded ones, with gaits translated first: "歩く"
    /// is looked up as "walk". Null if neither source has the motion.
    /// </summary>
    AnimationClip? ClipOf(CharaModelInfo info, string motion) =>
        info.Animator?.OwnClips?.GetValueOrDefault(gaits.GetValueOrDefault(motion, motion))
            ?? motionRes.GetObject(GetMotionCID(info.Name, motion)) as AnimationClip;

    void SetMotion(CharaModelInfo info, Acting acting)
    {
        SetBodyMotion(info, acting.Pose, acting.FadeSec);
        SetFaceMotion(info, acting.Eye, acting.Mouth);
    }

    void SetBodyMotion(CharaModelInfo info, string motion, float fadeSec)
    {
        // Without a clip or a controller, her current motion and idle motion stay as they are.
        if (ClipOf(info, motion) is not { } clip
            || info is not { SimpleAnimatorController: { } controller, Animator: { } animator })
            return;
        // A loop that is already playing continues. Starting it anew with every line would show as a jerk.
        if (!(animator.Resolve(clip) is { Loops: true } loop && loop == controller.BodyClip))
            controller.CrossFade(LAYER_BODY, clip, info.ShownInFrame == Time.Frame ? 0 : fadeSec);
        // BaseMotion itself is not changed, so a follow-up lasts only until the next motion. If a
        // pose names 12 as its follow-up, she idles in "12"; after a later pose without one, she
        // idles in BaseMotion again.
        SetBaseBodyMotion(info, info.NextBaseMotion == "" ? info.BaseMotion : info.NextBaseMotion);
        info.NextBaseMotion = "";
    }

    void SetBaseBodyMotion(CharaModelInfo info, string motion) =>
        info.SimpleAnimatorController?.SetBodyBaseAnim(ClipOf(info, motion));
}
