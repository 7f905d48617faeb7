using System.Globalization;

namespace Nerith.Makers.MasterData.Text;

/// <summary>A value of a formula is a number, a text or some rows; these turn one into the other.</summary>
static class Values
{
    /// <summary>Numbers are written whole, and rows as their ids.</summary>
    public static string Text(object value) => value switch
    {
        double number => ((long)Math.Round(number, MidpointRounding.AwayFromZero)).ToString(CultureInfo.InvariantCulture),
        Row[] rows => string.Join(' ', rows.Select(row => row["id"])),
        _ => (string)value
    };

    /// <summary>An empty cell counts as 0.</summary>
    public static double Number(object value)
    {
        if (value is double number)
            return number;
        var text = Text(value);
        if (text == "")
            return 0;
        return double.TryParse(text, CultureInfo.InvariantCulture, out number)
            ? number
            : throw new FormatException($"\"{text}\" is not a number");
    }

    public static bool IsTrue(object value) => Text(value) is not ("" or "0");

    public static Row[] Rows(object value) => value as Row[] ?? throw new FormatException($"\"{Text(value)}\" is not a row of a table");
}
