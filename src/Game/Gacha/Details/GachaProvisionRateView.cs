/*
 * Builds the rate list of a gacha from the master data by copying two template rows, one for the
 * headings of the rarities and one for the prizes. The presenter passes the gacha's id to
 * Initialize, which adds each heading and then the prizes below it.
 */
using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>Lists all prizes of a single draw with their rates, the rarest first.</summary>
public sealed class GachaProvisionRateView : UIView
{
    [Authored] readonly RateRow baseRarityParts = null!, baseNameParts = null!;

    public void Initialize(int gachaId)
    {
        var master = MasterData.Tables;
        // Only the first pool of the first sell is listed; if either is missing, no row is added.
        if (master.SellsOf(gachaId).FirstOrDefault() is not { } sell || master.PoolsOf(sell) is not [var pool, ..])
        {
            DebugLog.Log(LogMode.Gacha, "Gacha Lost Set Ids could not find.");
            return;
        }
        foreach (var rarity in pool.ByRarity)
        {
            Add(baseRarityParts, $"{pool.NameOf(rarity.Key)} {pool.Kind.Name()}".Trim(), pool.RateOf(rarity));
            // True sorts above false here, so featured prizes lead, and the stable sort keeps the
            // order among the others.
            foreach (var prize in rarity.OrderByDescending(prize => master.IsFeatured(gachaId, prize)))
                Add(baseNameParts, master.IsFeatured(gachaId, prize) ? $"<color=valeDeep>PICK UP</color>　{prize.Name}" : prize.Name,
                    pool.RateOf(prize));
        }
    }

    static void Add(RateRow template, string name, string rate)
    {
        var row = template.Another();
        // Moves the copy to the end, so that headings and prizes stand in the order in which they
        // were added.
        row.Node.SiblingIndex = int.MaxValue;
        row.Subject.Value = name;
        row.Rate.Value = rate;
    }

    void Explain() => Dialog.Instance.AddGachaSkilllDialog().Subscribe().AddTo(this);
}

public sealed class GachaProvisionRatePresenter : UIPresenter<int>
{
    [Authored] readonly GachaProvisionRateView view = null!;

    protected override void OnAwake(int gachaId) => view.Initialize(gachaId);
}

public sealed class RateRow : Component
{
    [Authored] public Text Subject { get; } = null!;

    [Authored] public Text Rate { get; } = null!;
}

/// <summary>The explanation of the rates. Its text is in its template.</summary>
public sealed class OfferRatioView : DialogView;
