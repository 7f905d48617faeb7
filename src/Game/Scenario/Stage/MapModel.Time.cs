using static Nerith.General.GameDefine;

namespace Nerith.ADV;

// Times of day. The stage itself draws the sky; the skydome only adds what floats in front of it, such as particles.
public sealed partial class MapModel
{
    /// <summary>
    /// Degrees from the cast's front, and up or down, up to which a camera leaves the key light there: a face is still lit, and a thing
    /// seen from above has no front.
    /// </summary>
    const float MostRound = 70, MostSteep = 50;

    IDisposable? skydomeDisposable;
    Atmosphere? lastSeen;

    /// <summary>Degrees from the cast's front to where the key light comes from.</summary>
    float lightSide;

    public enum StageTime { None, Evening, Morning, Night, Noon, NoonSummer }

    public static string SkydomeName(StageTime time)
    {
        var zone = ZoneOf(time);
        return zone == eTimezoneTypes.NONE ? "map_00_skydome" : $"map_00_skydome_{zone}";
    }

    /// <summary>Parent node for a stage's skydome: that of the current one, or else the node of the scenery.</summary>
    public Scenode? SkydomeParent(string cid) =>
        Find(cid) is { } info ? info.Skydome?.Parent ?? info.Model.FindBelow("Scenode") : null;

    /// <summary>
    /// Changes a stage's time of day: light and air at once, the skydome when it is loaded. <see cref="StageTime.None"/>
    /// returns to the stage's own time.
    /// </summary>
    public IEnumerator<Wait> SetTimeSkydome(string cid, StageTime time, Action? onFinish = null)
    {
        if (Find(cid) is { } info)
        {
            info.Model.Below<PostProcessTimezone>(inactive: true)?.Set(time == StageTime.None ? info.OwnTimezone : ZoneOf(time));
            Update();
            yield return Wait.For(time == StageTime.None ? RestoreSkydome(info) : ReplaceSkydome(info, time));
        }
        onFinish?.Invoke();
    }

    /// <summary>
    /// Brings the key light behind a viewer who sees the cast from its other side. Called for cuts only: a camera that moves must not
    /// take the shadows along.
    /// </summary>
    public void LightFor(Quaternion camera)
    {
        var angles = Angles.From(camera);
        var round = MathF.IEEERemainder(angles.Y - 180, 360);
        var isSteep = MathF.Abs(MathF.IEEERemainder(angles.X, 360)) > MostSteep;
        lightSide = isSteep || MathF.Abs(round) <= MostRound ? 0 : round;
        Update();
    }

    /// <summary>
    /// Updates the light of the visible stage. It is applied anew after a change of stages, because each stage sets its
    /// own fog.
    /// </summary>
    public void Update()
    {
        foreach (var info in ModelInfo.Values)
            if (info.Atmosphere is { Sun: { } sun } air && air == Atmosphere.Current)
            {
                if (air != lastSeen)
                    air.Mood = air.Mood;
                sun.TurnToFaces(air.Now.SunPlace, lightSide - Angles.From(info.Turn * info.StageRotation).Y);
            }
        lastSeen = Atmosphere.Current;
    }

    public override void Clear()
    {
        base.Clear();
        skydomeDisposable?.Dispose();
        skydomeDisposable = null;
    }

    static eTimezoneTypes ZoneOf(StageTime time) => time switch
    {
        StageTime.Evening => eTimezoneTypes.EVENING,
        StageTime.Morning => eTimezoneTypes.MORNING,
        StageTime.Night => eTimezoneTypes.NIGHT,
        StageTime.Noon => eTimezoneTypes.NOON,
        StageTime.NoonSummer => eTimezoneTypes.NOON_Summer,
        _ => eTimezoneTypes.NONE
    };

    IEnumerator<Wait> RestoreSkydome(MapModelInfo info)
    {
        if (info.Skydome != info.DefaultSkydome)
            info.Skydome?.DestroyNow();
        info.Skydome = info.DefaultSkydome;
        if (info.DefaultSkydome is { } own)
        {
            own.ActiveSelf = true;
            yield break;
        }
        var time = info.OwnTimezone == eTimezoneTypes.NIGHT ? StageTime.Night : StageTime.NoonSummer;
        yield return Wait.For(LoadSkydome(time));
        if (info.Model.IsAlive)
            {
                info.DefaultSkydome = SkydomeOf(time)?.Instantiate(SkydomeParent(info.Name) ?? info.Model);
                info.Skydome = info.DefaultSkydome;
            }
    }

    IEnumerator<Wait> ReplaceSkydome(MapModelInfo info, StageTime time)
    {
        yield return Wait.For(LoadSkydome(time));
        if (SkydomeParent(info.Name) is not { } parent || SkydomeOf(time) is not { } template)
            yield break;
        if (info.Skydome == info.DefaultSkydome)
            info.Skydome?.ActiveSelf = false;
        else
            info.Skydome?.DestroyNow();
        info.Skydome = template.Instantiate(parent);
    }

    Scenode? SkydomeOf(StageTime time) => ModelRes.GetObject(time.ToString()) as Scenode;

    IEnumerator<Wait> LoadSkydome(StageTime time)
    {
        if (SkydomeOf(time) is not null)
            yield break;
        var isOver = false;
        skydomeDisposable = ResourceLoader.AssetBundleLoadAsync<Scenode>(AssetPath.ToSkydomePath(SkydomeName(time)))
            .WhereNotNull().Do(onDispose: () => isOver = true).Subscribe(dome => ModelRes.Addtion(time.ToString(), dome));
        yield return Wait.Until(() => isOver);
    }
}
