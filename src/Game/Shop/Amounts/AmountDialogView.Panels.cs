using Nerith.Api.DataReward;

namespace Nerith.General;

// The panels for the cost and for the recovered stamina. Call the methods that open them before Set.
public sealed partial class AmountDialogView
{
    [Authored] readonly ChangeRow currency = null!, paidGem = null!, freeGem = null!, stamina = null!;
    [Authored] readonly Scenode banStaminaRecover = null!;
    [Authored] readonly Text staminaSurplus = null!;

    /// <summary>The pictures of <see cref="currencies"/>, in their order.</summary>
    [Authored] readonly Scenode currencyPictures = null!;

    static readonly eRewardTypes[] currencies =
        [eRewardTypes.Money, eRewardTypes.FriendPoint, eRewardTypes.EventPoint, eRewardTypes.RankMedal];

    static string CrystalName => MasterData.GetRewardTypeName(eRewardTypes.Crystal);

    public void OpenCostPanel(eRewardTypes costType, int price, int nowCurrency)
    {
        if (!currencies.Contains(costType))
            return;
        foreach (var (index, picture) in currencyPictures.Children.Index())
            picture.ActiveSelf = currencies[index] == costType;
        // An event's map and the purse of its shop call the currency so.
        Missing = costType == eRewardTypes.EventPoint ? "イベント通貨" : MasterData.GetRewardTypeName(costType);
        currency.Label = Missing;
        UpdateAction += () => currency.Show(nowCurrency, nowCurrency - (long)Amount * price, Limit < 1);
    }

    /// <summary>
    /// Shows what a purchase leaves of the player's crystals. Free ones are spent first unless only paid ones are
    /// accepted.
    /// </summary>
    public void OpenCostPanelForCrystal(int price, int nowPaidGem, int nowFreeGem, bool isPaidGemOnly)
    {
        Missing = isPaidGemOnly ? $"有償{CrystalName}" : CrystalName;
        UpdateAction += () =>
        {
            var cost = (long)Amount * price;
            var free = isPaidGemOnly ? 0 : Math.Min(cost, nowFreeGem);
            paidGem.Show(nowPaidGem, nowPaidGem - (cost - free), Limit < 1);
            freeGem.Show(nowFreeGem, nowFreeGem - free, Limit < 1);
        };
    }

    /// <param name="reward">The crystals that are used instead of an item.</param>
    /// <param name="stepConsume">How many items or crystals one use takes.</param>
    public void OpenStaminaPanel(MItem? item, Reward? reward, int possesionNum, int stepConsume)
    {
        var user = LocalUser.Instance;
        var isCrystal = item is null && reward?.RewardType == (int)eRewardTypes.Crystal;
        var isStamina = isCrystal || item?.Type == (int)eItemType.RecoverItemStamina;
        var now = isStamina ? user.Stamina.CurrentValue : 0;
        var effect = isCrystal ? GameDefine.CRYSTAL_RECOVER_STAMINA : item?.EffectValue ?? 0;
        if (item?.Type == (int)eItemType.RecoverItemDungeon)
            stamina.Label = "挑戦回数";
        if (isCrystal)
        {
            ShowSubject(CrystalName, $"回復回数を選択してください\n1回につき{stepConsume}個でスタミナを{effect}回復します");
            OpenCostPanelForCrystal(stepConsume, user.PaidCrystal.CurrentValue, user.FreeCrystal.CurrentValue,
                isPaidGemOnly: false);
        }
        else
        {
            ShowSubject(item?.Name ?? "", MessageUtility.DescriptionReplace(item?.Description));
            UpdateAction += () => possessions.Show(possesionNum, possesionNum - Amount * stepConsume);
        }
        UpdateAction += () =>
        {
            var then = now + Amount * effect;
            var isFull = isStamina && then >= GameDefine.STAMINA_UPPER_LIMIT;
            var surplus = then - Math.Max(now, GameDefine.STAMINA_UPPER_LIMIT);
            banStaminaRecover.ActiveSelf = isFull;
            staminaSurplus.Value = surplus > 0 ? $"{surplus:#,0}あふれます" : "MAX";
            stamina.Show(now, isFull ? Math.Max(now, GameDefine.STAMINA_UPPER_LIMIT) : then);
        };
    }
}
