using Nerith.Api.DataUserDating;

namespace Nerith.UI;

/// <summary>The charm of every outing, and which of them a player has found.</summary>
public sealed class CharmList : Component
{
    public const int AllHeroines = 0;

    [Authored] readonly CellList list = null!;

    IReadOnlyList<DateSpot> userDatingList = [];

    /// <param name="dateSpots">Those of the player who is shown.</param>
    public void Set(int heroineId, IReadOnlyList<DateSpot> dateSpots)
    {
        userDatingList = dateSpots;
        UpdateElement(heroineId);
    }

    public void UpdateElement(int heroineId)
    {
        var outings = MasterData.GetMDatingAll().Where(row => heroineId == AllHeroines || row.HeroineId == heroineId)
            .Where(static row => MasterData.GetMCharm(row.CharmId) is not null).ToList();
        list.Show<CharmElement>(outings.Count, (row, place) => row.SetData(MasterData.GetMCharm(outings[place].CharmId)!, outings[place].SpotId,
            isPossession: HasCharm(LocalUser.Instance.GetDatingData(outings[place].Id)),
            isObtained: HasCharm(userDatingList.FirstOrDefault(spot => spot.Id == outings[place].Id))));
    }

    static bool HasCharm(DateSpot? spot) => spot is not null && spot.IsGetCharm();
}

public sealed class CharmElement : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Text title = null!;
    [Authored] readonly Button elementButton = null!;
    [Authored] readonly Scenode hintButton = null!, veil = null!;

    /// <summary>Where it is found, and its story, where the cell has room for them.</summary>
    [Authored] readonly ItemIcon? spotImage = null;
    [Authored] readonly Text? about = null;

    bool isOwn;

    public MCharm? Data { get; private set; }

    /// <param name="isPossession">The player who looks has it herself, and so may read what it does.</param>
    /// <param name="isObtained">The player who is shown has it.</param>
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
