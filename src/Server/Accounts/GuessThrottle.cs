namespace Nerith.Server;

/// <summary>
/// Allows a few wrong passwords for each user code, real or not, and then none for a while. It is kept in memory,
/// because a refused call leaves no trace in the database. Any thread may ask.
/// </summary>
/// <param name="clock">Tells the present in Unix seconds.</param>
sealed class GuessThrottle(Func<long> clock)
{
    public const int Allowed = 5;

    public static readonly TimeSpan Window = TimeSpan.FromMinutes(15);

    readonly Lock gate = new();
    readonly List<(string Code, long At)> guesses = [];

    /// <summary>
    /// Whether the guess is right. It is counted before it is checked, so that many guesses at once gain nothing.
    /// </summary>
    public bool Try(string userCode, Func<bool> isRight)
    {
        var code = Realm.Hash(userCode);
        var now = clock();
        lock (gate)
        {
            guesses.RemoveAll(guess => guess.At + Window.TotalSeconds <= now);
            if (guesses.Count(guess => guess.Code == code) >= Allowed)
                throw new GameError(ErrorCode.UserAuthenticationError, "失敗が続いたため、しばらく時間をおいてからお試しください");
            guesses.Add((code, now));
        }
        if (!isRight())
            return false;
        lock (gate)
            guesses.RemoveAll(guess => guess.Code == code);
        return true;
    }
}
