using System.Globalization;

namespace Nerith.General;

/// <summary>Remembers what the player has said about rating the game, and lets the store ask for a rating.</summary>
public static class InAppReview
{
    const int SpanDays = 7;
    const string SelectionKey = "ReviewSelection", DateKey = "ReviewSelectionDate";

    public static ReviewSelection Selected => (ReviewSelection)Preferences.Game.GetInt(SelectionKey);

    public static DateTime SelectedDateTime =>
        long.TryParse(Preferences.Game.GetString(DateKey), CultureInfo.InvariantCulture, out var date)
            ? DateTime.FromBinary(date)
            : DateTime.MinValue;

    public static bool NeedReview() => Selected switch
    {
        ReviewSelection.DoNotReview or ReviewSelection.DoReview => false,
        ReviewSelection.TodoReview => (DeviceClock.Now - SelectedDateTime).Days >= SpanDays,
        _ => true
    };

    public static void SaveReviewSelection(ReviewSelection selection)
    {
        if (selection == Selected)
            return;
        Preferences.Game.Set(SelectionKey, (int)selection);
        Preferences.Game.Set(DateKey, DeviceClock.Now.ToBinary().ToString(CultureInfo.InvariantCulture));
        Preferences.Game.Save();
    }

    /// <summary>No store of a desktop asks for a rating inside the game.</summary>
    public static Observable<Unit> OpenOSReview() =>
        Observable.Throw<Unit>(new PlatformNotSupportedException("Unsupported InAppReview Platform."));
}

public enum ReviewSelection { Invalid, DoNotReview, DoReview, TodoReview }
