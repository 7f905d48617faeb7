using static Nerith.Gacha.GachaData;

namespace Nerith.Gacha;

/// <summary>A simpler draw button. If the player cannot draw, it is disabled and says why.</summary>
public sealed class DrawButton : Component
{
    [Authored] readonly Button button = null!;
    [Authored] readonly Text label = null!, alertText = null!;
    [Authored] readonly DropIconNode price = null!;

    Action? click;

    public void SetGacha(ApiGacha entry, Action<ApiGacha> draw) =>
        Set($"{entry.DrawTimes}回{(entry.Cost == 0 ? "無料" : "")}ガチャ", entry, draw, entry.IsDisable);

    public void SetReGacha(ApiGacha? entry, Action<ApiGacha> draw, bool isUsedUp) =>
        Set("もう1回引く", entry, draw, isUsedUp);

    protected override void OnCreate() => button.Clicked.Subscribe(_ => click?.Invoke()).AddTo(this);

    static (string, string) QuestionOf(ApiGacha entry)
    {
        var (name, unit, held) = (entry.CostName(), entry.CostType.UnitName(), entry.CostValue());
        return entry.Cost == 0
            ? ("無料ガチャ", "無料ガチャを引きますか？")
            : ($"{name}消費確認", $"{name}を{entry.Cost}{unit}使用します。\nよろしいですか？\n\n"
                + $"所持{name}：<color=yellow>{held}</color>{unit}\n使用後{name}：<color=red>{held - entry.Cost}</color>{unit}");
    }

    static string AlertOf(ApiGacha? entry, bool isUsedUp)
    {
        if (entry is null)
            return "";
        if (isUsedUp)
            return "もう引けません";
        return entry.IsShort() ? $"{entry.CostName()}が足りません" : "";
    }

    void Set(string text, ApiGacha? entry, Action<ApiGacha> draw, bool isUsedUp)
    {
        label.Value = text;
        alertText.Value = AlertOf(entry, isUsedUp);
        alertText.Node.Parent!.ActiveSelf = alertText.Value.Length > 0;
        button.Interactable = entry is not null && alertText.Value.Length == 0;
        if (entry is null)
            return;
        price.SetItemData(entry.TexturePath(), entry.IsPaid ? $"有償 {entry.Cost}" : $"{entry.Cost}");
        click = () => GachaMessage.Ask(this, QuestionOf(entry), () => draw(entry));
    }
}
