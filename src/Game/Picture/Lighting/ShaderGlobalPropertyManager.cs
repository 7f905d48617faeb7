/*
 * Holds a stage's eleven fog and cloud shadow values and sends the changed ones to the shader
 * globals while its scene is active. OnStart picks the fog for the time of day, then fills the
 * array that Update walks and starts listening for scene changes. UpdateTimeZone and ForceUpdate
 * only store values or mark them; the next active Update does the sending.
 */
using static Nerith.General.GameDefine;

namespace Nerith.General;

/// <summary>
/// The fog and the cloud shadows of a stage. While its scene is the active one, changes are passed to all shaders. A
/// stage with moods has the fog of the present mood.
/// </summary>
public sealed class ShaderGlobalPropertyManager : Component, IUpdate
{
    [Authored] readonly Atmosphere? atmosphere = null;
    /// <summary>
    /// Empty until OnStart, so Update and ForceUpdate do nothing before it. Properties begin dirty,
    /// so the first active Update afterwards sends them all.
    /// </summary>
    PropertyData[] properties = [];
    /// <summary>
    /// Changes only through the scene event, so a stage counts as active until the first switch
    /// after its OnStart.
    /// </summary>
    bool isActive = true;

    /// <summary>
    /// These eight colours are used only when no atmosphere is set; otherwise the mood supplies
    /// both fog colours.
    /// </summary>
    [Authored] public Color ColorDirect_Morning { get; set; } = new(1, 0.9951815f, 0.9481132f, 0.7803922f);
    [Authored] public Color ColorScattered_Morning { get; set; } = new(0.8773585f, 0.6393234f, 0.1531239f, 0.8078431f);
    [Authored] public Color ColorDirect_Noon { get; set; } = new(0.2216981f, 0.4445061f, 1, 0.7803922f);
    [Authored] public Color ColorScattered_Noon { get; set; } = new(0, 0.3377265f, 0.6320754f, 0.8078431f);
    [Authored] public Color ColorDirect_Evening { get; set; } = new(0.4811321f, 0.3321467f, 0.1747508f, 0.7803922f);
    [Authored] public Color ColorScattered_Evening { get; set; } = new(1, 0.2954545f, 0, 0.8078431f);
    [Authored] public Color ColorDirect_Night { get; set; } = new(0.0214044f, 0.0351204f, 0.1226415f, 0.7803922f);
    [Authored] public Color ColorScattered_Night { get; set; } = new(0.1217515f, 0.1728939f, 0.4528302f, 0.8078431f);

    [Authored] public RangePropertyData FogRate { get; } = new() { ReferenceName = FogNames.FogRate, Max = 1 };
    [Authored] public ColorPropertyData ColorDirect { get; } =
        new() { ReferenceName = FogNames.ColorDirect, Value = FogNames.Direct };
    [Authored] public ColorPropertyData ColorScattered { get; } =
        new() { ReferenceName = FogNames.ColorScattered, Value = FogNames.Scattered };
    [Authored] public FloatPropertyData StartDepth { get; } = new() { ReferenceName = FogNames.StartDepth, Value = 1 };
    [Authored] public FloatPropertyData EndDepth { get; } = new() { ReferenceName = FogNames.EndDepth, Value = 20 };
    [Authored] public FloatPropertyData BorderOffset { get; } =
        new() { ReferenceName = FogNames.BorderOffset, Value = 1 };
    [Authored] public FloatPropertyData BorderWidth { get; } = new() { ReferenceName = FogNames.BorderWidth, Value = 1 };
    [Authored] public TexturePropertyData CloudMap { get; } = new() { ReferenceName = FogNames.CloudMap };
    [Authored] public FloatPropertyData ScrollSpeedX { get; } =
        new() { ReferenceName = FogNames.CloudMapScrollSpeedX, Value = 0.04f };
    [Authored] public FloatPropertyData ScrollSpeedZ { get; } =
        new() { ReferenceName = FogNames.CloudMapScrollSpeedZ, Value = 0.025f };
    [Authored] public FloatPropertyData CloudMapScale { get; } =
        new() { ReferenceName = FogNames.CloudMapScale, Value = 1 };

    /// <summary>Lets fog cover everything that is shown now, or nothing.</summary>
    public static void Fog(bool on)
    {
        // The keyword is set on each renderer's own materials, not globally, so a renderer that is
        // loaded after the call is not reached by it.
        foreach (var material in Scenes.FindAll<MeshRenderer>().SelectMany(renderer => renderer.OwnMaterials()))
            material.SetKeyword("_SKELLAN_FOG", on);
    }

    /// <summary>Applies the fog of the player's time of day.</summary>
    public void UpdateTimeZone()
    {
        var zone = LocalUser.Instance.Timezone.CurrentValue;
        if (atmosphere is not null)
        {
            // Show must run before Now is read, so that the mood taken is the one after the
            // switch. This path runs for NONE too.
            atmosphere.Show(zone);
            Take(atmosphere.Now);
        }
        else if (zone != eTimezoneTypes.NONE)
        {
            // NONE never gets here, so it leaves the present colours alone. Noon doubles as the
            // default for a zone that has no case of its own.
            var (direct, scattered) = zone switch
            {
                eTimezoneTypes.MORNING => (ColorDirect_Morning, ColorScattered_Morning),
                eTimezoneTypes.EVENING => (ColorDirect_Evening, ColorScattered_Evening),
                eTimezoneTypes.NIGHT => (ColorDirect_Night, ColorScattered_Night),
                _ => (ColorDirect_Noon, ColorScattered_Noon)
            };
            ColorDirect.Value = direct;
            ColorScattered.Value = scattered;
        }
    }

    public void SetTimeZone() => UpdateTimeZone();

    /// <summary>Passes all values to the shaders again.</summary>
    public void ForceUpdate()
    {
        // Unchanged values would otherwise not be sent again. While another scene is active the
        // marks stay, and the sending waits for this one's return.
        foreach (var property in properties)
            property.IsDirty = true;
    }

    public void OnSceneChange(Scene from, Scene to) => isActive = to == Node.Scene;

    public void Update()
    {
        // The active state is part of the loop condition: an inactive stage sends nothing, and
        // what changed in the meantime stays dirty.
        for (var i = 0; isActive && i < properties.Length; i++)
            properties[i].Update();
    }

    protected override void OnStart()
    {
        ShaderGlobalPropertyDevopt.AddOption(this);
        UpdateTimeZone();
        // A property missing from this list would accept values but never send them.
        properties =
        [
            FogRate, ColorDirect, ColorScattered, StartDepth, EndDepth, BorderOffset, BorderWidth,
            CloudMap, ScrollSpeedX, ScrollSpeedZ, CloudMapScale
        ];
        Scenes.ActiveChanged += OnSceneChange;
    }

    protected override void OnDestroy()
    {
        // The event is static and outlives this component; without this it would keep the
        // destroyed stage referenced and go on calling it.
        Scenes.ActiveChanged -= OnSceneChange;
        ShaderGlobalPropertyDevopt.RemoveOption(this);
    }

    /// <summary>
    /// Copies a mood into the seven fog properties and leaves the four of the cloud map as they
    /// are. The setters compare, so parts that two moods share are not sent again.
    /// </summary>
    void Take(Mood mood)
    {
        FogRate.Value = mood.Fog;
        ColorDirect.Value = mood.FogHigh;
        ColorScattered.Value = mood.FogLow;
        StartDepth.Value = mood.FogReach.X;
        EndDepth.Value = mood.FogReach.Y;
        BorderOffset.Value = mood.FogHeight.X;
        BorderWidth.Value = mood.FogHeight.Y;
    }
}
