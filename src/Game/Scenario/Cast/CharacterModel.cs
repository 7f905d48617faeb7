using Nerith.Figures;
using Nerith.OvraEx;

namespace Nerith.ADV;

/// <summary>
/// The characters on a scenario's stage. This file loads and places them. A call for a character who is not on the stage
/// does nothing, except that its callback is called at once.
/// </summary>
public sealed partial class CharacterModel : ModelBase<CharaModelInfo>
{
    /// <summary>Seconds of a cross-fade for which the script gives no duration.</summary>
    public const float TRANSITION_DURATION = 0.3f;

    /// <summary>Seconds in which a monster dissolves. A story has more time for it than a battle.</summary>
    const float DissolveSeconds = 4.5f;

    const string CircleShadowName = "Circle Shadow";

    /// <summary>Height of the shadow in metres. At the height of the ground it would flicker.</summary>
    const float ShadowHeight = 0.005f;

    static readonly ShaderName dissolve = "_Disolve", dissolveSize = "_DisolveSize";

    readonly OrderedDictionary<string, PreloadPCInfo> preloadPCTargets = [];
    readonly OrderedDictionary<string, string> preloadNPCTargets = [];
    readonly Subject<Unit> cleared = new();

    /// <summary>
    /// The model of a heroine in a costume. Without a costume it is the one that the player has chosen for her, or else
    /// that of her first character.
    /// </summary>
    public static string GetModelPath(int heroineId, string costume, int costumeId)
    {
        var wearsOwn = FlashVariable.Reference?.EnableCostume != false && LocalUser.Instance.Loaded
            && LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(heroineId) is not null;
        var character = MasterData.GetMCharacter(costumeId)
            ?? (wearsOwn ? HeroineUtility.GetDefaultHeroineCharacter(heroineId) : null)
            ?? MasterData.GetMCharacterAll().FirstOrDefault(row => row.HeroineId == heroineId);
        var suffix = costume switch
        {
            "変身２" => "C_Alt",
            "私服１" => "E_Pvt",
            "私服２" => "F_Tng",
            "私服３" => "G_Pvt",
            _ => "A_Scl"
        };
        return character?.PrefabName ?? $"PCs/PC_{heroineId:00}/PC_{heroineId:00}_{suffix}";
    }

    /// <summary>The node itself or its nearest ancestor that fulfils the condition; null if there is none.</summary>
    public static Scenode? FindParent(Scenode? node, Predicate<Scenode> suits) =>
        node is null || suits(node) ? node : FindParent(node.Parent, suits);

    public IEnumerator<Wait> Load(string cid, int heroineId, Entrance entrance, string costume = "", int costumeId = -1) =>
        Enter(cid, heroineId, GetModelPath(heroineId, costume, costumeId), entrance);

    /// <param name="path">Path of the model within the folder of all models.</param>
    public IEnumerator<Wait> LoadNPC(string cid, string path, Entrance entrance) => Enter(cid, -1, path, entrance);

    public void AddPreloadPCTarget(string cid, int heroineId, string costume = "", int costumeId = -1)
    {
        if (heroineId >= 0 && !preloadNPCTargets.ContainsKey(cid + costume))
            preloadPCTargets.TryAdd(cid + costume, new(heroineId, costume, costumeId));
    }

    public void AddPreloadNPCTarget(string cid, string path) => preloadNPCTargets.TryAdd(cid, path);

    /// <summary>Loads the templates of all targets that were added since the last call.</summary>
    public IEnumerator<Wait> Preload(Action? onNext = null, Action? onComplete = null)
    {
        IEnumerator<Wait>[] loads =
        [
            .. preloadPCTargets.Select(target =>
                LoadModel(target.Key, GetModelPath(target.Value.HeroineId, target.Value.Costume, target.Value.CostumeId))),
            .. preloadNPCTargets.Select(target => LoadModel(target.Key, target.Value)),
            .. preloadWeaponTargets.Select(target => PreloadWeapon(target.Key, target.Value))
        ];
        preloadPCTargets.Clear();
        preloadNPCTargets.Clear();
        preloadWeaponTargets.Clear();
        var running = Array.ConvertAll(loads, load => Routine.Start(load));
        foreach (var load in running)
            load.WhenEnded(() => onNext?.Invoke());
        yield return Wait.For(running);
        onComplete?.Invoke();
    }

    /// <summary>
    /// Whether the loaded template of a character shows this costume. If the costume is not a character's id, any
    /// template counts.
    /// </summary>
    public bool IsSameCostume(string cid, string costume) => ModelRes.GetObject(cid) is Scenode template
        && (MasterData.GetMCharacter(Utility.Parse(costume, 0)) is not { } character
            || template.Name.Contains(Path.GetFileName(character.PrefabName), StringComparison.Ordinal));

    public override void Show(string name, bool isShow)
    {
        if (isShow && Find(name) is { Model.ActiveSelf: false } info)
            info.ShownInFrame = Time.Frame;
        base.Show(name, isShow);
    }

    public bool IsMonster(string cid) => Find(cid)?.Model.Below<EnemyColorChanger>(inactive: true) is not null;

    /// <summary>Lets a character turn to light and then hides her. The script continues meanwhile.</summary>
    public void Dissolve(string cid)
    {
        if (Find(cid) is not { Animator: { } animator } info)
            return;
        var hasShadow = info.CircleShadow?.ActiveSelf == true;
        info.CircleShadow?.ActiveSelf = false;
        var skins = info.Model.AllBelow<MeshRenderer>(inactive: true).ToList();
        foreach (var skin in skins)
            skin.Values.Set(dissolveSize, Math.Max(1, info.Model.Transform.Scale.Y));
        Tween.Value(0, 1, DissolveSeconds, Show).For(animator).OnComplete(() =>
        {
            info.Model.ActiveSelf = false;
            info.CircleShadow?.ActiveSelf = hasShadow;
            Show(0);
        });

        void Show(float share)
        {
            foreach (var skin in skins)
                skin.Values.Set(dissolve, share);
        }
    }

    public override bool Delete(string name)
    {
        if (Find(name) is { } info)
            Dismiss(info);
        return base.Delete(name);
    }

    public override void Clear()
    {
        cleared.OnNext(Unit.Default);
        foreach (var info in ModelInfo.Values)
            info.ReservedMotion?.Dispose();
        base.Clear();
        motionRes.Clear();
        talkers.Clear();
        FacialManager.Instance.Dispose();
    }

    public void SetShadow(string cid, bool isActive, Vector3? position = null, Quaternion? rotation = null)
    {
        if (Find(cid)?.CircleShadow is not { } shadow)
            return;
        shadow.ActiveSelf = isActive;
        shadow.Transform.LocalPosition = position ?? shadow.Transform.LocalPosition;
        shadow.Transform.LocalRotation = rotation ?? shadow.Transform.LocalRotation;
    }

    // The character stays hidden until everything is loaded, and then appears in her pose.
    IEnumerator<Wait> Enter(string cid, int heroineId, string path, Entrance entrance)
    {
        yield return Wait.For(LoadModel(cid, path));
        if (!ModelRes.Exist(cid))
            yield break;
        var info = Setup(cid, heroineId, entrance);
        yield return Wait.For(InitMotion(info));
        yield return Wait.For(LoadActing(info, entrance.Acting));
        if (Find(cid) != info)
            yield break;
        Show(cid, entrance.IsShown);
        SetMotion(info, entrance.Acting);
    }

    IEnumerator<Wait> LoadModel(string cid, string path)
    {
        // An earlier script on this stage may have given an extra's name to somebody who looks different.
        if (path.StartsWith("NPCs/", StringComparison.Ordinal) && ModelRes.GetObject(cid) is Scenode template
            && !template.Name.Contains(Path.GetFileName(path), StringComparison.Ordinal))
        {
            Delete(cid);
            while (ModelRes.Exist(cid))
                ModelRes.Decrement(cid);
        }
        return LoadInto<Scenode>(ModelRes, cid, AssetPath.ToCharacterModelPath(path));
    }

    /// <summary>Loads an asset into a cache, unless it is there. The loader reports failures to the player.</summary>
    IEnumerator<Wait> LoadInto<T>(ModelResource cache, string name, string address) where T : class
    {
        if (name != "" && !cache.Exist(name))
            yield return Wait.For(ResourceLoader.AssetBundleLoadAsync<T>(address).TakeUntil(cleared).WhereNotNull()
                .Do(loaded => cache.Addtion(name, loaded)));
    }

    CharaModelInfo Setup(string cid, int heroineId, Entrance entrance)
    {
        var info = new CharaModelInfo { HeroineId = heroineId };
        CreateModel(info, cid, entrance.Parent, entrance.Position, entrance.Rotation, isShow: false);
        info.CircleShadow =
            ResourceLoader.Load<Scenode>(AssetPath.ToCharacterCommonModelPath(CircleShadowName))?.Instantiate(info.Model);
        info.CircleShadow?.Transform.LocalPosition = new(0, ShadowHeight, 0);
        info.Top.SetLayer((int)LayerType.EventChara);
        info.Figure = info.Model.Get<LiveFigure>();
        info.Face = info.Model.FindBelow("Face")?.Transform;
        info.Animator = info.Model.Below<Animator>(inactive: true);
        info.SpringBoneManager = info.Model.Below<SpringBones>(inactive: true);
        if (info.Rig is { } rig)
        {
            info.Neck.Init(rig);
            info.Head.Init(rig);
            info.Spine.Init(rig);
            info.Feet = info.Model.Add<CharaFeet>();
            info.Feet.Init(info);
        }
        if (Find(cid) is { } replaced)
            Dismiss(replaced);
        AddInfo(cid, info);
        return info;
    }

    void Dismiss(CharaModelInfo info)
    {
        // Nobody moves her any more, and a line may wait until she has turned.
        info.Interrupt();
        DeleteReserveMotion(info.Name, dispose: true);
        Disarm(info);
    }

    sealed record PreloadPCInfo(int HeroineId, string Costume, int CostumeId);
}
