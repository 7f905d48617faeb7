namespace Nerith.Battle;

/// <summary>
/// The battle's camera rig. For each shot the <see cref="ShotComposer"/> places the rig, and an animator state moves the
/// camera from there. While a timeline with cameras of its own plays, those are seen instead.
/// </summary>
public sealed class BattleCamera : Component, IBattleCamera, IUpdate, ILateUpdate
{
    const int NormalProfile = 0, SelectProfile = 1, WaitingProfile = 2;

    /// <summary>The most that a body may be blurred: focal length² ÷ aperture × its distance from the focus in dioptres.</summary>
    const float UnseenBlur = 25;

    [Authored] readonly ShotComposer composer = null!;
    [Authored] readonly VirtualCamera vcPointCharacter = null!;
    [Authored] readonly float fadeTime = 10;

    /// <summary>The collision layers of the bodies that can be touched.</summary>
    [Authored] readonly uint mask = 0;

    readonly (float FocusDistance, float FocalLength, float Aperture)[] profiles =
        [(1.9f, 50, 5.6f), (5, 120, 6), (3.6f, 85, 5.6f)];
    VirtualCamera? currentVC;
    Routine? flash;
    int currentProfile;

    [Authored] public Camera Camera { get; } = null!;
    [Authored] public CameraBrain Brain { get; } = null!;
    [Authored] public Animator Animator { get; } = null!;
    [Authored] public ImpulseSource CollisionImpulse { get; } = null!;
    [Authored] public StageResolutionCamera CameraSR { get; } = null!;

    /// <summary>The image that covers the stage, below the HUD.</summary>
    [Authored] public RawImage RawImage { get; } = null!;

    DepthOfField? Focus => CameraSR.Volume_stage.Alive()?.Profile?.Get<DepthOfField>();

    public void FocusCharacter(int index, bool isBoss)
    {
        SetSelectSR(true);
        composer.OverShoulder(index);
        Trigger($"CenterPlayer{index}{(isBoss ? "_Boss" : "")}");
    }

    public void BirdEye(Team team, bool isBoss)
    {
        if (team == Team.Friend)
            composer.Party();
        else
            composer.BothSides();
        Trigger(team == Team.Friend ? "CenterPlayerAll" : "CenterAuto");
    }

    public void BirdEye(Transform teamRoot)
    {
        Animator.Enabled = true;
        DisableVC();
        Animator.Transform.Rotation = teamRoot.Rotation;
        Animator.Transform.Position = teamRoot.Position;
        if (Animator.Current().Name is not ("BirdEye" or "BirdEye2"))
            Animator.Play("BirdEye");
    }

    public void LookOutOver()
    {
        Animator.Enabled = true;
        DisableVC();
        Animator.Transform.LocalPosition = Vector3.Zero;
        Animator.Transform.LocalRotation = Quaternion.Identity;
        Animator.Play("LookOutOver");
    }

    public void PointCharacter(Transform character)
    {
        Animator.Enabled = false;
        EnableVC(vcPointCharacter);
        vcPointCharacter.Follow = vcPointCharacter.LookAt = character;
    }

    public void TimelineMode()
    {
        DisableVC();
        Animator.Enabled = false;
    }

    /// <summary>Does nothing: the battle cuts from one shot to the next.</summary>
    public void CrossFade() { }

    public void Stop() => Animator.Speed = 0;

    public void Restart() => Animator.Speed = 1;

    public void EnableVC(VirtualCamera camera)
    {
        DisableVC();
        currentVC = camera;
        camera.Node.ActiveSelf = true;
    }

    public void DisableVC()
    {
        if (currentVC is null)
            return;
        currentVC.Follow = currentVC.LookAt = null;
        currentVC.Node.ActiveSelf = false;
        currentVC = null;
    }

    public void WhiteOut()
    {
        flash?.Stop();
        flash = Run(Flash());
    }

    public void InitSR()
    {
        if (Focus is { } focus)
            profiles[NormalProfile] = (focus.FocusDistance.Value, focus.FocalLength.Value, focus.Aperture.Value);
    }

    public void SetSelectSR(bool isSelect) => SetProfile(isSelect ? SelectProfile : NormalProfile);

    public void SetWaitingSR(bool isWaiting) => SetProfile(isWaiting ? WaitingProfile : NormalProfile);

    public void Update()
    {
        if (Input.Primary.WentDown)
            Physics.Cast(Camera.ScreenToRay(Input.Primary.Position), mask)?.Collider.Node.Get<CharacterCommon>()?.On();
    }

    /// <summary>Sets focus and aperture so that all bodies in the picture are sharp.</summary>
    public void LateUpdate()
    {
        if (Focus is not { } focus || composer.Depths() is not var (nearest, farthest))
            return;
        var (_, length, widest) = profiles[currentProfile];
        focus.FocusDistance.Value = 2 / (1 / nearest + 1 / farthest);
        focus.Aperture.Value = MathF.Max(widest, length * length * (1 / nearest - 1 / farthest) / 2 / UnseenBlur);
    }

    protected override void OnCreate()
    {
        RawImage.Node.ActiveSelf = false;
        InitSR();
    }

    void SetProfile(int profile)
    {
        currentProfile = profile;
        if (Focus is { } focus)
            (focus.FocusDistance.Value, focus.FocalLength.Value, focus.Aperture.Value) = profiles[profile];
    }

    /// <summary>Starts a shot's animator state, unless that state is already running.</summary>
    void Trigger(string shot)
    {
        var isRunning = Animator.Enabled && Animator.Current() is { NormalizedTime: < 1 } state && state.Name == shot;
        Animator.Enabled = true;
        if (!isRunning)
            Animator.SetTrigger(shot);
    }

    IEnumerator<Wait> Flash()
    {
        RawImage.Texture = BuiltInTextures.White;
        RawImage.Color = Color.White;
        RawImage.Node.ActiveSelf = true;
        for (var passed = 0f; passed < fadeTime; passed += Time.UnscaledDelta)
        {
            RawImage.Alpha = 1 - passed / fadeTime;
            yield return Wait.Frame;
        }
        RawImage.Node.ActiveSelf = false;
    }
}
