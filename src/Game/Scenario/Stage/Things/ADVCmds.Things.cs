using Nerith.EventMacro;
using Nerith.OvraEx;

namespace Nerith.ADV;

// Objects and effects that scripts create.
public sealed partial class ADVCmds
{
    [Authored] readonly IDPhoto idPhoto = null!;
    readonly HashSet<string> preloadEffectTargets = [];

    [Authored] public PrefabManager PrefabManager { get; } = null!;

    /// <summary>Creates an object. If position, rotation or scale are empty, they are those of the template.</summary>
    /// <param name="frames">How long it grows from nothing.</param>
    public void ActLoadPrefab(string name, string path, PrefabAddSpace space,
        string position = "", string rotation = "", string scale = "", int frames = 0)
    {
        // Read these before the wait starts, because a malformed number throws and would leave the wait pending.
        var (point, turn) = Utility.GetPosition(Locator, position, rotation);
        Vector3? size = scale == "" ? null : Utility.ParseVector(scale);
        var done = Hold(WaitKind.ByLoad);
        PrefabManager.Add(name, path, space, () =>
        {
            if (PrefabManager.GetTransform(name) is { } thing)
            {
                var own = thing.LocalPose;
                thing.LocalPose = new(point ?? own.Position, turn ?? own.Rotation, size ?? own.Scale);
                PrefabManager.Grow(name, Utility.ConvertFrameToSec(frames));
            }
            done();
        });
    }

    /// <summary>
    /// Creates an object that shows a character's face. <paramref name="angles"/> turn the camera around her.
    /// </summary>
    public void ActLoadSkitPrefab(string name, string path, PrefabAddSpace space,
        string position, Vector3 angles, string cid, int heroineId)
    {
        var done = Hold(WaitKind.ByLoad);
        PrefabManager.Add(name, path, space, () =>
        {
            if (PrefabManager.GetTransform(name) is not { } thing)
            {
                done();
                return;
            }
            var data = Locator.GetReplacedTypeData(position);
            thing.LocalPose = new(data.Position, data.Rotate, data.Scale);
            idPhoto.Create(thing.Node, cid, heroineId, StageRoot.Transform, CharacterModel, angles, done);
        });
    }

    /// <summary>
    /// Attaches a node to a part of a target. If position or rotation are empty, it keeps them in world space; but what is placed on a
    /// head or a back without a rotation sits straight on it, however she bends at that moment.
    /// </summary>
    public void ActAttach(Scenode? thing, Transform? target, string part, string position, string rotation)
    {
        if (thing.IsGone() || target.IsGone())
            return;
        if (target.FindInChildren(part) is not { } holder)
        {
            Log.Error($"{thing.Name}: {target.Node.Name} has no part \"{part}\" to hang on");
            return;
        }
        thing.SetParent(holder.Node, keepWorld: true);
        if (position != "" && IsMiddle(part))
            thing.Transform.LocalRotation = Quaternion.Identity;
        Utility.SetTransform(thing.Transform, Locator, position, rotation, isLocal: true);
    }

    /// <summary>Whether a bone is one of head and trunk. Those of arms and legs have a side.</summary>
    static bool IsMiddle(string bone) => bone.StartsWith("SK_") && !bone.StartsWith("SK_L_") && !bone.StartsWith("SK_R_");

    /// <summary>Plays an effect, and holds the script until it starts or has failed.</summary>
    public void ActSetEffect(string handle, string effect, LayerType layer, string position, string rotation, float scale)
    {
        var (point, turn) = Locator.GetPositionAndRotate(position, rotation);
        var done = Hold(WaitKind.ByLoad);
        EffectManager.PlayEvent(handle, effect, (int)layer, RootPosition.ToLocal(point),
            RootPosition.ToLocal(turn), new(scale),
            StageRoot.Transform, onPlay: _ => done(), onFail: done);
    }

    public void ActPreloadEffectTarget(string effect) => preloadEffectTargets.Add(effect);

    public IEnumerator<Wait> EffectPreload()
    {
        foreach (var effect in preloadEffectTargets.ToList())
        {
            var isLoaded = false;
            EffectManager.Preload(effect, _ => isLoaded = true);
            yield return Wait.Until(() => isLoaded);
        }
        preloadEffectTargets.Clear();
    }

    void PausePrefabs(bool isPaused)
    {
        if (isPaused)
            PrefabManager.Pause();
        else
            PrefabManager.Unpause();
    }
}
