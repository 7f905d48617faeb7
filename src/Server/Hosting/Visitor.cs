namespace Nerith.Server;

/// <summary>The device that makes a call. It may have no player yet.</summary>
/// <param name="Device">The secret by which the device is known.</param>
/// <param name="Iv">The vector of the request, for secrets that go back to the device.</param>
/// <param name="SentAt">When the call was made, in Unix seconds by the device's own clock.</param>
public sealed record Visitor(Realm Realm, string Device, string Iv, long SentAt)
{
    readonly Dictionary<string, object?> results = [];

    /// <summary>The address under which the device reaches the server; ends with "/".</summary>
    public string Root { get; init; } = "";

    /// <summary>The token with which the device claims to be logged in at the payment service.</summary>
    public string PaymentToken { get; init; } = "";

    public string Signature { get; init; } = "";

    /// <summary>The player whose device this is; the call fails if there is none.</summary>
    internal Player Player => Realm.ByCredential(Credential.Device, Device)
        ?? throw new GameError(ErrorCode.AccessUsersNotFound, "存在しないアカウントです。", ResStatusCode.NotExistUserAccess);

    internal bool HasSigned(string text) => Signature == Realm.Hash(FormattableString.Invariant($"{text}-{SentAt}"));

    /// <summary>
    /// The result of work that is too slow to keep all other calls waiting. The call is undone, the work runs beside
    /// other calls, and then the call starts over and finds the result. So the work must touch neither players nor the
    /// database.
    /// </summary>
    /// <param name="name">Names the result. It must hold all that the result depends on and that another call could
    /// change meanwhile.</param>
    internal T InBackground<T>(string name, Func<T> work) =>
        results.TryGetValue(name, out var result) ? (T)result! : throw new Postponement(() => results[name] = work());
}

/// <summary>Undoes a call until some work is done; see <see cref="Visitor.InBackground"/>.</summary>
sealed class Postponement(Action work) : Exception
{
    public Action Work => work;
}
