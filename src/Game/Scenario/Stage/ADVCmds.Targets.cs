using Nerith.OvraEx;

namespace Nerith.ADV;

// What a row means by a kind of target and a name.
public sealed partial class ADVCmds
{
    public enum TargetTransformType { CHARA, STAGE, PREFAB, CAMERA, POS, FIND, ALL, SKELETAL_CHARA, SKELETAL_BG }

    /// <summary>None for what is not there, and for the kind ALL.</summary>
    public Transform? TargetTransform(TargetTransformType type, string name) => type switch
    {
        TargetTransformType.CHARA => CharacterModel.Find(Utility.GetCharacterCID(name))?.Model.Transform,
        TargetTransformType.STAGE => MapModel.Find(ScenarioExecutor.MapModel(Utility.Parse(name, 0)))?.Top.Transform,
        TargetTransformType.PREFAB => PrefabManager.GetTransform(name),
        TargetTransformType.CAMERA => currentCamera.Transform,
        TargetTransformType.POS => Mark(name),
        TargetTransformType.FIND => Expand.Find(name)?.Transform,
        TargetTransformType.SKELETAL_CHARA => EventSkeletalOperator?.CharacterPosition,
        TargetTransformType.SKELETAL_BG => EventSkeletalOperator?.BackgroundPosition,
        _ => null
    };

    /// <summary>A target or a part of it; without a target the part is looked for everywhere.</summary>
    public Transform? FindTargetTransform(TargetTransformType type, string name, string part)
    {
        var target = TargetTransform(type, name);
        return part == "" ? target : target is null ? Expand.Find(part)?.Transform : target.FindInChildren(part);
    }

    /// <summary>An empty node at a place. Each place has one, however often it is asked for.</summary>
    Transform Mark(string place)
    {
        var name = $"Position_{place}";
        var marker = (StageRoot.Find(name) ?? new Scenode(name, StageRoot)).Transform;
        (marker.LocalPosition, marker.LocalRotation) = Locator.GetPositionAndRotate(place);
        return marker;
    }
}
