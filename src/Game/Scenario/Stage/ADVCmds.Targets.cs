using Nerith.OvraEx;

namespace Nerith.ADV;

// Finding targets by the kind and the name in a row.
public sealed partial class ADVCmds
{
    public enum TargetTransformType { CHARA, STAGE, PREFAB, CAMERA, POS, FIND, ALL, SKELETAL_CHARA, SKELETAL_BG }

    /// <summary>Finds a target; null if it does not exist, and for the kind ALL.</summary>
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

    /// <summary>Finds a target or a part of it. Without a target, the part is searched for in the whole scene.</summary>
    public Transform? FindTargetTransform(TargetTransformType type, string name, string part)
    {
        var target = TargetTransform(type, name);
        if (part == "")
            return target;
        return target is null ? Expand.Find(part)?.Transform : target.FindInChildren(part);
    }

    /// <summary>An empty node at a place. It is created on first use.</summary>
    Transform Mark(string mark)
    {
        var name = $"Position_{mark}";
        var marker = (StageRoot.Find(name) ?? new Scenode(name, StageRoot)).Transform;
        (marker.LocalPosition, marker.LocalRotation) = Locator.GetPositionAndRotate(mark);
        return marker;
    }
}
