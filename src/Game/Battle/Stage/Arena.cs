using static Nerith.General.GameDefine;

namespace Nerith.Battle;

/// <summary>
/// Loads the scene of the place in which a wave is fought, beside the battle's own scene, and lights it for its time of day.
/// </summary>
sealed class Arena(BattleContext context) : IDisposable
{
    IScene? background;

    /// <summary>The hundreds digit of a background's id tells the time of day.</summary>
    static eTimezoneTypes ZoneOf(int backgroundId) => (backgroundId / TIMEZONE_ID_MORNING * TIMEZONE_ID_MORNING) switch
    {
        TIMEZONE_ID_MORNING => eTimezoneTypes.MORNING,
        TIMEZONE_ID_NOON => eTimezoneTypes.NOON,
        TIMEZONE_ID_EVENING => eTimezoneTypes.EVENING,
        TIMEZONE_ID_NIGHT => eTimezoneTypes.NIGHT,
        _ => eTimezoneTypes.NOON_Summer
    };

    /// <summary>Loads a wave's place. The scene stays if the last wave was fought there too.</summary>
    public IEnumerator<Wait> Show(WaveData wave)
    {
        var scene = context.Assets.FindScene(context.Path.ToBackgroundScene(wave.backgroundName ?? ""));
        if (scene == background)
            yield break;
        background?.Unload(force: true);
        background = scene;
        yield return Wait.For(scene.LoadAsyncAdditive());
        var stage = scene.Instance?.Roots.Select(static root => root.Get<BlackOuter>()).OfType<BlackOuter>().FirstOrDefault();
        if (stage is null)
            yield break;

        var view = MasterData.GetMBattleBackgroundViewAll().LastOrDefault(row => row.Name == wave.backgroundName);
        var zone = ZoneOf(view?.Id ?? 0);
        LocalUser.Instance.UpdateTimezone(zone);
        Light(stage, zone);
        var sky = new AssetPath(AssetStorageID.AssetBundles, ADV.AssetPath.ToSkyPath($"{zone}"));
        yield return context.Load<Scenode>(sky, template => template.Instantiate(stage.Node));
    }

    public void Dispose() => background?.Unload(force: true);

    void Light(BlackOuter stage, eTimezoneTypes zone)
    {
        var camera = context.BattleCamera.CameraSR;
        camera.Volume_stage = camera.Volume_stage_stored = stage.Node.FindBelow("stageVolume")?.Get<Volume>();
        camera.Volume_chara = camera.Volume_chara_stored = stage.Node.FindBelow("charaVolume")?.Get<Volume>();
        camera.ChangeQuality();
        context.BattleCamera.InitSR();
        stage.Node.Below<PostProcessTimezone>()?.Set(zone, camera);
        stage.SetCurrentColors();
        context.BlackOuter = stage;
    }
}
