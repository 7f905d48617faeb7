namespace Nerith.UI;

/// <summary>Shows numbers that matter for a start, and colours those that are too low.</summary>
static class QuestFigures
{
    public static void ShowPower(this Text text, int power, int recommended) => text.Show(power, isShort: power < recommended);

    /// <summary>Shows what is left after a start; below 0 if it is not enough.</summary>
    public static void ShowRest(this Text text, int rest) => text.Show(rest, isShort: rest < 0);

    public static void ShowNone(this Text text) => text.Show(0, isShort: true);

    static void Show(this Text text, int number, bool isShort)
    {
        text.Value = $"{number}";
        text.Color = isShort ? GameDefine.DOWN_COLOR : GameDefine.DEFAULT_COLOR;
    }
}
