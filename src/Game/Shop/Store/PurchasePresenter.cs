using Nerith.Networking;
using Nerith.Purchase;
using Nerith.UI.PRODUCT;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.UI;

/// <summary>
/// The store that sells crystals for money. It shows its products once an open payment has been completed or deleted.
/// </summary>
public sealed class PurchasePresenter : UIPresenter<PurchasePresenter.Context>
{
    [Authored] readonly PurchaseView view = null!;

    /// <summary>Fetches the products that are sold for money.</summary>
    public static Observable<Context> APIProductGet() =>
        API.GetProductList().Select(static call => new Context(new ProductDatas(call.Response.ProductList)));

    /// <summary>
    /// Compares two products: first come those that can be bought, then sold-out ones, then those whose sale has ended.
    /// </summary>
    public static int ProductSort(ProductData x, ProductData y)
    {
        return Key(x).CompareTo(Key(y));

        static (bool, bool, int) Key(ProductData product) =>
            (product.SecondsRemaining() <= 0, product.LimitCount == 0, product.DisplayOrderID);
    }

    protected override void OnAwake(Context context)
    {
        context.ProductDatas.ProductList.Sort(ProductSort);
        view.Init(context);
        Run(Open());
    }

    /// <summary>
    /// Prepares the store, and then shows the products. The home starts the store, but a player who has resumed a
    /// battle may not have been there yet.
    /// </summary>
    IEnumerator<Wait> Open()
    {
        yield return Wait.For(PurchaseInterface.InitSystem());
        yield return Wait.For(PurchaseInterface.ErrorDialog());
        yield return Wait.For(PaxoraPurchase.CommonProccess(ResStatusHandler.SimpleFailed, nameof(OnAwake)));
        view.OnAwake();
    }

    void ClickHistory() => HistoryPresenterArgument.Open().AddTo(this);

    void ClickCrystalDetail() => MainCanvas.AddGemInfo();

    void ClickBusinessLicence() => OpenURL(Environment.WebSpecifiedCommercialTransactionLawURL);

    void ClickFundLicence() => OpenURL(Environment.WebLawOfFundSettlementURL);

    void ClickPeriod() => Note(Word.DIALOG_NOTE_PERIOD_TITLE, Word.DIALOG_NOTE_PERIOD_TEXT);

    void ClickPaymentMethod() => Note(Word.DIALOG_NOTE_PAYMENT_METHOD_TITLE, Word.DIALOG_NOTE_PAYMENT_METHOD_TEXT);

    void ClickReturns() => Note(Word.DIALOG_NOTE_RETURNS_TITLE, Word.DIALOG_NOTE_RETURNS_TEXT);

    static void OpenURL(string url) => MainCanvas.AddNoticeView(new(url, UseDate: false, CheckEnable: false));

    static void Note(string title, string text) =>
        Dialog.Instance.AddConfirmDialog(title, text, Word.DIALOG_CLOSE, isOverDialog: true).Subscribe();

    public sealed record Context(ProductDatas ProductDatas)
    {
        /// <summary>
        /// The player's age bracket, or 0. A bracket with a spending limit is asked for again every month.
        /// </summary>
        public static int AgeType
        {
            get => MasterData.GetMProductAge(Instance.GetInt(ePlayerPrefsType.AgeType)) is { } age
                && (age.PurchaseLimit == ShopRules.Unlimited
                    || Instance.GetInt(ePlayerPrefsType.AgeDate) == GetNowTimeDate())
                    ? age.Id
                    : 0;
            set
            {
                Instance.SetInt(ePlayerPrefsType.AgeType, value);
                Instance.SetInt(ePlayerPrefsType.AgeDate, GetNowTimeDate());
            }
        }

        static int GetNowTimeDate() => ShopRules.MonthOf(TimeEx.NowDateTime);
    }
}
