using Nerith.Effect;
using static Nerith.General.GameDefine;

namespace Nerith.Home;

/// <summary>Loads the home's stage beside its scene, in the light of the hour.</summary>
public sealed class HomeStageManager : Component
{
    const string Address = "Assets/AssetBundle/Graphics/Scenes/Map_00_home.ovra";
    const string Motes = "EV_0004_Ambient", Fireflies = "EV_0007_Fireflies";
    const float MoteScale = 0.6f;

    Scene? stageScene;

    public MapLocator? GetMapLocator { get; private set; }

    public static eTimezoneTypes ZoneAt(int hour) => hour switch
    {
        < 5 or > 20 => eTimezoneTypes.NIGHT,
        < 10 => eTimezoneTypes.MORNING,
        < 17 => eTimezoneTypes.NOON_Summer,
        _ => eTimezoneTypes.EVENING,
    };

    public IEnumerator<Wait> LoadStageAsync()
    {
        if (stageScene is { IsLoaded: true })
            yield break;
        var zone = ZoneAt(Time.Clock.GetLocalNow().Hour);
        LocalUser.Instance.UpdateTimezone(zone);
        yield return Wait.For(ResourceLoader.AssetBundleSceneLoadAsync(Address, SceneMode.Additive).Do(scene => stageScene = scene));
        if (stageScene is null)
            yield break;
        GetMapLocator = Find<MapLocator>();
        Find<PostProcessTimezone>().Set(zone, GetMapLocator.Camera.Node.Get<StageResolutionCamera>());
        EffectManager.CreateInstance(stageScene, GetMapLocator.Camera).Play(
            zone == eTimezoneTypes.NIGHT ? Fireflies : Motes, Vector3.Zero, Quaternion.Identity, new(MoteScale), GetMapLocator.Transform);
    }

    public void SetActiveStage(bool active)
    {
        if (stageScene is { IsLoaded: true })
            foreach (var root in stageScene.Roots.ToList())
                root.ActiveSelf = active;
    }

    T Find<T>() where T : Component => stageScene!.Roots.Select(root => root.Get<T>()).OfType<T>().First();
}
