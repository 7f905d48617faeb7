/*
 * Builds three pictures of the theme's shapes, texts and icons and saves them as parts, battle and
 * text, to be judged by eye, since no pixel is asserted. Sheet.Draw hands the test an empty node,
 * which goes into root before any helper runs, because helpers attach to root when they get no
 * parent. The section methods place their parts at fixed coordinates through Shape, Label and
 * Icon. Nothing flows, so enlarging one part means moving its neighbours by hand. Sheet.Show steps
 * one frame and copies it, so it has to follow the last part.
 */
namespace Nerith.Engine.Tests;

/// <summary>All parts of the theme on one page, in every state, for people to look at.</summary>
public sealed class PartsPage
{
    /// <summary>
    /// Enum.GetValues sorts by numeric value, so that order decides which column or row a state
    /// gets. The loops take the first four or five entries, and a state that sorts behind them is
    /// not drawn until their bounds grow.
    /// </summary>
    static readonly ShapeState[] states = Enum.GetValues<ShapeState>();
    /// <summary>
    /// Has to be set before the first helper call. xUnit makes a new instance for each test, so the
    /// pictures do not share it.
    /// </summary>
    Scenode root = null!;

    [Fact]
    public Task Picture_of_every_part_in_every_state() => Sheet.Draw(1334, 1920, page =>
    {
        root = page;
        // Comes first so that the later parts lie over it. It is 2209 high, but Sheet.Show copies
        // only the 1920 rows of the page.
        Shape("backdrop", 0, 0, 1334, 2209);
        Label("Miravale", 32, 42, "display", 36);
        Label("interface parts", 204, 49, "heading", 17, "sub");
        Colors();
        Buttons();
        Header();
        SmallButtons();
        Panels();
        Rows();
        Frames();
        Gauges();
        Controls();
        Types();
        Sheet.Save(Sheet.Show(), "parts");
    });

    [Fact]
    public Task Picture_of_the_parts_of_a_battle() => Sheet.Draw(1334, 300, page =>
    {
        root = page;
        // A plain dark ground stands in for the battle scene, as the parts here are not meant for
        // the light backdrop.
        Sheet.Add<Image>(root, 0, 0, 1334, 300).Color = Color.Parse("#5B5470");
        (string Icon, string Text, string Tint, ShapeState State)[] skills =
            [("party", "アシスト", "wind", default), ("shield", "18/40", "fire", ShapeState.Disabled), ("spark", "35/35", "fire", default),
                ("e1", "20/20", "fire", ShapeState.Selected), ("sword", "攻撃", "vale", default)];
        for (var i = 0; i < skills.Length; i++)
        {
            var skill = Shape("skill", 720 + i * 111, 190, 98, 85, skills[i].State);
            // A disabled skill gets no tint from here, so the picture shows what the style itself
            // does with that state.
            if (skills[i].State != ShapeState.Disabled)
                skill.Get<Shape>()!.Tint = Color.Parse(skills[i].Tint);
            // An x of 49 keeps this icon inside the skill: Icon takes coordinates beyond both 50
            // and 400 as places on the page.
            Icon(skills[i].Icon, 49, 32, 36, skill);
            Label(skills[i].Text, 49, 62, "count", 16, at: Alignment.MiddleCenter, parent: skill);
        }
        string[] units = ["unit", "unit", "unitLow"], turns = ["turnAlly", "turnEnemy", "turnActing"],
            targets = ["target", "targetWeak", "targetResist"];
        // One index picks the variants of a whole column: 0 is the selected unit, 2 the one with
        // unitLow, gemEmpty and debuff. The three arrays therefore need the same length as this
        // loop.
        for (var i = 0; i < 3; i++)
        {
            var unit = Shape(units[i], 40 + i * 165, 180, 150, 98, i == 0 ? ShapeState.Selected : default);
            Label("8420", 140, 24, "heading", at: Alignment.MiddleRight, parent: unit);
            // Track, fill and light are stacked in this order at the same place. The fill is 110
            // of 134 wide, about 82 percent.
            Shape("gauge", 8, 80, 134, 12, parent: unit);
            Shape("gaugeHp", 8, 80, 110, 12, parent: unit);
            Shape("gaugeLight", 8, 80, 134, 12, parent: unit);
            Shape(i == 2 ? "gemEmpty" : "star", 90, 54, 14, 12, parent: unit);
            // The negative y lifts the mark 14 units above the unit's upper edge.
            Shape(i == 2 ? "debuff" : "buff", 10 + i * 28, -14, 22, 22, parent: unit);

            var portrait = Shape("hexagon", 40 + i * 90, 30, 72, 62);
            // The header is a child of the masked hexagon, while the turn mark goes on the page at
            // the same place, so the mask has no hold on it.
            portrait.Add<ShapeMask>();
            Shape("header", 0, 0, 72, 62, parent: portrait);
            Shape(turns[i], 40 + i * 90, 30, 72, 62);
            Shape(targets[i], 400 + i * 130, 20, 100, 87);
            Shape("pageDot", 820 + i * 22, 40, 14, 12, i == 0 ? ShapeState.Selected : default);
        }
        Shape("banner", 960, 20, 296, 96);
        Sheet.Save(Sheet.Show(), "battle");
    });

    [Fact]
    public Task Picture_of_everything_that_text_can_do() => Sheet.Draw(1334, 750, page =>
    {
        root = page;
        Shape("dialogTitle", 0, 0, 1334, 310);
        Wide("Miravale", 60, 30, 700, 170, "logo");
        Wide("<size=16>Lv.</size>80", 800, 60, 200, 40, "count");
        Wide("リーゼ", 800, 110, 200, 40, "overArt");
        var story = Wide("<ruby=ぎょうこう>暁光</ruby>の誓いを、<color=valeLight>あなた</color>と<ruby=いっしょ>一緒</ruby>に<b>確かめたい</b>んです。\n"
            + "……<size=32>覚えて</size>いますか。はじめて会った日も、こんな夕焼けでした。", 60, 190, 700, 110, "story");
        story.Color = Color.White;
        story.Alignment = Alignment.UpperLeft;
        var half = Wide("この文は途中まで見えています。", 800, 190, 500, 40, "story");
        // Eight characters reach to the end of この文は途中まで, so the sentence stops halfway.
        half.Shown = 8;
        half.Color = Color.White;

        const string sentence = "長い名前や文は「…」で終わるか、小さくなるか、はみ出します。行は約物で始まりません。";
        var overflows = Enum.GetValues<Overflow>();
        // The text box leaves 12 units free at both sides of its card. Cards are 325 apart, so
        // four fit on the page: the fourth ends at 1295, and a fifth would start at 1320.
        for (var i = 0; i < overflows.Length; i++)
        {
            var text = Wide(sentence, 12, 8, 276, 60, "body", Shape("card", 20 + i * 325, 330, 300, 76));
            text.Overflow = overflows[i];
        }
        // The enum's number gives the cell, three to a row, so this relies on values that count
        // row by row from 0. Value 5 is column 2, row 1, which puts the well at 670, 544.
        foreach (var alignment in Enum.GetValues<Alignment>())
        {
            var text = Wide("位置\nalignment", 8, 4, 284, 92, "label",
                Shape("well", 20 + (int)alignment % 3 * 325, 440 + (int)alignment / 3 * 104, 300, 100));
            text.Alignment = alignment;
        }
        var literal = Wide("<color=down>他人の文</color>はそのまま 한국어 ไทย 😀", 1000, 440, 320, 60, "body");
        // The tags in this text are to appear as written, unlike those in the story above, where
        // they style the words.
        literal.IsLiteral = true;
        Sheet.Save(Sheet.Show(), "text");

        // Takes the exact box, from its upper left corner, where Label makes its own box around a
        // point. Wrapping and overflow depend on that width. A parent given as a call to Shape is
        // made before this runs, so the text lies on it.
        Text Wide(string value, float x, float y, float width, float height, string style, Scenode? parent = null)
        {
            var text = Sheet.Add<Text>(parent ?? root, x, y, width, height);
            text.Value = value;
            text.Style = style;
            return text;
        }
    });

    void Colors()
    {
        string[] names = ["ink", "text", "sub", "pale", "line", "mist", "vale", "valeDeep", "valeLight",
            "valeTint", "gold", "goldLight", "up", "down", "warn"];
        for (var i = 0; i < names.Length; i++)
        {
            // Steps of 85.1 spread the 15 swatches between the page's margins: the last starts at
            // 1223.4 and ends at 1301.4. One more name needs a smaller step.
            var x = 32 + i * 85.1f;
            Sheet.Add<Image>(root, x, 93, 78, 37).Color = Color.Parse(names[i]);
            Caption(names[i], x + 39, 147, "text");
        }
    }

    void Buttons()
    {
        Heading("Buttons", 32, 204);
        string[] kinds = ["primary", "secondary", "danger"], texts = ["決定", "キャンセル", "削除"];
        for (var state = 0; state < 4; state++)
            Caption(states[state].ToString().ToLowerInvariant(), 212 + state * 176, 204);
        for (var row = 0; row < 3; row++)
        {
            Label(kinds[row], 32, 256 + row * 68, "name", 15);
            for (var state = 0; state < 4; state++)
            {
                // The label is a child of the button, so 80, 28 is the middle of its 160 by 56.
                var button = Shape(kinds[row], 132 + state * 176, 228 + row * 68, 160, 56, states[state]);
                Label(texts[row], 80, 28, "button", at: Alignment.MiddleCenter, parent: button);
            }
        }
        Shape("card", 861, 190, 441, 235);
        Heading("Facet", 880, 214);
        Shape("gem", 910, 268, 111, 96);
    }

    void Header()
    {
        Heading("Header bar, menu buttons", 32, 446);
        Shape("header", 0, 464, 1334, 64);
        (string Icon, string Text)[] sections =
            [("home", "ホーム"), ("grow", "強化"), ("party", "編成"), ("quest", "クエスト"), ("heart", "ヒロイン"), ("shop", "ショップ"), ("gacha", "ガチャ")];
        // The round button is made while the arguments are evaluated, before the icon, and so lies
        // beneath it. The icon's own coordinates are on the page, which Icon recognizes by their
        // size.
        Icon("back", 53, 495, 22, Shape("roundNight", 32, 474, 42, 42));
        for (var i = 0; i < sections.Length; i++)
            Section(sections[i].Icon, sections[i].Text, 83 + i * 82, 464, i == 3 ? ShapeState.Selected : default);
        // Sits at the upper right of the selected section, which spans 329 to 411 (83 + 3 * 82).
        Badge("3", 391.5f, 478);
        Shape("counter", 777, 477, 171, 36);
        Shape("counter", 960, 477, 138, 36);
        Shape("counter", 1110, 477, 130, 36);
        Label("1,284,500", 1008, 495, "name", 18, "white");
        Icon("menu", 1281, 495, 22, Shape("roundNight", 1260, 474, 42, 42));

        Shape("header", 32, 552, 501, 74);
        for (var state = 0; state < 5; state++)
        {
            // The fourth state shows a locked section, hence the other icon and text.
            Section(state == 3 ? "lock" : "party", state == 3 ? "ヒロイン" : "編成", 42 + state * 98, 555, states[state]);
            Caption(states[state].ToString().ToLowerInvariant(), 83 + state * 98, 643);
        }
    }

    void Section(string icon, string text, float x, float y, ShapeState state)
    {
        var section = Shape("menu", x, y, 82, 64, state);
        Icon(icon, 41, 23, 25, section);
        Label(text, 41, 48, "name", 13, at: Alignment.MiddleCenter, parent: section);
    }

    void SmallButtons()
    {
        Label("tab", 564, 558, "name", 15);
        Label("round", 564, 606, "name", 15);
        Label("pill", 564, 656, "name", 15);
        Shape("well", 640, 536, 530, 44);
        Shape("dialogTitle", 906, 582, 264, 48);
        for (var state = 0; state < 5; state++)
        {
            // Five tabs of 104.5 take 522.5 units, which fills the well of 530 with about 4 left
            // at either end.
            var tab = Shape("tab", 644 + state * 104.5f, 540, 104.5f, 36, states[state]);
            Label(states[state].ToString().ToLowerInvariant(), 52, 18, "name", 16, at: Alignment.MiddleCenter, parent: tab);
            Icon("plus", 19.5f, 19.5f, 24, Shape("round", 641.5f + state * 50, 586.5f, 39, 39, states[state]));
            Icon("plus", 19.5f, 19.5f, 24, Shape("roundNight", 918.5f + state * 50, 586.5f, 39, 39, states[state]));
            var pill = Shape("pill", 640 + state * 108, 637, 97, 40, states[state]);
            Icon("play", 24, 20, 18, pill);
            Label("AUTO", 37, 20, "name", 15, parent: pill);
        }
    }

    void Panels()
    {
        Heading("Panels", 32, 706);
        // Names and notes are paired by index. The notes are only text and have to be kept in step
        // with the theme by hand.
        string[] names = ["sheet", "card", "well", "glass"], notes = ["r16, lift 2", "r12, line, lift 1", "r12, sunken", "r12, on a stage"];
        for (var i = 0; i < 4; i++)
        {
            var panel = Shape(names[i], 32 + i * 156, 728, 144, 84);
            Label(names[i], 72, 33, "heading", 19, at: Alignment.MiddleCenter, parent: panel);
            Label(notes[i], 72, 57, "note", at: Alignment.MiddleCenter, parent: panel);
        }
        var plate = Shape("plate", 32, 830, 300, 68);
        Label("plate", 24, 25, "heading", 19, parent: plate);
        Label("names a place or a player", 24, 51, "note", 14, "pale", parent: plate);
        Ribbon("ribbon", "ribbon", 352, 832, 98, 28, 18);
        Ribbon("ribbonWarn", "WEAK", 464, 835, 65, 22, 14);
        Ribbon("ribbonAlert", "NEW", 560, 835, 57, 22, 14);
        Ribbon("ribbonNight", "推奨 8400", 352, 870, 97, 24, 15);
        Ribbon("ribbonGold", "12位", 464, 870, 61, 24, 15);
        Badge("12", 573.5f, 882);
        Shape("dot", 600, 876, 12, 12);

        // From here to the buttons, coordinates count from the dialog's corner, and those of the
        // button texts from their button's corner.
        var dialog = Shape("dialog", 672, 712, 300, 196);
        Label("dialog", 150, 26, "heading", 20, at: Alignment.MiddleCenter,
            parent: Shape("dialogTitle", 0, 0, 300, 51, parent: dialog));
        Shape("goldLine", 0, 51, 300, 2, parent: dialog);
        Label("タイトルに戻りますか", 150, 90, "body", at: Alignment.MiddleCenter, parent: dialog);
        Label("いいえ", 61, 24, "button", 18, at: Alignment.MiddleCenter,
            parent: Shape("secondary", 20, 132, 123, 48, parent: dialog));
        Label("はい", 61, 24, "button", 18, at: Alignment.MiddleCenter,
            parent: Shape("primary", 157, 132, 123, 48, parent: dialog));

        var speech = Shape("speech", 1010, 750, 278, 84);
        Label("speech window", 24, 48, "body", parent: speech);
        // Starts 16 units above the speech window and is 31 high, so the name straddles the
        // window's upper edge.
        Ribbon("ribbon", "リーゼ", 1027, 734, 102, 31, 18);
        Shape("gem", 1255, 805, 18, 18).Get<Shape>()!.Tint = Color.Parse("valeLight");
        Label("toast: 封印されています", 141, 24, "body", at: Alignment.MiddleCenter, parent: Shape("toast", 1008, 848, 282, 48));
    }

    void Rows()
    {
        Heading("List row", 32, 942);
        for (var i = 0; i < 5; i++)
        {
            var row = Shape("row", 32, 964 + i * 74, 420, 64, states[i]);
            Label("ヒロイン", 80, 22, "heading", 18, parent: row);
            Label(states[i].ToString().ToLowerInvariant(), 80, 45, "note", parent: row);
            Label("<size=16><color=sub>Lv.</color></size>72", 402, 32, "heading", at: Alignment.MiddleRight, parent: row);
            Shape("frame3", 17, 8, 48, 48, parent: row);
        }
        // As high as the five rows together: 4 * 74 + 64 = 360.
        Shape("scrollBar", 466, 964, 6, 360);
        Shape("scrollThumb", 466, 1000, 6, 114);
    }

    void Frames()
    {
        Heading("Rarity frames 1 to 5", 560, 942);
        for (var rarity = 1; rarity <= 5; rarity++)
        {
            var frame = Shape("frame" + rarity, 460 + rarity * 100, 966, 84, 84);
            // Centres the row of stars on 42, the middle of the frame. With a rarity of 3 the
            // stars start at 24.2, 37 and 49.8, each 10 wide. Dividing by 2f matters for even
            // rarities, whose middle lies between two stars.
            for (var i = 0; i < rarity; i++)
                Shape("star", 42 + (i - (rarity - 1) / 2f) * 12.8f - 5, 77.7f, 10, 8.7f, parent: frame);
        }
        Shape("frame4", 1092, 966, 84, 84);
        // Reaches 5 units beyond the frame on all four sides.
        Shape("ring", 1087, 961, 94, 94);
        Shape("water", 1088, 965, 28, 26);

        Heading("Elements", 560, 1088);
        string[] elements = ["normal", "fire", "water", "earth", "wind", "recovery", "support"];
        for (var i = 0; i < elements.Length; i++)
        {
            Shape(elements[i], 564 + i * 72, 1109.2f, 48, 41.6f);
            Caption(elements[i], 588 + i * 72, 1168);
        }
    }

    void Gauges()
    {
        // Value and Loss are both shares of the full width, measured from the left end. Loss is
        // where the gauge stood before, not the difference, and 0 leaves it out.
        Heading("Gauges", 560, 1210);
        (string Style, string Text, float Value, float Loss)[] gauges =
        [
            ("gaugeHp", "HP", .83f, 0), ("gaugeEnemy", "enemy HP", .62f, .73f), ("gaugeExperience", "experience", .64f, 0),
            ("gaugeLow", "HP ≤ 30%", .27f, .42f), ("gaugeGold", "break, SP", .71f, 0), ("gaugeProgress", "progress", .47f, 0)
        ];
        for (var i = 0; i < gauges.Length; i++)
        {
            // Three gauges to a row: index 4 lands at 810, 1284.
            var x = 560 + i % 3 * 250;
            var y = 1246 + i / 3 * 38;
            var gauge = gauges[i];
            Label(gauge.Text, x, y, "note");
            Shape("gauge", x + 79, y - 6, 144, 12);
            // Drawn before the fill, so that only the part beyond it stays visible. For the enemy,
            // .73 against .62 leaves a strip of about 16 units.
            if (gauge.Loss > 0)
                Shape("gaugeLoss", x + 79, y - 6, 144 * gauge.Loss, 12);
            Shape(gauge.Style, x + 79, y - 6, 144 * gauge.Value, 12);
            Shape("gaugeLight", x + 79, y - 6, 144, 12);
        }
    }

    void Controls()
    {
        Heading("Tile", 32, 1362);
        Shape("sheet", 32, 1380, 600, 121);
        for (var state = 0; state < 4; state++)
        {
            var tile = Shape("tile", 65 + state * 144, 1396, 102, 89, states[state]);
            // Here x is over 50, but y is only 33, so the icon stays inside the tile.
            Icon(state == 3 ? "lock" : "mission", 51, 33, 32, tile).Color = Color.Parse("valeDeep");
            Label(states[state].ToString().ToLowerInvariant(), 51, 64, "name", 15, at: Alignment.MiddleCenter,
                parent: tile);
        }
        Badge("3", 146, 1407);

        Heading("Controls", 672, 1362);
        // The thumb is a shape of its own and does not follow the state: it is placed 3 units from
        // the right end when selected and 3 from the left when not. The slider's fill and thumb
        // are set by hand too.
        Shape("switch", 672, 1394, 56, 28, ShapeState.Selected);
        Shape("switchThumb", 703, 1397, 22, 22);
        Shape("switch", 740, 1394, 56, 28);
        Shape("switchThumb", 743, 1397, 22, 22);
        Shape("check", 820, 1395, 26, 26, ShapeState.Selected);
        Shape("check", 858, 1395, 26, 26);
        Shape("slider", 676, 1462, 204, 8);
        Shape("sliderFill", 676, 1462, 120, 8);
        Shape("sliderThumb", 786.5f, 1455.6f, 24, 20.8f);
        Label("アオバ", 16, 22, "body", parent: Shape("input", 920, 1388, 180, 44));
        Label("アオバ", 16, 22, "body", parent: Shape("input", 1121, 1388, 180, 44, ShapeState.Selected));
    }

    void Types()
    {
        Shape("sheet", 32, 1531, 1270, 358);
        Heading("Type", 56, 1561);
        (string Style, string Text, float Size)[] types =
        [
            ("display", "霧の谷と約束の鐘", 40), ("title", "編成", 0), ("heading", "アイテム個数選択", 0), ("button", "もう一度引く", 0),
            ("story", "こんな夕焼けでした。", 0), ("body", "スタミナを 60 回復しました", 0), ("name", "サポートカード", 0), ("note",
                "キャラクターの経験値 +3,000", 0),
            ("caps", "EPISODE 2", 0), ("figure", "47930", 38)
        ];
        // Two columns, filled row by row. Ten types make five rows, the last at 1841; a sixth row
        // at 1899 would fall below the sheet, which ends at 1889.
        for (var i = 0; i < types.Length; i++)
        {
            var x = i % 2 * 630;
            var y = 1609 + i / 2 * 58;
            var type = types[i];
            Label(type.Style, 56 + x, y - 8, "name", 16, "valeDeep");
            Label(type.Text, 326 + x, y, type.Style, type.Size);
        }
    }

    /// <summary>
    /// Centres the icon on x, y. The coordinates themselves tell what they count from: beyond 50
    /// and 400 they are places on the page, so the icon goes to root, in white, and the parent is
    /// ignored; otherwise they count from the parent. An icon within a parent must therefore keep x
    /// at 50 or less, or y at 400 or less.
    /// </summary>
    Icon Icon(string name, float x, float y, float size, Scenode parent)
    {
        var isOnPage = x > 50 && y > 400;
        var icon = Sheet.Add<Icon>(isOnPage ? root : parent, x - size / 2, y - size / 2, size, size);
        icon.Sign = name;
        if (isOnPage)
            icon.Color = Color.White;
        return icon;
    }

    /// <summary>
    /// Here x, y is the middle. More than one character widens the badge from 22 to 26, so "12" at
    /// 573.5 spans 560.5 to 586.5.
    /// </summary>
    void Badge(string text, float x, float y)
    {
        var width = text.Length > 1 ? 26 : 22;
        Label(text, width / 2f, 11, "name", 13, at: Alignment.MiddleCenter,
            parent: Shape("badge", x - width / 2f, y - 11, width, 22));
    }

    /// <summary>
    /// Unlike Badge, x, y is the upper left corner here; the text is centred within.
    /// </summary>
    void Ribbon(string style, string text, float x, float y, float width, float height, float size) =>
        Label(text, width / 2, height / 2, "name", size, at: Alignment.MiddleCenter,
            parent: Shape(style, x, y, width, height));

    void Caption(string text, float x, float y, string color = "sub") =>
        Label(text, x, y, "note", 13, color, Alignment.MiddleCenter);

    /// <summary>
    /// The gem is 16 high and starts 8 above y, which puts its middle level with the text.
    /// </summary>
    void Heading(string text, float x, float y)
    {
        Shape("gem", x, y - 8, 16, 16);
        Label(text, x + 24, y, "heading", 18);
    }

    /// <summary>
    /// Returns the node rather than the component, so that the result can serve as a parent.
    /// Callers that want the tint fetch the component with Get.
    /// </summary>
    Scenode Shape(string style, float x, float y, float width, float height, ShapeState state = default,
        Scenode? parent = null)
    {
        var shape = Sheet.Add<Shape>(parent ?? root, x, y, width, height);
        shape.Style = style;
        shape.State = state;
        return shape.Node;
    }

    /// <summary>
    /// Puts a box of 400 by 60 around the point so that the aligned edge or middle of the text
    /// falls on x and the box's middle on y. With a share of 0.5, an x of 72 gives a box from -128
    /// to 272. A size of 0 is passed on as it is, while a null colour leaves the text's own
    /// untouched.
    /// </summary>
    Text Label(string value, float x, float y, string style, float size = 0, string? color = null,
        Alignment at = Alignment.MiddleLeft, Scenode? parent = null)
    {
        var text = Sheet.Add<Text>(parent ?? root, x - 400 * at.Share().X, y - 30, 400, 60);
        text.Value = value;
        text.Style = style;
        text.Size = size;
        text.Alignment = at;
        if (color is not null)
            text.Color = Color.Parse(color);
        return text;
    }
}
