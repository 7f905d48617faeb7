using Nerith.OvraEx;

namespace Nerith.General;

/// <summary>
/// Sits on the main camera of a stage, and fits its cameras and volumes to the quality that the player has chosen.
/// </summary>
public sealed class StageResolutionCamera : Component, IUpdate
{
    const uint CharacterLayer = 1u << (int)LayerType.EventChara;

    [Authored] readonly Camera? camera_chara = null, camera_stage = null;
    QualityLevels? quality_level;
    bool isActivateVanticGlitch;

    [Authored] public Volume? Volume_chara { get; set; }
    [Authored] public Volume? Volume_stage { get; set; }
    [Authored] public Volume? Volume_effect { get; set; }

    /// <summary>Where a skill keeps a volume while it shows one of its own.</summary>
    public Volume? Volume_chara_stored { get; set; }

    public Volume? Volume_stage_stored { get; set; }

    DiffusionFilter? DiffusionFilter => field ??= Node.Below<DiffusionFilter>(inactive: true);

    public static bool AffordsDepthOfField(QualityLevels level) => level >= QualityLevels.HIGH;

    public static void SetShadowRender(Camera? camera, bool draws) => camera.Alive()?.DrawsShadows = draws;

    public void Update()
    {
        var level = GameQualitySettings.Instance.GetQualityLevel();
        if (level == quality_level)
            return;
        quality_level = level;
        ChangeQuality();
        GameQualitySettings.Instance.SetQuality(level);
    }

    /// <summary>Switches the effects that the level includes on, and the others off.</summary>
    public void ChangeQuality()
    {
        if (quality_level is not { } level)
            return;
        RenderQuality.Level = (int)level;
        if (level is < QualityLevels.LOW or > QualityLevels.ULTRA)
            return;
        Switch<Bloom>(level >= QualityLevels.MEDIUM);
        Switch<ColorAdjustments>(level >= QualityLevels.MEDIUM);
        Switch<ToneMapping>(level >= QualityLevels.MEDIUM);
        Switch<DepthOfField>(AffordsDepthOfField(level));
        Switch<ChromaticAberration>(level >= QualityLevels.ULTRA);
        DiffusionFilter?.Enabled = level >= QualityLevels.HIGH;
        SetShadowRender(camera_stage, level >= QualityLevels.MEDIUM);
        SetShadowRender(camera_chara, level >= QualityLevels.ULTRA);
    }

    /// <summary>
    /// Without a camera for characters, and at the lowest level, the stage's camera draws them and the particles too.
    /// </summary>
    public void ChangeCamera()
    {
        var isAlone = camera_chara.IsGone() || GameQualitySettings.Instance.GetQualityLevel() == QualityLevels.LOW;
        if (camera_chara.Alive() is { } chara)
        {
            chara.Node.ActiveSelf = !isAlone;
            chara.Node.Get<EffectCamera>()?.Enabled = !isAlone;
        }
        if (camera_stage.Alive() is { } stage)
        {
            stage.CullingMask = isAlone ? stage.CullingMask | CharacterLayer : stage.CullingMask & ~CharacterLayer;
            (isAlone ? stage.Node.GetOrAdd<EffectCamera>() : stage.Node.Get<EffectCamera>())?.Enabled = isAlone;
        }
    }

    /// <summary>Switches the glitches that make the picture look broken.</summary>
    public void ActivateVanticGlitch(bool on)
    {
        foreach (var profile in new[] { Volume_chara?.Profile, Volume_stage?.Profile })
            foreach (var enabled in new[] { profile?.Get<BlockGlitch>()?.Enabled, profile?.Get<LineGlitch>()?.Enabled })
                if (enabled is not null)
                {
                    enabled.IsSet = on;
                    enabled.Value = on;
                }
        isActivateVanticGlitch = on;
    }

    public bool IsActivateVanticGlitch() => isActivateVanticGlitch;

    public void PostProcessTimezone(PostProcessTimezone.StageData stage, PostProcessTimezone.CharacterData character)
    {
        if (Volume_stage?.Profile is { } ofStage)
            stage.Apply(ofStage);
        if (Volume_chara?.Profile is { } ofCharacters)
            character.Apply(ofCharacters);
    }

    void Switch<T>(bool on) where T : VolumeEffect
    {
        Volume_stage?.Profile?.Get<T>()?.IsOn = on;
        Volume_chara?.Profile?.Get<T>()?.IsOn = on;
    }
}
