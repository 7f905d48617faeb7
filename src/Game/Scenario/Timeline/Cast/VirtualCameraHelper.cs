namespace Nerith.Scenario;

/// <summary>Keeps a virtual camera on a character when her model is replaced by another one.</summary>
public sealed class VirtualCameraHelper : Component
{
    [Authored] public string FollowObjName { get; set; } = "";

    /// <summary>Beginning of the names of the followed character's models, such as "PC_01".</summary>
    [Authored] public string FollowObjPrefix { get; set; } = "";

    [Authored] public string LookAtObjName { get; set; } = "";
    [Authored] public string LookAtObjPrefix { get; set; } = "";

    public void Retarget(Scenode old, Scenode model)
    {
        if (Node.Get<VirtualCamera>() is not { } camera)
            return;
        camera.Follow = Counterpart(camera.Follow, FollowObjPrefix);
        camera.LookAt = Counterpart(camera.LookAt, LookAtObjPrefix);

        Transform? Counterpart(Transform? target, string prefix)
        {
            if (target?.Node is not { } part || part != old && !part.IsBelow(old))
                return target;
            var found = part == old || Begins(part) ? model
                : model.FindBelow(part.Name) ?? model.Tree().Skip(1).FirstOrDefault(Begins);
            if (found is null)
                Log.Warn($"{part.Name}が見つかりません");
            return found?.Transform;

            bool Begins(Scenode node) => prefix != "" && node.Name.StartsWith(prefix, StringComparison.Ordinal);
        }
    }
}
