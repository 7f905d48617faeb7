namespace Nerith.Date;

/// <summary>What a heroine may give in return for an outing of a certain rank: a memento, and a reward besides.</summary>
public sealed class DatingReturnMemorabiliaData(MDatingReturnMemorabilia? row) : DatingRow<MDatingReturnMemorabilia>(row)
{
    IReadOnlyList<MHeroineMemorabilia?>? mementos;
    DatingReturnRewardData? reward;

    public int ID => Row?.Id ?? 0;
    public int DatingReturnRewardID => Row?.DatingReturnRewardId ?? 0;
    public IReadOnlyList<int> ReturmMemorabiliaIDs => Row?.ReturnMemorabiliaIdArray ?? (IReadOnlyList<int>)[];

    /// <summary>The rows of the mementos, in the order of their ids; null for an id without a row.</summary>
    public IReadOnlyList<MHeroineMemorabilia?> ReturnMemorabiliaDatas =>
        mementos ??= [.. ReturmMemorabiliaIDs.Select(MasterData.GetMHeroineMemorabilia)];

    public DatingReturnRewardData? DatingReturnRewardData => DatingReturnRewardID > 0
        ? reward ??= new(MasterData.GetMDatingReturnReward(DatingReturnRewardID))
        : null;
}
