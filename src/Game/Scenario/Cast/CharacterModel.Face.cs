using Nerith.Ebbet;
using Nerith.Motion;
using Nerith.Scenario;
using static Nerith.General.FacialDefine;

namespace Nerith.ADV;

// Expressions, blinking and speech.
public sealed partial class CharacterModel
{
    /// <summary>Endings of the names of clips with closed or squeezed eyes.</summary>
    static readonly string[] closedEyes = ["close_archL", "CloseEye_DOWN", "CloseEye_UP", "Expression_painful", "Expression_nmm"];

    readonly List<string> talkers = [];

    public void SetBlink(string cid, bool blinks)
    {
        Find(cid)?.IsBlinkAutoStop = false;
        ControllerOf(cid)?.SetBlink(blinks);
    }

    public void FaceChange(string cid, FaceType type) => Find(cid)?.Model.Get<FaceSurfaceChanger>()?.ChangeFaceType(type);

    public void EyeColor(string cid, int index, Color color, float durationSec, EasingPattern pattern) =>
        Find(cid)?.Model.Get<EyeMaterialChanger>()?.SetColor(index, color, IsVisible(cid) ? durationSec : 0, pattern);

    /// <summary>Adds characters whose mouths move with the next line.</summary>
    public void AddTalker(params IEnumerable<string> cids)
    {
        foreach (var cid in cids.Where(cid => cid != "" && !talkers.Contains(cid)))
            talkers.Add(cid);
    }

    /// <summary>
    /// Connects the mouths of the talkers to the text as it appears, and disconnects those of everybody else, who listen.
    /// </summary>
    public void ReadyTalking(Func<TextEscapementer?> reveal)
    {
        foreach (var (cid, info) in ModelInfo)
        {
            var talks = talkers.Contains(cid);
            info.SimpleAnimatorController?.TextEscapementer = talks ? reveal : null;
            info.Animator?.Node.Get<FigureFace>()?.Listens = !talks;
        }
    }

    /// <summary>Clears the list of talkers without a line.</summary>
    public void ForgetTalkers() => talkers.Clear();

    /// <summary>Moves the talkers' mouths for a line, and clears the list of talkers.</summary>
    public void SetText(string text)
    {
        foreach (var cid in talkers)
            ControllerOf(cid)?.SetText(text);
        talkers.Clear();
    }

    public void SetVoice(string cid, iSound? voice) => ControllerOf(cid)?.SetSound(voice);

    public void StopAutoMouth()
    {
        foreach (var info in ModelInfo.Values)
            info.SimpleAnimatorController?.StopAutoMouth();
    }

    // Loads all expressions at the start, so that no line has to wait for one.
    static IEnumerator<Wait> LoadFacialMotions(CharaModelInfo info)
    {
        yield return Wait.For(Array.ConvertAll(Enum.GetValues<eFacialTags>(), tag => Routine.Start(LoadFacialMotion(info, tag))));
    }

    static IEnumerator<Wait> LoadFacialMotion(CharaModelInfo info, eFacialTags tag)
    {
        return info.HeroineId >= 0
            ? FacialManager.Instance.LoadAnimationClip(info.HeroineId, tag, Take)
            : FacialManager.Instance.LoadAnimationClip(info.Name, tag, Take);

        void Take(AnimationClip? clip)
        {
            if (clip is not null)
                info.Faces[tag] = clip;
        }
    }

    static FacialControllerSimple.BaseAnimationClips BaseFaces(CharaModelInfo info)
    {
        return new(Of(eFacialTags.Default), Of(eFacialTags.MouseA), Of(eFacialTags.MouseI), Of(eFacialTags.MouseU),
            Of(eFacialTags.MouseE), Of(eFacialTags.MouseO), Of(eFacialTags.CloseEyeDown));

        AnimationClip? Of(eFacialTags tag) => info.Faces.GetValueOrDefault(tag);
    }

    static void SetFaceMotion(CharaModelInfo info, string eye, string mouth)
    {
        if (eye == "" && mouth == "" || info.SimpleAnimatorController is not { } controller)
            return;
        var eyeClip = info.Faces.GetValueOrDefault(Utility.ParseFacialTag(eye));
        if (eyeClip is not null)
            AutoBlinkOperate(info, controller, eyeClip.Name);
        if (controller.IsAutoMouth)
            controller.SetEye(eyeClip);
        else
            controller.SetFace(eyeClip, info.Faces.GetValueOrDefault(Utility.ParseFacialTag(mouth)));
    }

    static void AutoBlinkOperate(CharaModelInfo info, SimpleAnimatorController controller, string clipName)
    {
        var isClosed = Array.Exists(closedEyes, ending => clipName.EndsWith(ending, StringComparison.Ordinal));
        if (isClosed ? !controller.IsBlink : !info.IsBlinkAutoStop)
            return;
        info.IsBlinkAutoStop = isClosed;
        controller.SetBlink(!isClosed);
    }

    SimpleAnimatorController? ControllerOf(string cid) => Find(cid)?.SimpleAnimatorController;
}
