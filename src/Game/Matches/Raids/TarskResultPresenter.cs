using Nerith.Api.Raid;
using Nerith.Battle;

namespace Nerith.UI;

/// <summary>
/// The player's rewards for a defeated boss: for taking part, for finding it, for the most damage, and for the last
/// blow.
/// </summary>
public sealed class TarskResultPresenter : UIPresenter<TarskResultPresenter.Context>
{
    public sealed record Context(ResponseReceiveReward Response);

    [Authored] readonly DropIconNode template = null!;

    /// <summary>Tells of the rewards that the event's points have earned, which are only in the present box.</summary>
    [Authored] readonly Scenode parcelNote = null!;

    protected override void OnAwake(Context data)
    {
        var boxes = new BattleResultUtility.TreasureTexture().AddTo(this);
        var response = data.Response;
        parcelNote.ActiveSelf = response.IsAddPresentBox;
        var index = 0;
        Add(response.ResultList, "");
        Add(response.DiscovererResultList, "発見者");
        Add(response.MvpResultList, "MVP");
        Add(response.SmashResultList, "撃破");

        void Add(Api.DataResult.Result? result, string caption)
        {
            foreach (var drop in ResultPresenter.GetDropItemList(result) ?? [])
                template.Node.Clone().Get<DropIconNode>()!
                    .SetItemData(drop with { Text = caption }, boxes.GetTresureTexture(drop.DropRarity), index++);
        }
    }
}
