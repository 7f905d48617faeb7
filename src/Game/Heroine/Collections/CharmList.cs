using Nerith.Api.DataUserDating;

namespace Nerith.UI;

/// <summary>Lists the charm of every outing, and uncovers those that a player has found.</summary>
public sealed class CharmList : Component
{
    public const int AllHeroines = 0;

    [Authored] readonly CellList list = null!;

    IReadOnlyList<DateSpot> userDatingList = [];

    /// <param name="dateSpots">The outings of the player whose charms are listed, who may be somebody else.</param>
    public void Set(int heroineId, IReadOnlyList<DateSpot> dateSpots)
    {
        userDatingList = dateSpots;
        UpdateElement(heroineId);
    }

    public void UpdateElement(int heroineId)
    {
        var outings = MasterData.GetMDatingAll().Where(row => heroineId == AllHeroines || row.HeroineId == heroineId)
            .Where(static row => MasterData.GetMCharm(row.CharmId) is not null).ToList();
        list.Show<CharmElement>(outings.Count, (row, index) =>
        {
            var outing = outings[index];
            row.SetData(MasterData.GetMCharm(outing.CharmId)!, outing.SpotId,
                isPossession: HasCharm(LocalUser.Instance.GetDatingData(outing.Id)),
                isObtained: HasCharm(userDatingList.FirstOrDefault(spot => spot.Id == outing.Id)));
        });
    }

    static bool HasCharm(DateSpot? spot) => spot is not null && spot.IsGetCharm();
}

public sealed class CharmElement : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Text title = null!;
    [Authored] readonly Button elementButton = null!;
    [Authored] readonly Scenode hintButton = null!, veil = null!;

    /// <summary>The place where the charm is found, and its text. Both are null in cells without room for them.</summary>
    [Authored] readonly ItemIcon? spotImage = null;
    [Authored] readonly Text? about = null;

    bool isOwn;

    public MCharm? Data { get; private set; }

    /// <param name="isPossession">Whether the player of this device has the charm, and so may read what it does.</param>
    /// <param name="isObtained">Whether the player whose charms are listed has it.</param>
    public void SetData(MCharm charm, int spotId, bool isPossession, bool isObtained)
    {
        Data = charm;
        isOwn = isPossession;
        icon.ShowBare(ItemIconType.Charm, charm.Id);
        title.Value = isObtained ? MessageUtility.DescriptionReplace(charm.Title) : "？？？";
        elementButton.Interactable = isObtained;
        hintButton.ActiveSelf = veil.ActiveSelf = !isObtained;
        spotImage?.ShowBare(ItemIconType.DatingThumbnail, spotId);
        about?.Value = isObtained && isPossession
            ? MessageUtility.DescriptionReplace(charm.Description)
            : $"{MasterData.GetMDatingSpot(spotId)?.Name}での\nおでかけの思い出";
    }

    void ShowDetailWindow() => Dialog.Instance.AddCharmInfoDialog(Data, isShowDescription: isOwn).Subscribe();

    void ShowHint() => Dialog.Instance.AddHintDialog(HintType.Charm).Subscribe();
}
