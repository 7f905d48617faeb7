using Nerith.Networking;

namespace Nerith.UI;

/// <summary>A heroine's notebook: what the player knows of her, or the stories that they have in common.</summary>
public sealed class HeroineProfilePresenter : UIPresenter<HeroineProfileData>
{
    /// <summary>Asks the server for her records and opens the screen.</summary>
    public static Observable<UIView> Open(HeroineProfileData data) =>
        API.ProfileGet().Select(request => MainCanvas.AddHeroineProfileView(data with { Response = request.Response })).WhereNotNull();

    protected override void OnAwake(HeroineProfileData data) { }
}
