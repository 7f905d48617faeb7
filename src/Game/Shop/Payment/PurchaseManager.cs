using Nerith.Api.Paxora;
using Nerith.Api.User;
using Nerith.Networking;
using Nerith.UI.PRODUCT;
using Status = Nerith.Migrate.PurchaseResponseStatus;

namespace Nerith.Migrate;

/// <summary>
/// Runs one purchase at a time between the platform's store and the game server: begin at the server, pay at the store,
/// commit at the server, confirm at the store. A receipt is kept until the server has booked it or has found it to be
/// invalid.
/// </summary>
public sealed class PurchaseManager : IStoreListener
{
    public enum SaveProcessState { None, BuyRequest, StoreBought, GameServerRequest, GameServerResponsed, Complete, Failed }

    static readonly PerGame<PurchaseManager> instance = new(static () => new PurchaseManager());

    readonly Subject<PurchaseResponse> events = new();
    IStore? controller;
    Deal? current;

    // The return to the title cancels the calls of a running purchase silently. Its receipt is kept.
    PurchaseManager() => PerLogin.OnEnd(() => current = null);

    public static PurchaseManager Instance => instance.Value;

    /// <summary>
    /// The last step that the latest purchase has reached. It is stored, so it is known after a restart.
    /// </summary>
    public static SaveProcessState SaveProcess
    {
        get => (SaveProcessState)GamePlayerPrefs.Instance.GetInt(GameDefine.KEY_PURCHASE_PROCESS);
        private set => GamePlayerPrefs.Instance.SetInt(GameDefine.KEY_PURCHASE_PROCESS, (int)value);
    }

    /// <summary>Whether the latest purchase was paid but not completed.</summary>
    public static bool IsExistInterruptInfo =>
        SaveProcess is >= SaveProcessState.StoreBought and <= SaveProcessState.GameServerResponsed;

    public Observable<PurchaseResponse> PurchaseObservable => events;

    /// <summary>Whether the store has started or is starting.</summary>
    public bool IsInitialized { get; private set; }

    public ProductDatas? ProductDatas { get; private set; }

    /// <summary>Receipts that the store has delivered while no purchase was running.</summary>
    public List<StorePurchase> RestorePurchases { get; } = [];

    /// <summary>Receipts of purchases that were interrupted before their end.</summary>
    public List<StorePurchase> InterruptedPurchases { get; } = [];

    public IEnumerable<StorePurchase> Held => RestorePurchases.Concat(InterruptedPurchases);

    public bool HasRestoreInfo => Held.Any();

    /// <summary>Starts the store. <see cref="PurchaseObservable"/> reports the outcome.</summary>
    public void Initialize(IStore store, ProductDatas products)
    {
        if (IsInitialized)
            return;
        IsInitialized = true;
        ProductDatas = products;
        store.Initialize(products.ProductDefinitions, this);
    }

    /// <summary>Buys a product. It always has one value, also after a failure.</summary>
    public Observable<PurchaseResponse> Purchase(string productId) => Observable.Defer(() =>
        controller is null || ProductDatas?.Find(productId) is not { } product
            ? Observable.Return(new PurchaseResponse(Status.NotInitialize, Success: false) { ProductID = productId })
            : Run(new Deal(productId), deal => Begin(deal, product)));

    /// <summary>Books a receipt that was left over. It always has one value, also after a failure.</summary>
    /// <param name="paid">Null on the platform that pays with points.</param>
    public Observable<PurchaseResponse> Restore(StorePurchase? paid) => Observable.Defer(() =>
        Run(new Deal(paid?.Product.StoreId ?? "") { Paid = paid, IsRestore = true },
            deal => Book(deal, PaxoraPurchase.RestorePaxora(header => APIError(deal, header), paid))));

    /// <summary>Confirms a purchase at the store, which then never delivers it again.</summary>
    public void CompleteProduct(StorePurchase purchase)
    {
        RestorePurchases.Remove(purchase);
        InterruptedPurchases.Remove(purchase);
        controller?.Confirm(purchase);
    }

    public void OnInitialized(IStore store)
    {
        controller = store;
        store.Restore(isDone => events.OnNext(new(Status.RestoreCallback, isDone)));
        SaveProcess = SaveProcessState.None;
        events.OnNext(new(Status.Initialized));
    }

    public void OnInitializeFailed(StoreFailure reason)
    {
        IsInitialized = false;
        SaveProcess = SaveProcessState.Failed;
        events.OnNext(new(Status.RestoreCallback, Success: false, (int)reason));
        events.OnNext(new(Status.Initialized, Success: false, (int)reason));
    }

    /// <summary>
    /// Commits the receipt if the running purchase waits for it, and otherwise keeps it for a restore.
    /// </summary>
    public bool OnPurchased(StorePurchase purchase)
    {
        if (Held.Contains(purchase))
            return false;
        if (Awaiting(purchase.Product) is not { } deal)
        {
            RestorePurchases.Add(purchase);
            events.OnNext(new(Status.RestoreCatch) { Product = purchase, ProductID = purchase.Product.StoreId });
            return false;
        }
        InterruptedPurchases.Add(purchase);
        SaveProcess = SaveProcessState.StoreBought;
        deal.Paid = purchase;
        Book(deal, PaxoraPurchase.CommitPaxora(header => APIError(deal, header), purchase, "ProcessPurchase"));
        return false;
    }

    public void OnPurchaseFailed(StoreProduct product, int reason)
    {
        if (Awaiting(product) is { } deal)
            OnFinish(deal, new(Status.Purchase, Success: false, reason, "プラットフォームストアの購入をキャンセルしました。"));
    }

    Deal? Awaiting(StoreProduct product) =>
        current is { IsAtStore: true, Paid: null } && current.ProductID == product.StoreId ? current : null;

    Observable<PurchaseResponse> Run(Deal deal, Action<Deal> start)
    {
        if (current is not null)
            return Observable.Return(
                new PurchaseResponse(Status.DuringPreviewPurchase, Success: false) { ProductID = deal.ProductID });
        current = deal;
        start(deal);
        return deal.Outcome;
    }

    void Begin(Deal deal, ProductData product)
    {
        SaveProcess = SaveProcessState.BuyRequest;
        var begin = PaxoraPurchase.BeginPaxora(header => APIError(deal, header), deal.ProductID, paid: null,
            "PurchaseReserve");
        Send(deal, begin, begun =>
        {
            if (begun.UserData is { } user)
                Booked(deal, user);
            else if (begun.PaymentIdForPaxora == "")
                OnFinish(deal, new(Status.Purchase, Success: false));
            else
            {
                deal.IsAtStore = true;
                controller!.Purchase(product.ProductDefinition.Id);
            }
        });
    }

    void Book(Deal deal, Observable<UserData?> call)
    {
        SaveProcess = SaveProcessState.GameServerRequest;
        Send(deal, call, user => Booked(deal, user));
    }

    void Booked(Deal deal, UserData? user)
    {
        SaveProcess = SaveProcessState.GameServerResponsed;
        if (user is not null)
            LocalUser.Instance.UpdateUser(user);
        if (deal.IsRestore)
            events.OnNext(new(Status.RestoreStart) { Product = deal.Paid, ProductID = deal.ProductID });
        if (deal.Paid is not null)
            CompleteProduct(deal.Paid);
        SaveProcess = SaveProcessState.Complete;
        OnFinish(deal, new(Status.Purchase));
    }

    /// <summary>
    /// Ends a purchase that the server has refused. An invalid receipt is kept for one restore, and dropped if that is
    /// refused too.
    /// </summary>
    void APIError(Deal deal, ResponseHeader header)
    {
        if (deal is { IsRestore: true, Paid: { } paid }
            && header.ErrorCode == (int)ErrorCode.PaxoraReceiptVerificationFailed)
            CompleteProduct(paid);
        var failure = new PurchaseResponse(Status.Purchase, Success: false, header.ErrorCode, header.ErrorMsg);
        if (deal.Paid is null)
        {
            OnFinish(deal, failure);
            return;
        }
        // Perhaps the server has booked the purchase and only its answer was lost. If the player were told that it has
        // failed, the player might buy a second time, so the server is asked first.
        ResponseCheckTransaction? payment = null;
        API.CheckTransaction(nameof(APIError), attempts: 1).Failed(static _ => { })
            .Do(call => payment = call.Response)
            .Subscribe(static _ => { }, _ =>
            {
                if (payment is not null && PaxoraPurchase.Info.Completes(payment))
                    Booked(deal, payment.UserData);
                else
                    OnFinish(deal, failure);
            });
    }

    void OnFinish(Deal deal, PurchaseResponse outcome)
    {
        DebugLog.Log(LogMode.Purchase, $"{deal.ProductID}: {outcome.Status}, {(outcome.Success ? "done" : "not done")}");
        current = null;
        outcome = outcome with { Product = deal.Paid, ProductID = deal.ProductID };
        events.OnNext(outcome);
        deal.Outcome.OnNext(outcome);
        deal.Outcome.OnCompleted();
    }

    /// <summary>
    /// Sends a call that nobody can cancel. Its errors are ignored here, since the call's failure action has handled them.
    /// A fault in what follows the answer ends the purchase, because the player can do nothing until then.
    /// </summary>
    void Send<T>(Deal deal, Observable<T> call, Action<T> answered) =>
        call.Catch(Observable.Empty<T>()).Subscribe(answered, fault =>
        {
            Log.Error(fault, deal.ProductID);
            OnFinish(deal, new(Status.Purchase, Success: false));
        }, static _ => { });

    /// <summary>One purchase or restore.</summary>
    sealed class Deal(string productId)
    {
        public string ProductID => productId;
        public bool IsRestore { get; init; }
        public bool IsAtStore { get; set; }
        public StorePurchase? Paid { get; set; }
        public ReplaySubject<PurchaseResponse> Outcome { get; } = new();
    }
}
