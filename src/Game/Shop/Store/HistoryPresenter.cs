using Nerith.Networking;
using PurchaseRow = Nerith.Api.Product.Purchase;

namespace Nerith.UI;

/// <summary>The player's purchases for money, a page at a time.</summary>
public sealed class HistoryPresenter : UIPresenter<HistoryPresenterArgument>
{
    [Authored] readonly HistoryView view = null!;

    HistoryPresenterArgument argument = null!;
    HistoryType type = HistoryType.Buy;

    protected override void OnAwake(HistoryPresenterArgument data)
    {
        argument = data;
        // Crystals expire only on the platform that pays with points.
        view.Tabs.Node.ActiveSelf = PaxoraPurchase.IsOrvex;
        view.Tabs.OnChange += tab => Show(HistoryType.Buy + tab!.Node.SiblingIndex, PageInfo.MinPage);
        view.PageInfo.SetUpdatePageAction(() => Show(type, view.PageInfo.PageNum));
        Show(type, PageInfo.MinPage);
    }

    void Show(HistoryType wanted, int page) => argument.FetchData(wanted, page).Subscribe(_ =>
    {
        type = wanted;
        view.UpdateData(type, argument.GetData(type, page)!, page, argument.GetPage(type));
    }).AddTo(this);
}

public enum HistoryType { Invalid = -1, Buy = 1, Possession, Expire }

/// <summary>Fetches the pages of the history, and keeps them while the screen is open.</summary>
public sealed class HistoryPresenterArgument
{
    readonly Dictionary<(HistoryType, int Page), IReadOnlyList<PurchaseRow>> getDatas = [];
    readonly Dictionary<HistoryType, int> getPages = [];

    /// <summary>Fetches the first page, and then opens the history.</summary>
    public static IDisposable Open() => new HistoryPresenterArgument().FetchData(HistoryType.Buy, PageInfo.MinPage)
        .Subscribe(static argument => MainCanvas.AddPurchaseHistoryView(argument));

    public IReadOnlyList<PurchaseRow>? GetData(HistoryType type, int pageNo) =>
        getDatas.GetValueOrDefault((type, pageNo));

    public int GetPage(HistoryType type) => getPages.GetValueOrDefault(type);

    public Observable<HistoryPresenterArgument> FetchData(HistoryType type, int pageNo) => GetData(type, pageNo) is not null
        ? Observable.Return(this)
        : API.GetProductHistory((int)type, pageNo).Answered(answer =>
        {
            getDatas[(type, pageNo)] = answer.PurchaseList;
            getPages[type] = Math.Max(answer.TotalPageNum, 1);
        }).Select(_ => this);
}
