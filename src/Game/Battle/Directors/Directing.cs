namespace Nerith.Battle;

/// <summary>What the battle's directors have in common.</summary>
static class Directing
{
    public static bool IsTapped => Input.Primary.WentUp;

    /// <summary>Shots of the node "Field" stand further back from enemies that are many, or much larger than a heroine.</summary>
    public static void FitField(this Director director, BattleContext context) =>
        director.Node.Find("Field")?.Transform.LocalScale = new(context.Enemies
            .Select(enemy => MathF.Max(0.72f + 0.2f * enemy.Size, 0.76f + 0.08f * context.Enemies.Count)).Append(1).Max());

    /// <summary>Shows the first moment without playing.</summary>
    public static void Rewind(this Director director)
    {
        director.InitialTime = 0;
        director.Stop();
        director.Evaluate();
    }
}
