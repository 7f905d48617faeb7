using Nerith.UI;

namespace Nerith.Home;

/// <summary>The banner of an event: its picture, when it ends, whether it is new, and the way there.</summary>
public sealed class HomeTopBanner : Component
{
    [Authored] readonly ImageEx image = null!;
    [Authored] readonly Text? limit = null;
    [Authored] readonly Scenode? notice = null;

    MEvent? mEvent;
    PictureLoad? bannerImage;

    /// <summary>Events number the raid and the ranked match the other way round than links do.</summary>
    public static CampaignType LinkOf(MEvent row) => (eEventTypes)row.Type switch
    {
        eEventTypes.PvP => CampaignType.PvP,
        eEventTypes.Tarsk => CampaignType.TarskGrell,
        _ => (CampaignType)row.Type
    };

    public static string UrlOf(MEvent row) => LinkOf(row) switch
    {
        CampaignType.Browser or CampaignType.Kilnet when row.Url.Length > 0 => row.Url,
        CampaignType.Webview => Environment.WebNoticeServerURLRoot + row.Url,
        _ => Environment.WebNoticeServerURLRoot
    };

    /// <summary>
    /// An event names its last day, a campaign counts down once its end is near; else there is nothing to say.
    /// </summary>
    public static string LimitOf(MEvent row, DateTime now) => GameCalendar.Parse(row.EndAt) switch
    {
        { } end when GamePlayerPrefs.IsLeftDownBunner(row.Type) =>
            string.Format(Word.UNTIL_DATE, $"{end.Year}年{end.Month}月{end.Day}日"),
        { } end when end > now && (end - now).Days <= GameDefine.HIDE_LIMIT_AT_DAYS =>
            $"イベント終了まで{TimeUtility.GetStringRemainingDays((end - now).TotalSeconds)}",
        _ => ""
    };

    public void OnAwake(MEvent? row)
    {
        if (row is null)
            return;
        mEvent = row;
        RevokeTexture();
        bannerImage = new PictureLoad(LoadType.AssetBundle, AssetPath.ToHomeBannerTexturePath(row.Banner), texture =>
        {
            image.SetTextureAsSprite(texture);
            image.Enabled = texture is not null;
        });
        limit?.Value = LimitOf(row, TimeEx.NowDateTime);
        limit?.Node.Parent!.ActiveSelf = limit.Value.Length > 0;
        notice?.ActiveSelf = GamePlayerPrefs.IsLeftDownBunner(row.Type)
            && GamePlayerPrefs.Instance.FirstEventBadges[row.Type] != row.Id;
    }

    public void ClickAction()
    {
        if (mEvent is not { } row)
            return;
        if (GamePlayerPrefs.IsLeftDownBunner(row.Type))
            GamePlayerPrefs.Instance.UpdateFirstEventBadge(row.Type, row.Id);
        MasterData.CampaignTransition(LinkOf(row), row.Id, row.Value, UrlOf(row));
    }

    protected override void OnDestroy() => RevokeTexture();

    void RevokeTexture()
    {
        image.Enabled = false;
        bannerImage?.Dispose();
    }
}
