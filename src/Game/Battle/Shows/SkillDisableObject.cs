namespace Nerith.Battle;

/// <summary>Parts of a stage that would stand in the way of the heroines' skills, and are taken out while one plays.</summary>
public sealed class SkillDisableObject : Component
{
    [Authored] readonly List<Scenode> object_list = [];

    public void SetActive(bool isActive)
    {
        foreach (var node in object_list)
            node.Alive()?.ActiveSelf = isActive;
    }
}
