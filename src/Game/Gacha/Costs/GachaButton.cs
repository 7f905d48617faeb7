using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.Gacha.GachaData;

namespace Nerith.Gacha;

/// <summary>
/// A draw button with its price. A tap asks the player to confirm the cost. If the player cannot pay, the button looks
/// disabled and a tap says what is missing.
/// </summary>
public sealed class GachaButton : Component, IUpdate
{
    public enum E_ALERT { None, ShortCrystal, Error }

    [Authored] readonly ButtonEx button = null!;
    [Authored] readonly Text drawCountText = null!, drawFreeText = null!, haveText = null!, pickText = null!;
    [Authored] readonly DropIconNode price = null!;

    ApiGacha entry = null!;
    Action<ApiGacha>? draw;
    bool isDispTimeLimited;

    public E_ALERT StateAlert { get; private set; }

    public bool Interactable { set => button.Interactable = value; }

    public void SetGacha(ApiGacha shown, Action<ApiGacha> drawAction)
    {
        entry = shown;
        draw = drawAction;
        drawCountText.Value = $"{entry.DrawTimes}回引く";
        drawFreeText.Node.ActiveSelf = entry.Cost == 0;
        drawFreeText.Value = FreeText();
        price.Node.ActiveSelf = entry.Cost > 0;
        price.SetItemData(entry.TexturePath(), entry.IsPaid ? $"有償 {entry.Cost:N0}" : $"{entry.Cost:N0}");

        var limited = MasterData.GetMGacha(entry.GachaId) is { ConditionType: (int)eGachaConditionType.Limited } row
            ? row : null;
        isDispTimeLimited = limited is { ConditionValue: > 0 } && entry.IsValidCloseAt;
        SetPickText(PickText(limited));
        Interactable = !entry.IsDisable;
        FreshButton();
    }

    /// <summary>Updates the button to the player's present balance.</summary>
    public void FreshButton()
    {
        haveText.Value = $"所持 {entry.CostValue():N0}{entry.CostType.UnitName()}";
        haveText.Node.Parent!.ActiveSelf = entry.CostType != CostType.Crystal && !pickText.Node.Parent!.ActiveSelf;
        var shortage = entry.CostType == CostType.Crystal ? E_ALERT.ShortCrystal : E_ALERT.Error;
        StateAlert = entry.IsShort() ? shortage : E_ALERT.None;
        button.LooksDisabled = StateAlert != E_ALERT.None;
    }

    public void Update()
    {
        if (isDispTimeLimited)
            SetPickText(TimeUtility.RemainingInOneUnit(entry.Remaining));
    }

    protected override void OnCreate() => button.Clicked.Subscribe(_ => OnClick()).AddTo(this);

    string FreeText()
    {
        if (entry.IsDisable)
            return "本日分利用済み";
        return TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.Forced_Gacha) ? Word.TUTORIAL_GACHA : "1日1回無料";
    }

    /// <param name="limited">The gacha's master row if it is open to each player for some hours only.</param>
    string PickText(MGacha? limited)
    {
        if (isDispTimeLimited)
            return TimeUtility.RemainingInOneUnit(entry.Remaining);
        if (limited is not null)
            return string.Format(Word.LIMITED_BEGINNER_GACHA, limited.ConditionValue / GameDefine.SECOND_OF_HOUR);
        return entry.IsPaid ? Word.PAID_ONLY_GACHA : "";
    }

    void SetPickText(string text)
    {
        pickText.Value = text;
        pickText.Node.Parent!.ActiveSelf = text.Length > 0;
    }

    void OnClick()
    {
        // The tutorial highlights a copy of the button, on which SetGacha was never called.
        if (draw is null)
            return;
        if (StateAlert == E_ALERT.None)
            GachaMessage.ConfirmCost(this, entry, draw);
        else if (StateAlert == E_ALERT.ShortCrystal)
            GachaMessage.OfferStore(this, entry, Word.ERROR_TITLE);
        else
        {
            var lacking = entry.CostType == CostType.Ticket ? entry.ShownName() : Word.EVENT_POINT;
            Dialog.ShowNotice(Word.ERROR_TITLE, $"{GachaMessage.Stressed(lacking)}が足りません")
                .AddTo(this);
        }
    }
}
