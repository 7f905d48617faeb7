/*
 * Shows, while a clip runs, either the weapon of the bound ScenarioPcProperties or a copy of a
 * prop, which Place makes from a template of the ScenarioObjects above her. The clip keeps that
 * copy in itemObject for its later frames, and Exit hides the weapon or destroys the copy.
 */
namespace Nerith.Scenario.Timeline;

/// <summary>Shows a heroine's weapon or a prop in her hand during its clips.</summary>
public sealed class WeaponTrack : Track<WeaponClip, ScenarioPcProperties>;

public sealed class WeaponClip : TrackClip
{
    public enum Handle { None = -1, Right, Left }

    Scenode? itemObject;

    /// <summary>Name of the scene's prop; empty for her own weapon.</summary>
    [Authored] public string WeaponName { get; set; } = "";

    [Authored] public Handle Hand { get; set; } = Handle.Right;
    [Authored] public Vector3 LocalPosition { get; set; }
    [Authored] public Vector3 LocalRotation { get; set; }

    protected override void Process(TrackFrame frame)
    {
        if (frame.IsEvaluation || Target<ScenarioPcProperties>() is not { } points)
            return;
        if (WeaponName == "")
            points.ShowWeapon(true);
        else
        {
            // Place runs again if the copy has been destroyed in the meantime, or if no template
            // was found in an earlier frame.
            itemObject = itemObject.Alive() ?? Place(points);
            itemObject?.ActiveSelf = true;
        }
    }

    protected override void Exit()
    {
        if (WeaponName == "")
            Target<ScenarioPcProperties>()?.ShowWeapon(false);
        itemObject.Alive()?.Destroy();
        itemObject = null;
    }

    Scenode? Place(ScenarioPcProperties points)
    {
        var objects = points.Node.Above<ScenarioObjects>();
        if (objects?.GetItem(WeaponName) is not { } template)
            return null;
        // The parent decides what LocalPosition and LocalRotation refer to: a hand, or with None
        // the ScenarioObjects node, where the prop does not follow her hands.
        var item = template.Instantiate(Hand switch
        {
            Handle.Right => points.RightHand.Node,
            Handle.Left => points.LeftHand.Node,
            _ => objects.Node
        });
        item.Transform.LocalPosition = LocalPosition;
        item.Transform.LocalAngles = LocalRotation;
        return item;
    }
}
