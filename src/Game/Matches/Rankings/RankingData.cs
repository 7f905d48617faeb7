using Nerith.Api.Ranking;

namespace Nerith.General;

/// <summary>All rows of one ranking that have been fetched, sorted by rank.</summary>
public sealed class RankingData
{
    public RankingData(ResponseGet? response)
    {
        MyRanking = response?.MyRanking is { } own ? new(own) : null;
        var rows = (response?.RankingList ?? []).Select(static row => new RankingOneData(row));
        RankingList = [.. rows.OrderBy(static row => row.Ranking_)];
    }

    /// <summary>The player's own row; null if the player is not ranked.</summary>
    public RankingOneData? MyRanking { get; private set; }

    public IReadOnlyList<RankingOneData> RankingList { get; private set; }

    /// <summary>When the first page was fetched.</summary>
    public DateTime UpdateAt { get; } = TimeEx.NowDateTime;

    /// <summary>Adds the rows of a newer page. They replace rows with the same rank; all others stay.</summary>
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

/// <summary>One row of a ranking. Its data are replaced when a newer page is fetched.</summary>
public sealed class RankingOneData(Ranking row)
{
    Ranking row = row;

    public string FollowCode => row.FollowCode;
    public int UserId => row.UserId;
    public int HeroineId => row.HeroineId;

    /// <summary>The id of the player's favourite character.</summary>
    public int FavoriteCharaId => row.FavoriteCharaId;

    public int Ranking_ => row.Ranking_;
    public int Point => row.Point;
    public string Name => row.Name;

    /// <summary>When the row was fetched first.</summary>
    public DateTime UpdateAt { get; } = TimeEx.NowDateTime;

    public void Set(Ranking newer) => row = newer;

    public void Set(RankingOneData newer) => Set(newer.row);
}

/// <summary>
/// The ranking that the screen shows, and the part of it. The screen changes this object when the player chooses
/// another.
/// </summary>
public sealed class RankingArgument
{
    public RankingType RankingType { get; set; } = RankingType.Heroine;

    /// <summary>The heroine, for the rankings of heroines. Others ignore it.</summary>
    public int HeroineID { get; set; } = 1;

    public RankingInfoType RankingInfoType { get; set; } = RankingInfoType.Around;
}

public enum RankingInfoType { Around = 1, Top100 }
