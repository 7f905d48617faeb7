namespace Nerith.Motion;

/// <summary>Sets a counter of the animator to a random time when its state begins.</summary>
public class HomeRandomWait : StateBehaviour
{
    [Authored] public string Parameter { get; set; } = "";
    [Authored] public int SecondsMin { get; set; }
    [Authored] public int SecondsMax { get; set; }

    /// <summary>How far the counter goes in a second.</summary>
    [Authored] public int Product { get; set; }

    protected override void OnEnter(Animator animator, StateInfo state, int layer) =>
        animator.SetInt(Parameter, Chance.Game.Range(Product * SecondsMin, Product * SecondsMax));
}

/// <summary>Sets a counter of the animator to a fixed time when its state begins.</summary>
public sealed class HomeIdleWait : HomeRandomWait
{
    [Authored] public int SecondsInteract { get; set; }

    protected override void OnEnter(Animator animator, StateInfo state, int layer) =>
        animator.SetInt(Parameter, Product * SecondsInteract);
}
