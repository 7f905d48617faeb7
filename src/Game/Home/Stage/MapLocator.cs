namespace Nerith.Home;

/// <summary>
/// The places of a stage on which heroines stand, and all its cameras. One shared camera hangs on a rig, which goes from
/// station to station or close to a heroine; each place has two more of its own, which are seen while they are on.
/// </summary>
public sealed partial class MapLocator : Component
{
    public const string LOOKAT_ANIMATOR_NAME = "LookAt", DEFAULT_ANIMATOR_NAME = "Default";

    [Authored] readonly VirtualCamera baseCamera = null!;

    /// <summary>The rig: the camera stands at the second and looks at the first, whose parent is the rig's root.</summary>
    [Authored] readonly Transform rotationObject = null!, followObject = null!;

    /// <summary>For each station, what the two of the rig are there; the parent of the first is the root's pose.</summary>
    readonly List<Transform> lookAtObjects = [], followObjects = [];

    public List<CharacterData> ListCharacterData { get; } = [];

    public CameraType NowCameraType { get; private set; }

    /// <summary>The station at which the overview stands.</summary>
    public int BaseCameraPos { get; private set; }

    /// <summary>A close-up is seen: drags go around the heroine.</summary>
    public bool IsCameraUp { get; set; } = true;

    /// <summary>Whether the camera's rig stands close to a heroine. Drags don't turn it there.</summary>
    public bool IsCameraFocused { get; private set; }

    /// <summary>
    /// Prepares the close-up cameras and shows the first station. Call it when the heroines stand at their places.
    /// </summary>
    public void OnAwake()
    {
        foreach (var (i, entry) in ListCharacterData.Index())
        {
            if (entry.ZoomCamera?.Transform is { } camera)
                camera.Parent?.Node.FindBelow(LOOKAT_TARGET_NAME)?.Transform.WorldPose = camera.WorldPose;
            entry.Animator = entry.CharacterPosParent.Below<Animator>(inactive: true);
            if (i < lookAtObjects.Count && MasterData.GetMHomePosition(entry.CharacterId, i + 1) is { } row)
                lookAtObjects[i].Parent!.LocalPosition = new(row.position_x, row.position_y, row.position_z);
        }
        if (lookAtObjects.Count > 0)
            StandAt(0);
    }

    public CharacterData? Get(int charaID) => ListCharacterData.Find(entry => entry.CharacterId == charaID);

    /// <summary>Leaves the view to the shared camera, wherever its rig stands.</summary>
    public void SetBaseCamera()
    {
        if (NowCameraType != CameraType.Home)
            InitLookAt();
        Show(CameraType.Home, null);
        baseCamera.Node.ActiveSelf = true;
    }

    public void SetFocusedCamera(int charaID)
    {
        InitLookAt();
        SetData();
        Show(CameraType.Character, null);
        if (Get(charaID) is { BaseCamera: not null } entry)
            Run(ChangeToFocusCamera(entry));
    }

    public void SetZoomCamera(int charaID)
    {
        InitLookAt();
        SetData();
        Show(CameraType.Character, Get(charaID)?.ZoomCamera);
        IsCameraUp = true;
    }

    public void SetZoomUICamera(int charaID)
    {
        InitLookAt();
        Show(CameraType.Dressroom, Get(charaID)?.ZoomUICamera);
    }

    public void OffAllCamera() => SwitchOnOnly(null);

    /// <summary>Tells all animators that no close-up is seen.</summary>
    public void HomeCamera() => ListCharacterData.ForEach(static entry => entry.Animator?.SetBool(LOOKAT_ANIMATOR_NAME, false));

    /// <summary>Tells one animator that its heroine is seen in close-up.</summary>
    public void ZoomCamera(int charaID)
    {
        var animator = Get(charaID)?.Animator;
        animator?.SetBool(LOOKAT_ANIMATOR_NAME, true);
        animator?.SetTrigger(DEFAULT_ANIMATOR_NAME);
    }

    public bool IsZoomCamera(int charaID) => Get(charaID)?.Animator?.GetBool(LOOKAT_ANIMATOR_NAME) ?? false;

    protected override void OnCreate() => DataSet();

    void Show(CameraType type, VirtualCamera? camera)
    {
        NowCameraType = type;
        IsCameraUp = false;
        SwitchOnOnly(camera);
    }

    void SwitchOnOnly(VirtualCamera? shown)
    {
        foreach (var entry in ListCharacterData)
            foreach (var camera in (VirtualCamera?[])[entry.BaseCamera, entry.ZoomCamera, entry.ZoomUICamera])
                camera?.Node.ActiveSelf = camera == shown;
    }

    /// <summary>One place of the stage.</summary>
    public sealed class CharacterData
    {
        public int CharacterId { get; set; }

        /// <summary>Carries the model controller and the collider; the model is its first child.</summary>
        public required Scenode CharacterPosParent { get; init; }

        public BoxCollider? Collider { get; init; }

        /// <summary>Never seen itself: it lends its lens to the shared camera.</summary>
        public VirtualCamera? BaseCamera { get; init; }

        public VirtualCamera? ZoomCamera { get; init; }

        /// <summary>Frames the heroine beside a menu.</summary>
        public VirtualCamera? ZoomUICamera { get; init; }

        /// <summary>What the close-up turns around. The heroine's eyes follow its first child.</summary>
        public Transform? UpRotationObject { get; init; }

        /// <summary>
        /// Root of the close-up rig. Its first child is the camera's target, and that one's first child is the camera's
        /// place.
        /// </summary>
        public Transform? Center { get; init; }

        /// <summary>
        /// A rig whose first child has a first child: the point at which the heroine looks while the close-up is not
        /// turned.
        /// </summary>
        public Transform? Up { get; init; }

        public Animator? Animator { get => field.Alive(); set; }

        /// <summary>Degrees by which the close-up tilts and turns at most.</summary>
        public float RotateXDiffMax { get; set; } = 30;

        public float RotateYDiffMax { get; set; } = 30;
    }
}

/// <summary>Who leads the view: the overview, one heroine's cameras, or the framing beside a menu.</summary>
public enum CameraType { Home, Character, Dressroom }
