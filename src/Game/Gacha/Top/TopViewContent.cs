using Nerith.UI;
using static Nerith.Gacha.GachaData;
using static Nerith.Gacha.GachaExchangeListView;

namespace Nerith.Gacha;

/// <summary>
/// The contents of the chosen banner: the featured units, what is guaranteed, how long it is open, and the player's
/// points.
/// </summary>
public sealed class TopViewContent : Component
{
    [Authored] readonly Scenode exchageInfoObjectTop = null!, panelPickup = null!;
    [Authored] readonly PickupIcon pickUp = null!;
    [Authored] readonly Text exchangePointText = null!, guaranteeText = null!, periodText = null!;

    readonly List<PickupIcon> pickupLists = [];

    public IReadOnlyList<ExchangeItemInfo> ExchangeItemInfos { get; private set; } = [];

    public void Selected(Banner banner)
    {
        CreateCardDatas(banner);
        SetupExchangeList(banner);
        Write(guaranteeText, banner.ApiGachas.Select(GuaranteeOf).LastOrDefault(static text => text is not null));
        Write(periodText,
            banner.ApiGachas[0] is { IsValidCloseAt: true } entry ? TimeUtility.RemainingInOneUnit(entry.Remaining) : null);
    }

    public void ForceExchangeListDisable() => exchageInfoObjectTop.ActiveSelf = false;

    static string? GuaranteeOf(ApiGacha entry) =>
        MasterData.Tables.PoolsOf(MasterData.GetMGachaSell(entry.GachaSellId)!) switch
        {
            [.., { Guarantee: { } rarity } pool] => $"{entry.DrawTimes}回引くと{rarity}の{pool.Kind.Name()}が確定",
            [{ Kind: GachaItemType.Titem }] => "育成や探索に役立つアイテムが当たる",
            _ => null
        };

    /// <summary>Writes a text on its ribbon; null hides the ribbon.</summary>
    static void Write(Text text, string? words)
    {
        text.Value = words ?? "";
        text.Node.Parent!.ActiveSelf = words is not null;
    }

    static ExchangeItemInfo InfoOf(GachaBonusData bonus, int index, int gachaId)
    {
        var (icon, name, heroineId) =
            (bonus.RewardType, MasterData.GetMCharacter(bonus.Id), MasterData.GetMCard(bonus.Id)) switch
        {
            (eRewardTypes.Character, var row, _) => (ItemIconType.Character, row?.Name, row?.HeroineId),
            (eRewardTypes.Card, _, var row) => (ItemIconType.Card, row?.Name, row?.HeroineId),
            _ => (ItemIconType.Item, MasterData.GetMItem(bonus.Id)?.Name, null)
        };
        return new(index, icon, bonus.Id, name ?? "", HeroineUtility.GetPersonalName(heroineId ?? 0), bonus.SoulPoint,
            gachaId, bonus.TargetNo);
    }

    void CreateCardDatas(Banner banner)
    {
        pickupLists.ForEach(static icon => icon.Node.DestroyNow());
        pickupLists.Clear();
        foreach (var row in banner.Featured.Where(static row => Enum.IsDefined((GachaItemType)row.Type)))
        {
            var icon = pickUp.Another();
            icon.Node.Name = $"pickUp{pickupLists.Count}";
            icon.Show((GachaItemType)row.Type, row.PickupTargetId);
            pickupLists.Add(icon);
        }
        panelPickup.ActiveSelf = pickupLists.Count > 0 && banner.GachaId is not (BeginnerGachaId or MaterialGachaId);
    }

    void SetupExchangeList(Banner banner)
    {
        ExchangeItemInfos =
            [.. MasterData.Tables.BonusesOf(banner.GachaId).Select((bonus, i) => InfoOf(bonus, i, banner.GachaId))];
        exchageInfoObjectTop.ActiveSelf = ExchangeItemInfos.Count > 0;
        exchangePointText.Value = $"{banner.SoulPoint:#,0}";
    }
}
