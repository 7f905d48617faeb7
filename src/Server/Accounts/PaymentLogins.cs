namespace Nerith.Server;

/// <summary>The tokens that the payment service has given to a player's latest logins, hashed.</summary>
[State("payment logins")]
sealed class PaymentLogins
{
    /// <summary>Enough for all of a player's devices at once.</summary>
    const int Kept = 8;

    public List<string> Hashes { get; set; } = [];

    public string NewToken()
    {
        var token = Realm.NewSecret();
        Hashes = [.. Hashes.TakeLast(Kept - 1), Realm.Hash(token)];
        return token;
    }

    /// <summary>Fails for an unknown token, with a text by which the game knows that it must log in again.</summary>
    public void Check(string token)
    {
        if (!Hashes.Contains(Realm.Hash(token)))
            throw new GameError(ErrorCode.Error, Refusals.PaymentLoginExpired);
    }
}
