using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.Gacha.GachaData;

namespace Nerith.Gacha;

/// <summary>
/// One way to draw, with its price. A tap asks for the player's consent; where she cannot pay, the button looks disabled and
/// the tap tells her why.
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
        drawFreeText.Value = entry.IsDisable ? "本日分利用済み"
            : TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.Forced_Gacha) ? Word.TUTORIAL_GACHA
            : "1日1回無料";
        price.Node.ActiveSelf = entry.Cost > 0;
        price.SetItemData(entry.TexturePath(), entry.IsPaid ? $"有償 {entry.Cost:N0}" : $"{entry.Cost:N0}");

        var limited = MasterData.GetMGacha(entry.GachaId) is { ConditionType: (int)eGachaConditionType.Limited } row ? row : null;
        isDispTimeLimited = limited is { ConditionValue: > 0 } && entry.IsValidCloseAt;
        SetPickText(isDispTimeLimited ? TimeUtility.RemainingInOneUnit(entry.Remaining)
            : limited is not null
                ? string.Format(Word.LIMITED_BEGINNER_GACHA, limited.ConditionValue / GameDefine.SECOND_OF_HOUR)
            : entry.IsPaid ? Word.PAID_ONLY_GACHA
            : "");
        Interactable = !entry.IsDisable;
        FreshButton();
    }

    /// <summary>Looks again at what the player holds.</summary>
    public void FreshButton()
    {
        haveText.Value = $"所持 {entry.CostValue():N0}{entry.CostType.UnitName()}";
        haveText.Node.Parent!.ActiveSelf = entry.CostType != CostType.Crystal && !pickText.Node.Parent!.ActiveSelf;
        StateAlert = !entry.IsShort() ? E_ALERT.None
            : entry.CostType == CostType.Crystal ? E_ALERT.ShortCrystal
            : E_ALERT.Error;
        button.LooksDisabled = StateAlert != E_ALERT.None;
    }

    public void Update()
    {
        if (isDispTimeLimited)
            SetPickText(TimeUtility.RemainingInOneUnit(entry.Remaining));
    }

    protected override void OnCreate() => button.Clicked.Subscribe(_ => OnClick()).AddTo(this);

    void SetPickText(string text)
    {
        pickText.Value = text;
        pickText.Node.Parent!.ActiveSelf = text.Length > 0;
    }

    void OnClick()
    {
        // The copy at which the tutorial points is bound to nothing.
        if (draw is null)
            return;
        if (StateAlert == E_ALERT.None)
            GachaMessage.ConfirmCost(this, entry, draw);
        else if (StateAlert == E_ALERT.ShortCrystal)
            GachaMessage.OfferStore(this, entry, Word.ERROR_TITLE);
        else
        {
            var lacking = entry.CostType == CostType.Ticket ? entry.ShownName() : Word.EVENT_POINT;
            Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE, $"{GachaMessage.Stressed(lacking)}が足りません").Subscribe()
                .AddTo(this);
        }
    }
}
