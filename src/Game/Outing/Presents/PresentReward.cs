using Nerith.Date;

namespace Nerith.UI.Date;

/// <summary>
/// What the chosen presents will earn: hearts, and experience of the place. A number that changes lights up.
/// </summary>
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

    /// <summary>
    /// A heart's grade is either in its effect value or, for types after HeartItem, in the type itself.
    /// </summary>
    static Heart HeartOf(MItem? row)
    {
        if (row is null)
            return Heart.None;
        var type = (eItemType)row.Type;
        if (type == eItemType.HeartItem)
            return (Heart)row.EffectValue;
        var grade = type - eItemType.HeartItem;
        return grade is > 0 and <= (int)Heart.Rainbow ? (Heart)grade : Heart.None;
    }

    void Show(Text text, string value)
    {
        if (text.Value == value)
            return;
        text.Value = value;
        if (isInit)
            UIManager.Instance.PlayEffect(effect, Vector3.Zero, parent: text.Transform);
    }
}
