using Nerith.Figures;
using Nerith.UI;
using static Nerith.General.GameDefine;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Home;

/// <summary>
/// Loads the home's stage beside its scene, at a time of day, and offers the way to the title at the back key.
/// </summary>
public sealed class HomeStageManager : Component
{
    public const string Address = "Assets/AssetBundle/Graphics/Scenes/Map_00_home.ovra";

    /// <summary>How many further visits of the home pass before its time of day changes.</summary>
    const int VisitsToAZone = 3;

    const string Guide = "NPCs/NPC_00/NPC_00";
    const float GuideFacing = 196;

    /// <summary>Between two columns, where she covers nobody.</summary>
    static readonly Vector3 guideSpot = new(1.75f, 0, 2.25f);

    static readonly eTimezoneTypes[] day =
        [eTimezoneTypes.MORNING, eTimezoneTypes.NOON_Summer, eTimezoneTypes.EVENING, eTimezoneTypes.NIGHT];

    Scene? stageScene;
    IDisposable? backAction;

    public MapLocator? GetMapLocator { get => field.Alive(); private set; }

    public DressRoomLocator? GetDoressRoomLocator { get => field.Alive(); private set; }

    public Scenode? GetStageObject { get => field.Alive(); private set; }

    public CameraBrain? GetLumivarBrain { get => field.Alive(); private set; }

    /// <summary>The time of day of this visit: after the title that of the device's clock, then in turn.</summary>
    public static eTimezoneTypes NextZone()
    {
        var prefs = GamePlayerPrefs.Instance;
        var zone = (eTimezoneTypes)prefs.GetInt(ePlayerPrefsType.Timezone, (int)eTimezoneTypes.NOON_Summer);
        var visits = prefs.GetInt(ePlayerPrefsType.TransitionCount) + 1;
        if (Preferences.Game.GetInt(sKEY_NOTICE_TRANSITION) >= 1)
        {
            zone = ZoneAt(DeviceClock.Now.Hour);
            visits = 0;
        }
        else if (visits > VisitsToAZone)
        {
            var now = Array.IndexOf(day, zone);
            zone = now < 0 ? zone : day[(now + 1) % day.Length];
            visits = 0;
        }
        prefs.SetInt(ePlayerPrefsType.Timezone, (int)zone);
        prefs.SetInt(ePlayerPrefsType.TransitionCount, visits);
        return zone;
    }

    public static List<charaData> SetFormatToArrangeList(MHomeArrange? row) => row is null ? [] :
        [new(row.Position1Id, row.Position1Name), new(row.Position2Id, row.Position2Name),
            new(row.Position3Id, row.Position3Name)];

    /// <summary>Loads the stage. If that fails, it ends without a locator.</summary>
    public IEnumerator<Wait> LoadStageAsync()
    {
        var zone = NextZone();
        // Components that start with the stage ask for the time of day.
        LocalUser.Instance.UpdateTimezone(zone);
        try
        {
            if (stageScene is { IsLoaded: true })
                yield return Wait.For(Scenes.Unload(stageScene));
            stageScene = null;
            yield return Wait.For(ResourceLoader.AssetBundleSceneLoadAsync(Address, SceneMode.Additive)
                .Do(scene => stageScene = scene));
            if (stageScene is null)
                yield break;
            backAction ??= BackButtonManager.RegisterBackAction(Back).AddTo(this);
            GetMapLocator = Find<MapLocator>();
            GetDoressRoomLocator = Find<DressRoomLocator>();
            GetLumivarBrain = Find<CameraBrain>();
            GetStageObject = stageScene.Roots.FirstOrDefault(static root => root.Name == "Scenode");
            stageScene.Roots.FirstOrDefault(static root => root.Name == "litFacet")?.ActiveSelf = HasReadTheStory();
            if (HasReadTheStory())
                yield return Wait.For(InviteGuide());
            Find<PostProcessTimezone>()?.Set(zone, Find<StageResolutionCamera>());
            // The stage paints its own sky. This adds what floats in the air, such as fireflies.
            yield return Wait.For(ResourceLoader.Instantiate(ADV.AssetPath.ToSkyPath($"{zone}"), GetStageObject));
        }
        finally
        {
            LocalUser.Instance.UpdateTimezone(eTimezoneTypes.NONE);
        }
    }

    /// <summary>Since the end of the story everybody can see the guide, and she is on the terrace like the others.</summary>
    Observable<Scenode> InviteGuide() =>
        ResourceLoader.Instantiate(ADV.AssetPath.ToCharacterModelPath(Guide), GetStageObject).Do(static node =>
        {
            node.Transform.LocalPosition = guideSpot;
            node.Transform.LocalAngles = new(0, GuideFacing, 0);
            var figure = node.Get<LiveFigure>()!;
            figure.IsAttentive = true;
            figure.Play("idle");
        });

    public void SetActiveStage(bool active)
    {
        if (stageScene is { IsLoaded: true })
            foreach (var root in stageScene.Roots.ToList())
                root.ActiveSelf = active;
    }

    public static bool HasReadTheStory() =>
        LocalUser.Instance.GetTUserTitleInventoryAll().Any(static title => title.TitleId == ID_TITLE_STORY_END);

    static eTimezoneTypes ZoneAt(int hour) => hour switch
    {
        < 5 or > 20 => eTimezoneTypes.NIGHT,
        < 10 => eTimezoneTypes.MORNING,
        < 17 => eTimezoneTypes.NOON_Summer,
        _ => eTimezoneTypes.EVENING,
    };

    T? Find<T>() where T : Component => stageScene!.Roots.Select(static root => root.Below<T>(inactive: true))
        .OfType<T>().FirstOrDefault();

    void Back()
    {
        if (!MainCanvas.Instance.IsTopView<HomeTopView>())
            BackButtonManager.Instance.ClickBase();
        else
            Dialog.Instance.AddYesNoDialog(
                    Word.RETURN_TITLE_DIALOG_TITLE, Word.RETURN_TITLE_DIALOG, costs: true)
                .Where(static isYes => isYes)
                .Subscribe(static _ => LevelManager.Instance.ResetToFirstScene()).AddTo(this);
    }
}

/// <summary>A character, and the name of her place.</summary>
public readonly record struct charaData(int charaId, string positionName);
