using Nerith.Ebbet;
using Nerith.EventMacro;
using Nerith.Figures;
using static Nerith.ADV.ADVCmds;
using static Nerith.ADV.Utility;

namespace Nerith.ADV;

/// <summary>Commands for objects that a script creates under a name, and for any other object on the stage.</summary>
static class ThingCommands
{
    /// <summary>
    /// Creates an object on the stage or on the screen, which may grow from nothing. If the name is taken, the existing object only gets a
    /// new position.
    /// </summary>
    [Command("SET_PREFAB")]
    static void Set(ADVCmds host, ScenarioRow row) =>
        host.ActLoadPrefab(row.Name, row.Param(0), SpaceOf(row), row.Position, row.Param(2), row.Param(3), row.Int(4));

    [Preload("SET_PREFAB")]
    static void NoteThing(ADVCmds host, ScenarioRow row) => host.PrefabManager.AddPreloadTarget(row.Param(0));

    /// <summary>
    /// Creates an object with a character's animated portrait. If she was not on the stage before, use MEMOUT before she
    /// enters it.
    /// </summary>
    [Command("SKIT_PREFAB")]
    static void Portrait(ADVCmds host, ScenarioRow row) =>
        host.ActLoadSkitPrefab(row.Name, row.Param(0), SpaceOf(row), row.Position,
        ParseVector(row.Param(2)), GetCharacterCID(row.Param(3), out var heroineId), heroineId);

    /// <summary>Replaces the picture in one of an object's slots.</summary>
    [Command("TEXTURE_PREFAB")]
    static void Texture(ADVCmds host, ScenarioRow row) =>
        host.PrefabManager.LoadTexture(row.Name, row.Param(0), row.Param(1));

    /// <summary>
    /// Attaches an object to a part of a target, such as a character's SK_R_Weapon, where it may glide to its place; or a character's hand,
    /// such as "1-right", which then lies there until it is deleted like an object. With 0 frames in "anim" it lies there at once.
    /// </summary>
    [Command("ATTACH_PREFAB")]
    static void Attach(ADVCmds host, ScenarioRow row)
    {
        if (host.PrefabManager.IsExist(row.Name))
            host.PrefabManager.Glide(row.Name, ConvertFrameToSec(row.Int(6)),
                () => Attach(host, row, host.PrefabManager.GetTransform(row.Name)?.Node));
        else
            host.CharacterModel.Touch(row.Name, row.Param(3), Parse(row.Param(4), (float?)null), LyingOf(row.Param(5)), row.Anim == "0",
                place => Attach(host, row, place));
    }

    /// <summary>Moves and turns an object, in an arc of so many metres if it is thrown, and brings it to another size.</summary>
    [Command("MOVE_PREFAB", Twin = true)]
    static void Move(ADVCmds host, ScenarioRow row)
    {
        var (position, rotation) = host.Locator.GetCameraPositionAndRotate(row.Position, row.Param(0));
        var seconds = ConvertFrameToSec(row.Int(1, DefaultAnimFadeFrames));
        if (row.Param(4) != "")
            host.PrefabManager.Resize(row.Name, ParseVector(row.Param(4)), seconds);
        host.PrefabManager.Move(row.Name, position, rotation, StringToEnum(row.Param(2), EasingPattern.SineInOut), seconds,
            host.Hold(WaitKind.ByAnimation, row.Waits), arc: row.Float(3));
    }

    /// <summary>Plays one of an object's animations.</summary>
    [Command("ANIM_PREFAB")]
    static void Animate(ADVCmds host, ScenarioRow row) =>
        host.PrefabManager.Play(row.Name, row.Param(0), row.Int(1), isOver: host.IsCatchingUp);

    /// <summary>Changes the speed of an object's animation.</summary>
    [Command("PREFAB_TIME_SCALE", Twin = true)]
    static void Speed(ADVCmds host, ScenarioRow row) => host.PrefabManager.TimeScale(row.Name, row.Float(0, 1),
        ConvertFrameToSec(row.Int(1)), StringToEnum(row.Param(2), EasingPattern.Linear), endSpeed: row.Float(0, 1),
        host.Hold(WaitKind.ByAnimation, row.Waits));

    /// <summary>Triggers one of an object's events.</summary>
    [Command("EVENT_PREFAB")]
    static void Call(ADVCmds host, ScenarioRow row) => host.PrefabManager.CallEvent(row.Name, row.Param(0));

    /// <summary>Removes an object, which may shrink to nothing before.</summary>
    [Command("DEL_PREFAB")]
    static void Delete(ADVCmds host, ScenarioRow row)
    {
        host.PrefabManager.Del(row.Name, ConvertFrameToSec(row.Int(0)));
        host.CharacterModel.LetGo(row.Name);
    }

    /// <summary>
    /// Shows or hides a target or a part of it. With the kind ALL, the part is searched for in the whole scene.
    /// </summary>
    [Command("SET_ACTIVE")]
    static void Activate(ADVCmds host, ScenarioRow row)
    {
        if (Find(host, row, TargetTransformType.POS) is not { Node: var node })
            return;
        node.ActiveSelf = IsTrue(row.Param(2));
        if (host.MapModel.IsAttached(node.Name))
            host.MapModel.SetTargetSceneActive(node.Name, host.CameraSettings, node.ActiveSelf);
    }

    /// <summary>Places a target or a part of it, relative to its parent or to the world.</summary>
    [Command("SET_POS")]
    static void Place(ADVCmds host, ScenarioRow row) =>
        SetTransform(Find(host, row, TargetTransformType.ALL), host.Locator, row.Position, row.Param(2),
            IsTrue(row.Param(3)));

    /// <summary>Sets the size of a target or of a part of it.</summary>
    [Command("SET_SCALE")]
    static void Scale(ADVCmds host, ScenarioRow row) =>
        Find(host, row, TargetTransformType.ALL)?.LocalScale = ParseVector(row.Param(2));

    /// <summary>Attaches an object or an effect to the target that the row names.</summary>
    internal static void Attach(ADVCmds host, ScenarioRow row, Scenode? thing)
    {
        if (thing is not null)
            host.ActAttach(thing, host.TargetTransform(StringToEnum(row.Param(0), TargetTransformType.POS), row.Param(1)),
                row.Param(2), row.Position, row.Param(3));
    }

    static Transform? Find(ADVCmds host, ScenarioRow row, TargetTransformType otherwise) =>
        host.FindTargetTransform(StringToEnum(row.Param(0), otherwise), row.Name, row.Param(1));

    static HandLying LyingOf(string exact) => exact == "own" ? HandLying.AsItIs : IsTrue(exact) ? HandLying.AsTold : HandLying.OnSurface;

    static PrefabAddSpace SpaceOf(ScenarioRow row) => StringToEnum(row.Param(1), PrefabAddSpace.Default);
}
