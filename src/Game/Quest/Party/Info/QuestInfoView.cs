using Nerith.Api.DataDungeon;

namespace Nerith.UI;

public sealed class QuestInfoView : UIView
{
    public bool IsOpenShopView { get; private set; }
    public Parameter.ItemType ItemType { get; private set; }
    public IReadOnlyList<Dungeon> ListUpdatedDungeon { get; private set; } = [];
}
