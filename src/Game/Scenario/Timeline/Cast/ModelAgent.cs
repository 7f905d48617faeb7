using static Nerith.Scenario.ScenarioDefine;

namespace Nerith.Scenario;

/// <summary>
/// Adapts the figures of a timeline scene: loads their weapons and props, and replaces a model by one in another costume
/// while the scene plays. Everything that it has loaded is released with it.
/// </summary>
public sealed partial class ModelAgent : Component
{
    [Authored] readonly Presenter presenter = null!;

    List<VirtualCameraHelper> cameraList = [];

    /// <summary>Number of weapons and props that are still loading.</summary>
    public int LoadRemainingCounter { get; private set; }

    public bool isLoading => LoadRemainingCounter > 0;

    Scenode Root => presenter.ScenarioObjects.Node;

    IEnumerable<TrackGroup> Groups => presenter.Director.Asset?.Tracks.OfType<TrackGroup>() ?? [];

    public static string? GetUserSettingCostume(string group) => ScenarioUtility.UserCostumeDic.GetValueOrDefault(group);

    public static string? GetUserSettingWeapon(string group) => ScenarioUtility.UserWeaponDic.GetValueOrDefault(group);

    /// <summary>Loads the weapon and the props of every character who has a group of tracks.</summary>
    public void LoadStart()
    {
        createCameraList();
        foreach (var group in Groups)
        {
            if (ScenarioUtility.GetPcPrefix(group.Name) is not { } prefix)
            {
                Log.Warn($"{group.Name}がPrefixに見つかりません。");
                continue;
            }
            var figure = Root.Children.FirstOrDefault(child => ScenarioUtility.GetPcPrefixByObjectName(child.Name) == prefix);
            if (figure?.Below<Animator>(inactive: true) is not { } animator)
                Log.Error($"{group.Name}({prefix})のAnimatorが見つかりません。");
            else if (PropertiesOf(figure) is not { } properties)
                Log.Error($"{animator.Node.Name}は必要なコンポーネント{nameof(ScenarioPcProperties)}を持っていません。");
            else
            {
                LoadWeapon(WeaponOf(group.Name), prefix, properties);
                foreach (var item in ClipsOf<Timeline.WeaponClip>(group).Select(static clip => clip.WeaponName).Distinct())
                    LoadItem(item);
            }
        }
    }

    public void createCameraList() =>
        cameraList = [.. Node.Scene!.Roots.SelectMany(static root => root.AllBelow<VirtualCameraHelper>(inactive: true))];

    /// <summary>Loads a prop such as "ITEM_01_A" into the scene's objects.</summary>
    public void LoadItem(string itemName)
    {
        if (itemName.Split('_') is ["ITEM", var group, var variant, ..])
            LoadCounted(ItemPath("ITEM", group, variant), item => presenter.ScenarioObjects.AddItemDic(itemName, item));
    }

    /// <summary>
    /// Loads a model in another costume, and transfers the weapons, tracks and cameras of the old model to it. The action
    /// receives the new model, which is inactive, or null if it could not be loaded.
    /// </summary>
    public void PcInstanceSubstitution(Scenode old, string costume, Action<Scenode?> take) =>
        Load<Scenode>(ModelPath(ScenarioUtility.GetPcPrefixByObjectName(old.Name) ?? "", costume),
            template => take(Substitute(old, template, costume)));

    /// <summary>
    /// Replaces a model by a copy of a loaded template after three seconds. Otherwise like
    /// <see cref="PcInstanceSubstitution"/>. Nothing calls it.
    /// </summary>
    public IEnumerator<Wait> LoadPcPrefabPosProcess(Scenode old, Scenode template, Action<Scenode?> take)
    {
        yield return Wait.Seconds(3);
        take(Substitute(old, template, template.Name));
    }

    /// <summary>Transfers a character's tracks, and the effects attached to her, from one model to another.</summary>
    public void PcInstanceBindToTimelineTracks(Scenode old, Scenode model)
    {
        var before = PropertiesOf(old);
        var after = PropertiesOf(model);
        var animator = model.Below<Animator>(inactive: true);
        if (old.Below<Animator>(inactive: true) is { } former)
            animator?.Controller = former.Controller;
        if (before?.AttachedAnimator is { } attached)
            after?.AttachedAnimator?.Controller = attached.Controller;

        var name = ScenarioUtility.GetGroupTrackNameFromPrefix(ScenarioUtility.GetPcPrefixByObjectName(model.Name));
        if (Groups.FirstOrDefault(group => group.Name == name) is not { } tracks)
            return;
        foreach (var (track, target) in Bindings(model, animator, after))
            tracks.Tracks.FirstOrDefault(child => child.Name == track)?.Bound = target;
        if (before is null || after is null)
            return;
        var successors = before.TransformList.Zip(after.TransformList).ToList();
        Repin(tracks, point => successors.Find(pair => pair.First == point).Second);
    }

    public void PcInstanceBindToVirtualCameras(Scenode old, Scenode model) =>
        cameraList.ForEach(camera => camera.Alive()?.Retarget(old, model));

    static ScenarioPcProperties? PropertiesOf(Scenode model) => model.Below<ScenarioPcProperties>(inactive: true);

    static IEnumerable<T> ClipsOf<T>(Track group) => group.Tracks.SelectMany(static track => track.Clips).OfType<T>();

    static (string Track, IDestroyable? Target)[] Bindings(Scenode model, Animator? animator, ScenarioPcProperties? points) =>
    [
        (ScenarioDefine.ActivationTrack, model),
        (TransformTweenTrack, model.Transform),
        (AnimationStateTrack, animator),
        (ScenarioDefine.AnimationTrack, animator),
        (FacialTrack, animator),
        (FacialShaderTrack, model.FindBelow("M_Face")?.Below<MeshRenderer>(inactive: true)),
        (LookAtTargetTrack, points?.LookAtTarget),
        (LookAtActivationTrack, model.Transform),
        (WeaponTrack, model),
        (WeaponTransformTweenTrack, points),
        (AttachedAnimationStateTrack, points?.AttachedAnimator),
        (LeftWeaponAnimationStateTrack, points?.WeaponAnimatorL),
        (RightWeaponAnimationStateTrack, points?.WeaponAnimatorR),
        (AttachedAnimationTrack, points?.AttachedAnimator),
        (LeftWeaponAnimationTrack, points?.WeaponAnimatorL),
        (RightWeaponAnimationTrack, points?.WeaponAnimatorR),
    ];

    Scenode? Substitute(Scenode old, Scenode? template, string costume)
    {
        if (template is null || !old.IsAlive)
            return null;
        var prefix = ScenarioUtility.GetPcPrefixByObjectName(old.Name);
        var model = template.Instantiate(Root);
        model.Name = costume.StartsWith($"{prefix}_", StringComparison.Ordinal) ? costume : $"{prefix}_{costume}";
        model.ActiveSelf = false;
        TakeOverWeapon(old, model);
        PcInstanceBindToTimelineTracks(old, model);
        PcInstanceBindToVirtualCameras(old, model);
        return model;
    }

    /// <summary>Attaches the effects of a group to the successors of their anchors, if there are any.</summary>
    void Repin(Track group, Func<Transform, Transform?> successor)
    {
        foreach (var anchor in ClipsOf<EffectClip>(group).Select(static clip => clip.Anchor).OfType<Exposed<Transform>>())
            if (anchor.In(presenter.Director) is { } point && successor(point) is { IsAlive: true } moved)
                presenter.Director.SetReference(anchor.Name, moved);
    }

    /// <summary>Loads an object for which the timeline waits. If loading fails, the timeline continues.</summary>
    void LoadCounted(string path, Action<Scenode> place)
    {
        LoadRemainingCounter++;
        Load<Scenode>(path, template =>
        {
            LoadRemainingCounter--;
            if (template is not null)
                place(template.Instantiate(Root));
        });
    }

    void Load<T>(string path, Action<T?> take) where T : class
    {
        var load = ResourceLoader.IsExistAddress<T>(path) ? ResourceLoader.LoadFor<T>(this, path) : Observable.Empty<T>();
        load.DefaultIfEmpty().Subscribe(asset =>
        {
            if (asset is null)
                Log.Error($"Load error {path}");
            take(asset);
        }).AddTo(this);
    }
}
