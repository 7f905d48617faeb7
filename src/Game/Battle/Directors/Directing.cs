namespace Nerith.Battle;

/// <summary>Helpers that several of the battle's directors use.</summary>
static class Directing
{
    public static bool IsTapped => Input.Primary.WentUp;

    /// <summary>
    /// Fits the shots below the node "Field" to this wave's enemies: many enemies move them back, and one that is much
    /// larger than a heroine also moves them up.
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

    /// <summary>Shows the timeline's first moment without playing it.</summary>
    public static void Rewind(this Director director)
    {
        director.InitialTime = 0;
        director.Stop();
        director.Evaluate();
    }
}
