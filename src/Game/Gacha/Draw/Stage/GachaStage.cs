using Nerith.Battle;

namespace Nerith.Gacha;

/// <summary>The scene with the three places of a draw, of which at most one is shown.</summary>
public sealed class GachaStage
{
    public const string Home = "home", Center = "common_center", Garden = "flower_garden";

    const string Sky = "Gmap_01_flower_garden/Scenode/map_00_skydome_";

    readonly Scene scene, before = Scenes.Active;
    readonly Scenode[] places;

    GachaStage(Scene loaded)
    {
        scene = loaded;
        places = [.. scene.Roots];
        Show(null);
        Scenes.Active = scene;
    }

    /// <summary>
    /// Loads the stage in addition to the present scene. If the catalog lacks it, the callback does not run.
    /// </summary>
    public static Observable<Scene> Load(string path, Action<GachaStage> loaded) => GachaProduction.Exists(path)
        ? ResourceLoader.AssetBundleSceneLoadAsync(path, SceneMode.Additive).WhereNotNull()
            .Do(scene => loaded(new GachaStage(scene)))
        : Observable.Empty<Scene>();

    public void Show(string? place)
    {
        foreach (var root in places)
            root.ActiveSelf = root.Name == place;
    }

    public void ShowSky(bool isNight)
    {
        var garden = Array.Find(places, static root => root.Name == Garden);
        garden?.Find(Sky + "NIGHT")?.ActiveSelf = isNight;
        garden?.Find(Sky + "NOON_Summer")?.ActiveSelf = !isNight;
    }

    public Pending Unload()
    {
        Scenes.Active = before;
        return Scenes.Unload(scene);
    }
}

/// <summary>Sets the mood of its stage's atmosphere when it is switched on.</summary>
public sealed class SkyDome : Component
{
    [Authored] readonly string mood = "";

    protected override void OnEnable()
    {
        Node.Above<Atmosphere>()!.Mood = mood;
        Node.Above<BlackOuter>()?.SetCurrentColors();
    }
}
