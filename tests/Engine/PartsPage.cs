using System.Numerics;

namespace Nerith.Engine.Tests;

/// <summary>All parts of the theme on one page, in every state, for people to look at.</summary>
[Collection("World")]
public sealed class PartsPage
{
    static readonly ShapeState[] states = Enum.GetValues<ShapeState>();
    Scenode root = null!;

    [Fact]
    public Task Every_part_in_every_state() => Sheet.Draw(1334, 1920, page =>
    {
        root = page;
        Shape("backdrop", 0, 0, 1334, 2209);
        Label("Miravale", 32, 42, "display", 36);
        Label("interface parts", 204, 49, "heading", 17, "sub", tracking: true);
        Colors();
        Buttons();
        Panels();
        Sheet.Save(Sheet.Show(), "parts");
    });

    void Colors()
    {
        string[] names = ["ink", "text", "sub", "pale", "line", "mist", "vale", "valeDeep", "valeLight", "valeTint", "gold", "goldLight", "up", "down", "warn"];
        for (var i = 0; i < names.Length; i++)
        {
            var x = 32 + i * 85;
            Label(names[i], x + 39, 147, "note", at: Alignment.MiddleCenter);
        }
    }

    void Buttons()
    {
        Heading("Buttons", 32, 204);
        string[] kinds = ["primary", "secondary", "danger"], texts = ["決定", "キャンセル", "削除"];
        for (var row = 0; row < 3; row++)
        {
            Label(kinds[row], 32, 256 + row * 68, "name", 15);
            for (var state = 0; state < 4; state++)
            {
                var button = Shape(kinds[row], 132 + state * 176, 228 + row * 68, 160, 56, states[state]);
                Label(texts[row], 80, 28, "button", at: Alignment.MiddleCenter, parent: button);
            }
        }
    }

    void Panels()
    {
        Heading("Panels", 32, 706);
    }

    void Heading(string text, float x, float y)
    {
        Shape("gem", x, y - 8, 16, 16);
        Label(text, x + 24, y, "heading", 19);
    }

    Scenode Shape(string style, float x, float y, float width, float height, ShapeState state = default, Scenode? parent = null)
    {
        var shape = Sheet.Add<Shape>(parent ?? root, x, y, width, height);
        (shape.Style, shape.State) = (style, state);
        return shape.Node;
    }

    Text Label(string value, float x, float y, string style, float size = 0, string? color = null, Alignment at = Alignment.MiddleLeft, Scenode? parent = null, bool tracking = false)
    {
        var text = Sheet.Add<Text>(parent ?? root, x - 400 * at.Share().X, y - 30, 400, 60);
        (text.Value, text.Style, text.Size, text.Alignment) = (value, style, size, at);
        if (color is not null)
            text.Color = Color.Parse(color);
        return text;
    }
}
