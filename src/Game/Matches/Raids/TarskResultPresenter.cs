using Nerith.Api.Raid;
using Nerith.Battle;

namespace Nerith.UI;

/// <summary>What a defeated boss has brought: for taking part, and for what the player has done beyond that.</summary>
public sealed class TarskResultPresenter : UIPresenter<TarskResultPresenter.Context>
{
    public sealed record Context(ResponseReceiveReward Response);

    [Authored] readonly DropIconNode template = null!;

    protected override void OnAwake(Context data)
    {
        var boxes = new BattleResultUtility.TreasureTexture().AddTo(this);
        var response = data.Response;
        var drops = ((IEnumerable<(Api.DataResult.Result?, string)>)
            [
                (response.ResultList, ""), (response.DiscovererResultList, "発見者"),
                (response.MvpResultList, "MVP"), (response.SmashResultList, "撃破")
            ])
            .SelectMany(static group => (ResultPresenter.GetDropItemList(group.Item1) ?? []).Select(drop => drop with { Text = group.Item2 }));
        foreach (var (place, drop) in drops.Index())
            template.Node.Clone().Get<DropIconNode>()!.SetItemData(drop, boxes.GetTresureTexture(drop.DropRarity), place);
    }
}
