using System.Globalization;

namespace Nerith.Makers.MasterData.Text;

/// <summary>Conversions between the values of formulas, which are numbers, texts or rows.</summary>
static class Values
{
    /// <summary>A value as text: numbers are rounded, rows become their ids.</summary>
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

    public static Row[] Rows(object value) =>
        value as Row[] ?? throw new FormatException($"\"{Text(value)}\" is not a row of a table");
}
