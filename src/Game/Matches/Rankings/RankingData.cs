using Nerith.Api.Ranking;

namespace Nerith.General;

/// <summary>What is known of one ranking: every row that was fetched, the first rank first.</summary>
public sealed class RankingData
{
    public RankingData(ResponseGet? response)
    {
        MyRanking = response?.MyRanking is { } own ? new(own) : null;
        var rows = (response?.RankingList ?? []).Select(static row => new RankingOneData(row));
        RankingList = [.. rows.OrderBy(static row => row.Ranking_)];
    }

    /// <summary>None while the player is not ranked.</summary>
    public RankingOneData? MyRanking { get; private set; }

    public IReadOnlyList<RankingOneData> RankingList { get; private set; }

    /// <summary>When its first page came.</summary>
    public DateTime UpdateAt { get; } = TimeEx.NowDateTime;

    /// <summary>Takes over the rows of a newer page, and keeps those that it does not mention.</summary>
    public void Merge(RankingData newer)
    {
        MyRanking = newer.MyRanking ?? MyRanking;
        var rows = RankingList.ToList();
        foreach (var row in newer.RankingList)
            if (rows.Find(known => known.Ranking_ == row.Ranking_) is { } known)
                known.Set(row);
            else
                rows.Add(row);
        RankingList = [.. rows.OrderBy(static row => row.Ranking_)];
    }
}

/// <summary>One row of a ranking. A newer page replaces what it tells.</summary>
public sealed class RankingOneData(Ranking row)
{
    Ranking row = row;

    public string FollowCode => row.FollowCode;
    public int UserId => row.UserId;
    public int HeroineId => row.HeroineId;

    /// <summary>A character, not a heroine.</summary>
    public int FavoriteCharaId => row.FavoriteCharaId;

    public int Ranking_ => row.Ranking_;
    public int Point => row.Point;
    public string Name => row.Name;

    /// <summary>When it came from the server first.</summary>
    public DateTime UpdateAt { get; } = TimeEx.NowDateTime;

    public void Set(Ranking newer) => row = newer;

    public void Set(RankingOneData newer) => Set(newer.row);
}

/// <summary>Which ranking the player looks at, and which part of it. Its screen changes it in place.</summary>
public sealed class RankingArgument
{
    public RankingType RankingType { get; set; } = RankingType.Heroine;

    /// <summary>Only the heroines' rankings ask for it.</summary>
    public int HeroineID { get; set; } = 1;

    public RankingInfoType RankingInfoType { get; set; } = RankingInfoType.Around;
}

public enum RankingInfoType { Around = 1, Top100 }
