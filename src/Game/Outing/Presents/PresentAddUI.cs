using Nerith.Date;
using static Nerith.General.SoundDefine;

namespace Nerith.UI.Date;

/// <summary>
/// Shows the given presents one after another, each in its own place, from the last place to the first.
/// </summary>
public sealed class PresentAddUI : Component
{
    const string Template = "Prefabs/UIparts/UI_DatePresentPopup";

    [Authored] readonly PresentAddPopup popup = null!;
    [Authored] readonly List<Quadnode> presentAddPopupParents = [];
    [Authored] readonly Scenode tapToNext = null!;
    [Authored] readonly float animationSpan = 0.45f;

    readonly Queue<DatingItemData> coming = [];
    int heroineId, shown;

    public static PresentAddUI Create(DateShare share, Scenode parent)
    {
        var panel = ResourceLoader.Load<Scenode>(Template)!.Instantiate(parent).Get<PresentAddUI>()!;
        panel.Set(share);
        panel.Run(panel.ShowOneByOne());
        return panel;
    }

    /// <summary>Shows all remaining presents at once.</summary>
    public void ForceFinish()
    {
        StopRoutines();
        while (coming.Count > 0)
            Show();
    }

    void Set(DateShare share)
    {
        heroineId = share.HeroineId;
        foreach (var (itemId, count) in share.ConsumeItemDictionary ?? [])
            for (var given = 0; given < count; given++)
                coming.Enqueue(DateDataUtility.ConsumeDatingItem(itemId));
    }

    IEnumerator<Wait> ShowOneByOne()
    {
        while (coming.Count > 0)
        {
            yield return Wait.Seconds(animationSpan);
            Show();
        }
        yield return Wait.Seconds(animationSpan);
        tapToNext.ActiveSelf = true;
    }

    void Show()
    {
        var present = coming.Dequeue();
        shown++;
        if (presentAddPopupParents.ElementAtOrDefault(presentAddPopupParents.Count - shown) is not { } parent)
            return;
        var shownPresent = popup.Another();
        shownPresent.Node.SetParent(parent.Node);
        shownPresent.SetUp(present, DateDataUtility.IsFavorite(present, heroineId));
        // Each present sounds one note higher than the one before.
        SoundUtility.PlaySE(eSoundIDs.se_0800_sys_note_0 + (shown - 1));
    }
}

/// <summary>One given present, marked if the heroine loves it.</summary>
public sealed class PresentAddPopup : Component
{
    [Authored] readonly ItemIcon itemIcon = null!;
    [Authored] readonly Scenode FavoriteObj = null!;

    public void SetUp(DatingItemData present, bool isFavorite)
    {
        itemIcon.SetItem(MasterData.GetMItem(present.ItemId));
        itemIcon.DisableQuantity();
        FavoriteObj.ActiveSelf = isFavorite;
    }
}
