using Nerith.Date;

namespace Nerith.UI.Date;

/// <summary>What the chosen presents will bring: hearts, and experience of the place. A number that changes lights up.</summary>
public sealed class PresentReward : Component
{
    enum Heart { None = -1, Bronze, Silver, Gold, Rainbow }

    [Authored] readonly Text goldNum = null!, silverNum = null!, spotExp = null!;
    [Authored] readonly string effect = "UI_21_Date_Gage_Up";

    bool isInit;

    public void SetPresentReward(DateShare share)
    {
        var given = (share.ConsumeItemDictionary ?? [])
            .Select(static entry => (Item: DateDataUtility.ConsumeDatingItem(entry.Key), Count: entry.Value)).ToList();
        var hearts = (
            from present in given
            from reward in present.Item.Rewards
            where reward.RewardType == (int)eRewardTypes.Item
            select (Kind: HeartOf(MasterData.GetMItem(reward.RewardId)), Count: reward.Quantity * present.Count)
        ).ToLookup(static reward => reward.Kind, static reward => reward.Count);
        Show(goldNum, $"x{hearts[Heart.Gold].Sum()}");
        Show(silverNum, $"x{hearts[Heart.Silver].Sum()}");
        Show(spotExp, $"+{given.Sum(present => present.Count * DateDataUtility.AddSpotExp(present.Item, share))}");
        isInit = true;
    }

    /// <summary>Hearts of all grades have one type and tell their grade by their value, or each has a type of its own.</summary>
    static Heart HeartOf(MItem? row) => (eItemType?)row?.Type switch
    {
        eItemType.HeartItem => (Heart)row!.EffectValue,
        > eItemType.HeartItem and var type when type - eItemType.HeartItem <= (int)Heart.Rainbow => (Heart)(type - eItemType.HeartItem),
        _ => Heart.None
    };

    void Show(Text text, string value)
    {
        if (text.Value == value)
            return;
        text.Value = value;
        if (isInit)
            UIManager.Instance.PlayEffect(effect, Vector3.Zero, parent: text.Transform);
    }
}
