using Nerith.Networking;

namespace Nerith.UI;

/// <summary>The places to which the player can go with a heroine.</summary>
public sealed class DatePresenter : UIPresenter<DatePresenter.AwakeData>
{
    /// <summary>Asks the server how far the player has come with each place, and opens the screen.</summary>
    public static Observable<UIView> Open(AwakeData data) => API.DateGet().Answered(static answer =>
    {
        LocalUser.Instance.UpdateCharmLVListData(answer.GetCharmLvList);
        LocalUser.Instance.UpdateDatingData(answer.DateSpotList);
    }).Select(_ => MainCanvas.AddDateView(data)).WhereNotNull();

    protected override void OnAwake(AwakeData data) { }

    /// <param name="Datas">What the scene was told, when the screen opens with it.</param>
    public sealed record AwakeData(int heroineId, IReadOnlyDictionary<string, object?>? Datas = null, CommunicateManager? CommunicateManager = null);
}
