using Nerith.Ebbet;
using static Nerith.ADV.Utility;

namespace Nerith.ADV;

// Characters: loading, placing, dressing and arming them.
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
        var (point, rotation) = Locator.GetPositionAndRotate(position);
        Run(CharacterModel.LoadNPC(key, path, new(StageRoot.Transform, point, rotation, acting)), Hold(WaitKind.ByLoad));
    }

    public void ActMemLoad(string key, int heroineId) => ActLoadCharacter(key, heroineId, AtOrigin with { IsShown = false });

    /// <summary>
    /// Brings a character to a place: she is loaded there, or walks there if she is already on the stage. Then she turns
    /// her eyes and takes a pose.
    /// </summary>
    public void ActStay(string key, int heroineId, string eye, string position, Acting acting, int walkFrames)
    {
        if (IsDefault(position))
        {
            ActCameraDefault();
            Act();
        }
        else if (!CharacterModel.IsAttached(key))
        {
            var (point, rotation) = Target();
            ActLoadCharacter(key, heroineId, new(StageRoot.Transform, point, rotation, acting));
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
            var (point, rotation) = Target();
            CharacterModel.Show(key, true);
            var arrived = Hold(WaitKind.ByAnimation) + Act;
            ActWalkMoveCharacter(key, point, rotation, new Acting(FadeSec: acting.FadeSec),
                ConvertFrameToSec(walkFrames), arrived);
        }

        (Vector3, Quaternion) Target() => GetPosition(Locator, position, "") switch
        {
            var (point, rotation) => (point ?? Vector3.Zero, rotation ?? Quaternion.Identity)
        };

        void Act()
        {
            if (!CharacterModel.IsAttached(key))
                return;
            CharacterModel.Show(key, true);
            var looked = Hold(WaitKind.ByAnimation);
            ActLook(key, eye, () =>
            {
                looked();
                ActMotionCharacter(key, acting, Hold(WaitKind.ByAnimation));
            });
        }
    }

    /// <summary>Cuts to the camera view of a named place. Any other text leaves the camera as it is.</summary>
    public void ActCameraPoint(string position)
    {
        if (Locator.IsDefined(position))
            ActMoveCamera(Locator.GetPoint(position).CameraFixedPoint, "", 0, EasingPattern.Linear, waits: false);
    }

    /// <summary>Loads a heroine in another costume, at the origin.</summary>
    public void ActEquipCostume(string key, int heroineId, string costume)
    {
        if (CharacterModel.IsAttached(key) || !CharacterModel.IsSameCostume(key, costume))
            CharacterModel.Delete(key);
        ActLoadCharacter(key, heroineId, AtOrigin, costume, Parse(costume, -1));
    }

    public void ActEquipWeapon(string key, int weaponId) =>
        Run(CharacterModel.Weapon(key, weaponId), Hold(WaitKind.ByAnimation));

    public void ActShadowSet(string key, bool isOn, string position, string rotation)
    {
        var pose = Locator.GetCameraPositionAndRotate(position == "" ? "0,0,0" : position, rotation);
        CharacterModel.SetShadow(key, isOn, position == "" ? null : pose.Position, rotation == "" ? null : pose.Rotation);
    }

    /// <summary>
    /// Keeps a character's hair and clothes outside a ball. Without a radius, they are kept above a plane.
    /// </summary>
    public void ActAddTesselCollider(string key, Transform? parent, string position, string rotation, float? radius)
    {
        // A plane is approximated by the top of a very large ball.
        const float PlaneRadius = 100;
        if (CharacterModel.Find(key) is not { SpringBoneManager: { } springs } info)
            return;
        var collider = new Scenode("tessel_collider_instance", parent?.Node ?? info.Position).Transform;
        var pose = Locator.GetPositionAndRotate(position == "" ? "0,0,0" : position, rotation);
        (collider.LocalPosition, collider.LocalRotation) = pose;
        var centre = new Scenode("centre", collider.Node).Transform;
        centre.LocalPosition = new(0, radius is null ? -PlaneRadius : 0, 0);
        springs.AddCollider(new() { From = centre, Radius = radius ?? PlaneRadius });
    }

    Entrance AtOrigin => new(StageRoot.Transform, Vector3.Zero, Quaternion.Identity, new Acting());

    /// <summary>Runs the steps and then the action, unless the scene ends first.</summary>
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
