using Nerith.Ebbet;
using static Nerith.ADV.Utility;

namespace Nerith.ADV;

// Who is on the stage.
public sealed partial class ADVCmds
{
    public CharacterModel CharacterModel { get; set; } = new();

    public void DeleteAllCharacter() => CharacterModel.DeleteAll();

    public void ActLoadCharacter(string key, int heroineId, Entrance entrance, string costume = "", int costumeId = -1)
    {
        if (heroineId < 0)
            throw new ArgumentException($"\"{key}\" is not a heroine; LOAD_NPC brings everybody else.");
        Run(CharacterModel.Load(key, heroineId, entrance, costume, costumeId), Hold(WaitKind.ByLoad));
    }

    public void ActLoadNPC(string key, string path, string position, Acting acting)
    {
        var (place, rotation) = Locator.GetPositionAndRotate(position);
        Run(CharacterModel.LoadNPC(key, path, new(StageRoot.Transform, place, rotation, acting)), Hold(WaitKind.ByLoad));
    }

    public void ActMemLoad(string key, int heroineId) => ActLoadCharacter(key, heroineId, AtOrigin with { IsShown = false });

    /// <summary>Brings a character to a place, by loading her or by a walk; there she looks and takes a pose.</summary>
    public void ActStay(string key, int heroineId, string eye, string position, Acting acting, int walkFrames)
    {
        if (IsDefault(position))
        {
            ActCameraDefault();
            Act();
        }
        else if (!CharacterModel.IsAttached(key))
        {
            var (place, rotation) = Target();
            ActLoadCharacter(key, heroineId, new(StageRoot.Transform, place, rotation, acting));
            ActCameraPoint(position);
        }
        else if (IsCameraForcusChara(position))
        {
            ActCameraLookAtChara(key, position, 0, EasingPattern.SineInOut);
            Act();
        }
        else if (position == "" || Target() == (CharacterModel.GetPosition(key), CharacterModel.GetQuaternion(key)))
        {
            Act();
            ActCameraPoint(position);
        }
        else
        {
            var (place, rotation) = Target();
            CharacterModel.Show(key, true);
            Hold(WaitKind.ByAnimation);
            ActWalkMoveCharacter(key, place, rotation, new Acting(FadeSec: acting.FadeSec), ConvertFrameToSec(walkFrames), Act);
        }

        (Vector3, Quaternion) Target() => GetPosition(Locator, position, "") switch
        {
            var (place, rotation) => (place ?? Vector3.Zero, rotation ?? Quaternion.Identity)
        };

        void Act()
        {
            if (!CharacterModel.IsAttached(key))
                return;
            CharacterModel.Show(key, true);
            Hold(WaitKind.ByAnimation);
            ActLook(key, eye, () => ActMotionCharacter(key, acting, Hold(WaitKind.ByAnimation)));
        }
    }

    /// <summary>Cuts to the view of a named place; any other text leaves the camera alone.</summary>
    public void ActCameraPoint(string position)
    {
        if (Locator.IsDefined(position))
            ActMoveCamera(Locator.GetPoint(position).CameraFixedPoint, "", 0, EasingPattern.Linear, waits: false);
    }

    /// <summary>She comes back at the origin.</summary>
    public void ActEquipCostume(string key, int heroineId, string costume)
    {
        if (CharacterModel.IsAttached(key) || !CharacterModel.IsSameCostume(key, costume))
            CharacterModel.Delete(key);
        ActLoadCharacter(key, heroineId, AtOrigin, costume, Parse(costume, -1));
    }

    public void ActEquipWeapon(string key, int weaponId) => Run(CharacterModel.Weapon(key, weaponId), Hold(WaitKind.ByAnimation));

    public void ActShadowSet(string key, bool isOn, string position, string rotation)
    {
        var pose = Locator.GetCameraPositionAndRotate(position == "" ? "0,0,0" : position, rotation);
        CharacterModel.SetShadow(key, isOn, position == "" ? null : pose.Position, rotation == "" ? null : pose.Rotation);
    }

    /// <summary>
    /// Gives her hair and clothes something to keep out of: a ball, or without a radius all that lies below a plane.
    /// </summary>
    public void ActAddTesselCollider(string key, Transform? parent, string position, string rotation, float? radius)
    {
        // A plane is the top of a ball that is too large to be seen as one.
        const float PlaneRadius = 100;
        if (CharacterModel.Find(key) is not { SpringBoneManager: { } springs } info)
            return;
        var collider = new Scenode("tessel_collider_instance", parent?.Node ?? info.Position).Transform;
        (collider.LocalPosition, collider.LocalRotation) =
            Locator.GetPositionAndRotate(position == "" ? "0,0,0" : position, rotation);
        var centre = new Scenode("centre", collider.Node).Transform;
        centre.LocalPosition = new(0, radius is null ? -PlaneRadius : 0, 0);
        springs.AddCollider(new() { From = centre, Radius = radius ?? PlaneRadius });
    }

    Entrance AtOrigin => new(StageRoot.Transform, Vector3.Zero, Quaternion.Identity, new Acting());

    /// <summary>What follows does not happen if the scene ends first.</summary>
    void Run(IEnumerator<Wait> steps, Action? then)
    {
        Run(Both());

        IEnumerator<Wait> Both()
        {
            yield return Wait.For(steps);
            then?.Invoke();
        }
    }

    void PauseCharacters(bool isPaused)
    {
        foreach (var walker in MapModel.ModelInfo.Values.Select(static map => map.KeepWalking.Alive()))
            if (isPaused)
                walker?.Pause();
            else
                walker?.Unpause();
    }
}
