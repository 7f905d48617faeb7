namespace Nerith.Battle;

/// <summary>Lists the parts of a stage that are hidden while a heroine's skill plays, because they would be in its way.</summary>
public sealed class SkillDisableObject : Component
{
    [Authored] readonly List<Scenode> object_list = [];

    public void SetActive(bool isActive)
    {
        foreach (var node in object_list)
            node.Alive()?.ActiveSelf = isActive;
    }
}
