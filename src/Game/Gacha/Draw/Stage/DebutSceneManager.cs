using Nerith.Scenario;

namespace Nerith.Gacha;

/// <summary>Stops a figure's head from following the camera, so that the clips of her debut can move it.</summary>
public sealed class DebutSceneManager : Component
{
    [Authored] readonly Scenode? charaModel = null;

    internal static void StopAiming(Scenode? model)
    {
        if (model?.Get<ScenarioPcProperties>() is { } points)
            points.SK_Neck.Enabled = points.SK_Head.Enabled = false;
    }

    protected override void OnStart() => StopAiming(charaModel);
}
