using Nerith.OvraEx;

namespace Nerith.ADV;

/// <summary>Commands for particle effects. Without a name, an effect can be addressed by its own.</summary>
static class EffectCommands
{
    /// <summary>Plays an effect at a place. It replaces an effect with the same name.</summary>
    [Command("SET_EFF")]
    static void Set(ADVCmds host, ScenarioRow row) =>
        host.ActSetEffect(row.Name == "" ? row.Param(0) : row.Name, row.Param(0),
        Utility.StringToEnum(row.Layer, LayerType.EventChara), row.Param(1), row.Param(2), row.Float(3, 1));

    [Preload("SET_EFF")]
    static void NoteEffect(ADVCmds host, ScenarioRow row) => host.ActPreloadEffectTarget(row.Param(0));

    /// <summary>Attaches an effect to a part of a target.</summary>
    [Command("ATTACH_EFF")]
    static void Attach(ADVCmds host, ScenarioRow row) =>
        ThingCommands.Attach(host, row, host.EffectManager.GetScenode(row.Name));

    /// <summary>Stops an effect.</summary>
    [Command("DEL_EFF")]
    static void Delete(ADVCmds host, ScenarioRow row) => host.EffectManager.StopEvent(row.Param(0));
}
