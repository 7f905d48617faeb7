using static Nerith.General.LevelManager;

namespace Nerith.UI;

public sealed class GrowUpSection : SectionEntrance<StrengthenPortalView>
{
    public override Section Section => Section.GrowUp;

    public override bool Enter(Arguments? wish)
    {
        var state = wish.GetStrengthenState(StrengthenState.None);
        var category = wish.GetListDispType(StrengthenListCategory.Character);
        // Sent by a campaign, the portal leads on by itself and ends the loading screen there.
        var leadsOn = wish.GetIsExistFromCampaignTransit(false);
        if (IsIn(SceneType.Formation))
        {
            var context = new StrengthenPortalPresenter.Context(state, category);
            return Replace(() => MainCanvas.AddStrengthenPortalView(context), !leadsOn);
        }
        var arguments = new Arguments { [SendParameter.FORMATION_MAIN_KEY] = "growUp" };
        if (wish is not null)
        {
            arguments.AddStrengthenState(state);
            arguments.AddListDispType(category);
            arguments.AddIsExistFromCampaignTransit(leadsOn);
        }
        return ChangeScene(SceneType.Formation, arguments);
    }
}
