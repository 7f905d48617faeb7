namespace Nerith.UI;

static class FullDownload
{
    public static Observable<Unit> Offer()
    {
        NotBuilt.YetAskedFor("ダウンロード");
        return Observable.Empty<Unit>();
    }
}
