using Nerith.EventMacro;
using Nerith.OvraEx;

namespace Nerith.ADV;

// Things and effects that a script puts on the stage.
public sealed partial class ADVCmds
{
    [Authored] readonly IDPhoto idPhoto = null!;
    readonly HashSet<string> preloadEffectTargets = [];

    [Authored] public PrefabManager PrefabManager { get; } = null!;

    /// <summary>What is not said of its place and size stays as the template has it.</summary>
    public void ActLoadPrefab(string name, string path, PrefabAddSpace space,
        string position = "", string rotation = "", string scale = "")
    {
        // Read first: a faulty number is the row's fault, and must not strand the wait.
        var (place, turn) = Utility.GetPosition(Locator, position, rotation);
        Vector3? size = scale == "" ? null : Utility.ParseVector(scale);
        var done = Hold(WaitKind.ByLoad);
        PrefabManager.Add(name, path, space, () =>
        {
            if (PrefabManager.GetTransform(name) is { LocalPose: var own } thing)
                thing.LocalPose = new(place ?? own.Position, turn ?? own.Rotation, size ?? own.Scale);
            done();
        });
    }

    /// <summary>Puts up a thing that shows a character's face, seen from so many degrees aside.</summary>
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
            var place = Locator.GetReplacedTypeData(position);
            thing.LocalPose = new(place.Position, place.Rotate, place.Scale);
            idPhoto.Create(thing.Node, cid, heroineId, StageRoot.Transform, CharacterModel, angles, done);
        });
    }

    /// <summary>Hangs something on a part of a target. Where place or rotation are not said, it stays as it is seen.</summary>
    public void ActAttach(Scenode? thing, Transform? target, string part, string position, string rotation)
    {
        if (thing.IsGone() || target.FindInChildren(part) is not { } holder)
            return;
        thing.SetParent(holder.Node, keepWorld: true);
        Utility.SetTransform(thing.Transform, Locator, position, rotation, isLocal: true);
    }

    /// <summary>Holds the script until the effect plays or has failed.</summary>
    public void ActSetEffect(string handle, string effect, LayerType layer, string position, string rotation, float scale)
    {
        var (place, turn) = Locator.GetPositionAndRotate(position, rotation);
        var done = Hold(WaitKind.ByLoad);
        EffectManager.PlayEvent(handle, effect, (int)layer, RootPosition.ToLocal(place), RootPosition.ToLocal(turn), new(scale),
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
