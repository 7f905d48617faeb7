namespace Nerith.Battle;

/// <summary>What the battle's directors have in common.</summary>
static class Directing
{
    public static bool IsTapped => Input.Primary.WentUp;

    /// <summary>
    /// Shots of the node "Field" stand further back from enemies that are many, and lean up and over to one that is much
    /// larger than a heroine.
    /// </summary>
    public static void FitField(this Director director, BattleContext context)
    {
        const float usualSize = 1.4f;
        const int usualCount = 3;
        if (director.Node.Find("Field")?.Transform is not { } field)
            return;
        var larger = context.Enemies.Select(static enemy => enemy.Size - usualSize).Append(0).Max();
        var more = Math.Max(context.Enemies.Count - usualCount, 0);
        field.LocalScale = new(1 + MathF.Max(0.42f * larger, 0.08f * more));
        field.LocalPosition = new Vector3(0.8f, 0.6f, 0) * larger;
    }

    /// <summary>Shows the first moment without playing.</summary>
    public static void Rewind(this Director director)
    {
        director.InitialTime = 0;
        director.Stop();
        director.Evaluate();
    }
}
