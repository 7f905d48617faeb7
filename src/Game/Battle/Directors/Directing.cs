namespace Nerith.Battle;

/// <summary>What the battle's directors have in common.</summary>
static class Directing
{
    public static bool IsTapped => Input.Primary.WentUp;

    /// <summary>Shows the first moment without playing.</summary>
    public static void Rewind(this Director director)
    {
        director.InitialTime = 0;
        director.Stop();
        director.Evaluate();
    }
}
