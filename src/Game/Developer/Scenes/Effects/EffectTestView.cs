/*
 * Leads through one list from groups to subgroups to effects and plays the effect that is picked.
 * Play sends effects of the interface to UIManager and the others to EffectManager, and keeps each
 * handle until ClearAllEffect stops them. It also keeps the name, which Replay plays again on
 * demand or when Authors reports changed content. OnAwake must run first, as it stores the
 * camera's pose and fills the list.
 */
using Nerith.Developer;
using Nerith.Effect;
using Nerith.UI;
using static Nerith.General.EffectTestManager;

namespace Nerith.General;

/// <summary>
/// The list of effects, which leads from groups to smaller ones and to the effects, and what plays them.
/// </summary>
public sealed class EffectTestView : Component
{
    enum Layer { Main, Sub, Effect }

    const float Raised = 10, RaisedAngle = 40;

    [Authored] readonly EffectTestManager effectTestManager = null!;
    [Authored] readonly PickList list = null!;
    [Authored] readonly Scenode backToTopButton = null!;
    [Authored] readonly Camera mainCamera = null!;

    /// <summary>
    /// The flag tells which manager played the effect, since the same one has to stop it.
    /// </summary>
    readonly List<(EffHandle? Handle, bool IsInterface)> effHandles = [];
    string? latest;

    /// <summary>Where the camera stands at first.</summary>
    Pose home;

    public void OnAwake()
    {
        home = new Pose(mainCamera.Transform.Position, mainCamera.Transform.Rotation, Vector3.One);
        BackToMainGroup();
        Authors.ContentChanged += Replay;
    }

    public void BackToMainGroup()
    {
        SetLayer(Layer.Main);
        // Groups without effects are left out, which lets MainGroupButtonAction read the first
        // subgroup without a check.
        var groups = Enumerable.Range(0, (int)EffectGroup.MAX)
            .Where(group => effectTestManager.GetSubGroupList(group).Count > 0);
        // The -1 stands for all effects, as no group has a negative number.
        list.Show([-1, .. groups], static group => group < 0 ? "すべて" : $"{(EffectGroup)group}", MainGroupButtonAction);
    }

    /// <summary>Plays the latest effect once more, also when its file has been saved.</summary>
    public void Replay()
    {
        if (latest is not null)
            Play(latest);
    }

    public void ClearAllEffect()
    {
        foreach (var (handle, isInterface) in effHandles)
            if (isInterface)
                UIManager.Instance.StopEffect(handle, isHide: false);
            else
                EffectManager.CreateInstance(Node.Scene!, mainCamera).Stop(handle);
        effHandles.Clear();
    }

    /// <summary>Looks down from a height, or as at first.</summary>
    public void ChangeCameraRotate(bool isRaised)
    {
        var eye = mainCamera.Transform;
        // Counts from home and not from the present place, so repeated calls don't add up: from
        // (0, 1, -5) the raised camera is at (0, 11, -15) each time.
        eye.Position = home.Position + (isRaised ? new Vector3(0, Raised, -Raised) : Vector3.Zero);
        eye.Rotation = home.Rotation;
        // Comes after Rotation is set, which would otherwise undo the tilt.
        if (isRaised)
            eye.LocalAngles = new(RaisedAngle, 0, 0);
    }

    /// <summary>
    /// Without this, changed content would still call Replay on a destroyed view.
    /// </summary>
    protected override void OnDestroy() => Authors.ContentChanged -= Replay;

    /// <summary>
    /// Skips the middle layer when a group has a single subgroup: effects of EV all have 0, so they
    /// are listed at once.
    /// </summary>
    void MainGroupButtonAction(int group)
    {
        if (group < 0)
            Create(MasterData.GetMEffectAll());
        else if (effectTestManager.GetSubGroupList(group).Distinct().ToList() is { Count: > 1 } subGroups)
        {
            SetLayer(Layer.Sub);
            list.Show(subGroups.Order(), number => EffectTestModel.LabelOf((EffectGroup)group, number),
                number => Create(effectTestManager.GetEffectList(group, number)));
        }
        else
            Create(effectTestManager.GetEffectList(group, effectTestManager.GetSubGroupList(group)[0]));
    }

    void SetLayer(Layer layer) => backToTopButton.ActiveSelf = layer != Layer.Main;

    void Create(IReadOnlyList<MEffect> effects)
    {
        SetLayer(Layer.Effect);
        list.Show(effects, static row => row.Name, row => Play(row.Name));
    }

    void Play(string name)
    {
        latest = name;
        // Worked out from the name again, because Replay has nothing else to go by.
        var isInterface = EffectTestModel.GroupOf(name) is EffectGroup.UI or EffectGroup.Still;
        var handle = isInterface
            ? UIManager.Instance.PlayEffect(name, Vector3.Zero)
            : EffectManager.CreateInstance(Node.Scene!, mainCamera)
                .Play(name, Vector3.Zero, Quaternion.Identity, Vector3.One);
        effHandles.Add((handle, isInterface));
    }
}
