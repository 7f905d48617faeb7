namespace Nerith.Battle;

/// <summary>
/// Films the last moment of a boss from close by, whatever else films the battle. It lasts until the boss has fallen apart.
/// </summary>
public sealed class BossFall : Component
{
    [Authored] readonly Director director = null!;
    [Authored] readonly ReferenceBinder referenceBinder = null!;

    public bool IsFilming => director.State == DirectorState.Playing;

    public void Film(BattleContext context, BattleCharacter boss)
    {
        // The camera obeys the timeline that was switched on last.
        Node.ActiveSelf = false;
        Node.ActiveSelf = true;
        var container = new VirtualScenodeContainer();
        container.Set(VirtualScenode.MainCamera, context.Camera.Node);
        container.Set(VirtualScenode.MapObjectRoot, context.BackGround);
        container.Set(VirtualScenode.OpponentCharacterParent, boss.Node);
        referenceBinder.ResolveDynamicReferences(container);
        director.Play();
    }
}
