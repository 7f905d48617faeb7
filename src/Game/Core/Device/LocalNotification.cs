namespace Nerith.Notification;

/// <summary>Messages that the desktop shows later. One id stands for one message.</summary>
public static class LocalNotification
{
    /// <summary>Asks for an id that is not in use.</summary>
    public const int NoId = -1;

    const int StaminaId = 0;

    /// <summary>
    /// Plans a message, which replaces the one with the same id, and returns the id. Nothing is planned for less than a
    /// second ahead.
    /// </summary>
    public static int ReserveNotification(string title, string text, int seconds, int id = NoId)
    {
        if (seconds < 1)
            return id;
        if (id == NoId)
            id = Enumerable.Range(StaminaId + 1, int.MaxValue - 1)
                .First(static free => Reminders.StateOf(free) == ReminderState.Unknown);
        Reminders.Plan(id, title, text, seconds);
        return id;
    }

    public static void CancelNotification(int id) => Reminders.Cancel(id);

    /// <summary>Plans the message that stamina is full; 0 seconds cancel it.</summary>
    public static void RemindOfFullStamina(int seconds)
    {
        if (seconds == 0)
            CancelNotification(StaminaId);
        else
            ReserveNotification(Environment.ApplicationTitle, "SPが全回復しました", seconds, StaminaId);
    }
}
