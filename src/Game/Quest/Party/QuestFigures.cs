namespace Nerith.UI;

/// <summary>The numbers by which a player decides whether to start, coloured where they fall short.</summary>
static class QuestFigures
{
    public static void ShowPower(this Text text, int power, int recommended) => text.Show(power, isShort: power < recommended);

    /// <summary>What is left after a start; it may be less than nothing.</summary>
    public static void ShowRest(this Text text, int rest) => text.Show(rest, isShort: rest < 0);

    static void Show(this Text text, int number, bool isShort)
    {
        text.Value = $"{number}";
        text.Color = isShort ? GameDefine.DOWN_COLOR : GameDefine.DEFAULT_COLOR;
    }
}
