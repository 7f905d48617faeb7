namespace Nerith.Battle;

/// <summary>A command that a unit carries out in its turn.</summary>
public interface IInput
{
    /// <summary>The speed of the unit.</summary>
    int SPD { get; }

    /// <summary>Changes the units at once, and returns the commands that show it.</summary>
    /// <param name="useTurn">False for an assist, which leaves the actor's own action.</param>
    IViewCommand Execute(IBattleContext context, out bool useTurn);
}
