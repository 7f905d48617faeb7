using Nerith.Date;

namespace Nerith.UI;

/// <summary>The picture of a place with a sentence about it. All celebrations of outings use it.</summary>
public sealed class DateSpotNews : Component
{
    [Authored] readonly ItemIcon spotImage = null!;
    [Authored] readonly TextEx text = null!;

    public void Show(DatingSpotData? spot, string words)
    {
        spotImage.ShowBare(ItemIconType.DatingThumbnail, spot?.Id ?? 0);
        text.Value = words;
    }
}

/// <param name="Rank">The level that the place has reached.</param>
public sealed record DateSpotRankUpArgument(DateShare DateShare, int Rank);

public sealed record DateSpotOpenArgument(DateShare DateShare);

public sealed record DateSpotCompleteArgument(DateShare DateShare);

/// <summary>Celebrates the new level of a place.</summary>
public sealed class DateSpotRankUpPresenter : AnimationPresenterBase<DateSpotRankUpArgument>
{
    [Authored] readonly Celebrant celebrant = null!;
    [Authored] readonly DateSpotNews news = null!;

    protected override void OnAwake(DateSpotRankUpArgument data)
    {
        base.OnAwake(data);
        celebrant.SetHeroine(data.DateShare.HeroineId);
        var spot = data.DateShare.DatingSpotData;
        news.Show(spot, string.Format(Word.DATING_SPOT_RANKUP, HeroineUtility.GetPersonalName(data.DateShare.HeroineId),
            spot?.Name, data.Rank));
    }
}

/// <summary>Celebrates that the heroine's next place is unlocked.</summary>
public sealed class DateSpotOpenPresenter : AnimationPresenterBase<DateSpotOpenArgument>
{
    [Authored] readonly Celebrant celebrant = null!;
    [Authored] readonly DateSpotNews news = null!;

    protected override void OnAwake(DateSpotOpenArgument data)
    {
        base.OnAwake(data);
        celebrant.SetHeroine(data.DateShare.HeroineId);
        if (data.DateShare.DatingData is { } outing && DateDataUtility.NextDating(outing) is { SpotData: var spot })
            news.Show(spot, string.Format(Word.DATING_SPOT_OPEN, spot.Id > 0 ? spot.Name : "---"));
    }
}

/// <summary>Celebrates that a place is complete and has given its charm.</summary>
public sealed class DateSpotCompletePresenter : AnimationPresenterBase<DateSpotCompleteArgument>
{
    [Authored] readonly Celebrant celebrant = null!;
    [Authored] readonly DateSpotNews news = null!;
    [Authored] readonly ItemIcon charm = null!;

    protected override void OnAwake(DateSpotCompleteArgument data)
    {
        base.OnAwake(data);
        celebrant.SetHeroine(data.DateShare.HeroineId);
        var spot = data.DateShare.DatingSpotData;
        news.Show(spot, $"『{data.DateShare.MHeroine?.Name}』と【{spot?.Name}】をコンプリート！\nチャームを入手しました！");
        charm.ShowBare(ItemIconType.Charm, data.DateShare.DatingData?.CharmId ?? 0);
    }
}
