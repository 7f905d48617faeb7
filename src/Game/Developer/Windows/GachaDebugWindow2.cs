/*
 * Lets the tester fill in a GacahDebugFlg, whose Force then lays the choices over a draw. In each
 * pass every control gets the current value and its answer is written straight back, so the flags
 * object holds all the state. Choices are stored as places in the E_ lists, which ties the order
 * of those lists to what Force makes of the numbers.
 */
using System.Globalization;

namespace Nerith.Gacha;

/// <summary>Chooses the prize and the variant of every stage for the draws that are made while it is open.</summary>
public sealed class GachaDebugWindow2 : DebugWindow
{
    static readonly (string Label, int Step)[] steps = [("-20", -20), ("-", -1), ("+", 1), ("+20", 20)];

    readonly DebugRuntimeWindow rw = new(0, 0, 600, 20);

    public GacahDebugFlg GachaFlg { get; set; } = new();

    protected override void OnGUI()
    {
        DebugRuntimeWindow.LineHeight = 30;
        rw.Init();
        if (!rw.Window(nameof(GachaDebugWindow2), Close))
            return;
        var flags = GachaFlg;
        flags.chardType = Choose("種類", flags.chardType, GacahDebugFlg.E_CARD_TYPE);
        using (rw.HorizontalScope())
        {
            rw.LabelField("ID", flags.id);
            // The id is kept as text, so it is parsed, stepped and written back: "41" with -20
            // becomes "21". It must stay a whole number, as the parse throws otherwise. A number
            // without master data is allowed here; Force then leaves the drawn prize.
            foreach (var (label, step) in steps)
                if (rw.Button(label))
                    flags.id = (int.Parse(flags.id, CultureInfo.InvariantCulture) + step)
                        .ToString(CultureInfo.InvariantCulture);
        }
        flags.loading = Choose("ローディング", flags.loading, GacahDebugFlg.E_LOADING);
        flags.gate = Choose("ゲート", flags.gate, GacahDebugFlg.E_GATE);
        flags.warp = Choose("ワープ", flags.warp, GacahDebugFlg.E_WORP);
        flags.gestureTeaser = Choose("ウィンク", flags.gestureTeaser, GacahDebugFlg.E_GESTURE_TEASER);
        flags.pairTeaser = Choose("二人の予兆", flags.pairTeaser, GacahDebugFlg.E_PAIR_TEASER);
        flags.common = Choose("共通エフェクト", flags.common, GacahDebugFlg.E_COMMON);
        flags.prayer = Choose("祈りエフェクト", flags.prayer, GacahDebugFlg.E_PRAYER);
        flags.revive = Choose("フラグメント昇格", flags.revive, GacahDebugFlg.E_REVIVE);
        // Counts only while the choice above is at 1. Force casts this place and the one below
        // directly to ProductionFragmentType, so E_FRAGMENT must keep to the numbers of that enum.
        flags.ReviveType = rw.RadioButton(flags.ReviveType, GacahDebugFlg.E_FRAGMENT);
        rw.LabelField("個別ランクアップ");
        flags.IndividualType = rw.RadioButton(flags.IndividualType, GacahDebugFlg.E_FRAGMENT);
    }

    int Choose(string label, int value, IReadOnlyList<string> choices)
    {
        using var row = rw.HorizontalScope();
        rw.LabelField(label);
        return rw.RadioButton(value, choices);
    }
}
