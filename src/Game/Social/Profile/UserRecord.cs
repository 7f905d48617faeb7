/*
 * Compares what the local user owns with the master data entries that have a book id. Set fills
 * one row for each kind, then computes the total share from the numbers the rows keep. Days and
 * rank come from the server's answer.
 */
namespace Nerith.UI;

/// <summary>The player's days of play, highest rank, and share of the book that is collected.</summary>
public sealed class UserRecord : Component
{
    [Authored] readonly Text loginDays = null!, highestPvPRank = null!, collectionRate = null!;
    [Authored] readonly CollectionRow charaRecord = null!, supportcardRecord = null!, weaponRecord = null!;

    public void Set(UserProfileArgument argument)
    {
        // Without user data these two texts stay as they were; the collection is still shown.
        if (argument.Response.UserData is { } record)
        {
            loginDays.Value = $"{record.LoginDays}日";
            highestPvPRank.Value = $"{record.HighestRank}";
        }
        var user = LocalUser.Instance;
        // A character whose GetAt is empty does not count as owned.
        charaRecord.Show(user.GetTUserCharacterInventoryAll().Count(static character => character.GetAt != ""),
            MasterData.GetMCharacterAll().Count(static row => row.BookId > 0));
        supportcardRecord.Show(user.GetTUserCardInventoryAll().Count(),
            MasterData.GetMCardAll().Count(static row => row.BookId > 0));
        // Copies of one weapon count once.
        weaponRecord.Show(user.GetTUserWeaponInventoryAll().DistinctBy(static weapon => weapon.WeaponId).Count(),
            MasterData.GetMWeaponAll().Count(static row => row.BookId > 0));

        CollectionRow[] rows = [charaRecord, supportcardRecord, weaponRecord];
        var total = rows.Sum(static row => row.Total);
        // Multiplying first keeps the integer division from giving 0 for a partial collection. The
        // remainder is cut off: 2 of 3 gives 66.
        collectionRate.Value = $"{(total == 0 ? 0 : rows.Sum(static row => row.Owned) * 100 / total)} %";
    }
}

/// <summary>Shows how much of a collection the player owns, as numbers and a gauge.</summary>
public sealed class CollectionRow : Component
{
    [Authored] readonly Text count = null!;
    [Authored] readonly Slider gauge = null!;

    public int Owned { get; private set; }

    public int Total { get; private set; }

    public void Show(int owned, int total)
    {
        Owned = owned;
        Total = total;
        count.Value = $"{owned} / {total}";
        // The cast keeps the fraction: 1 of 4 gives 0.25, not 0.
        gauge.Value = total == 0 ? 0 : (float)owned / total;
    }
}
