using System.Security.Cryptography;
using System.Text;

namespace Nerith.Server;

/// <summary>
/// Lets every call take effect once. A device whose answer got lost asks again and is told the same; whoever sends an older
/// call once more is refused.
/// </summary>
sealed class Idempotency(Database database)
{
    /// <summary>How long a dialog may wait for its "retry". After that the player finds the outcome with the next login.</summary>
    const int KeptSeconds = 24 * 3600;

    /// <summary>How long a call is known by itself. Of older ones only the time stays up to which their device had sent them.</summary>
    public const int KnownSeconds = 7 * KeptSeconds;

    public byte[] Once(Visitor visitor, string path, Func<byte[]> answer)
    {
        var (device, call) = (Realm.Hash(visitor.Device), Derive("call", visitor, path));
        // Answers may hold secrets. Their key comes from the device's id, which the server never stores.
        var key = Derive("receipt", visitor, path);
        var (now, iv) = (visitor.Realm.Now, Encoding.UTF8.GetBytes(visitor.Iv));
        if (database.Value<bool>($"SELECT 1 FROM calls WHERE hash = {call}"))
            return database.Value<byte[]>($"SELECT body FROM receipts WHERE device = {device} AND call = {call}") is { } told
                ? Cipher.Decrypt(told, key, iv)
                : throw new GameError(ErrorCode.RequestParameterIsIncomplete, "このリクエストは処理済みです");

        var before = database.Changes;
        var body = answer();
        if (database.Changes == before)
            return body;
        // Only a call of that age can have been forgotten. To a server whose own clock was set back, every new call seems older than
        // those.
        if (visitor.SentAt < now - KnownSeconds
            && database.Value<bool>($"SELECT 1 FROM forgotten_calls WHERE device = {device} AND sent >= {visitor.SentAt}"))
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "リクエストが古すぎます。端末の日時を確認してください");
        Prune(now);
        // A call from a clock that is ahead is kept until its time has come, so that the device can be set right.
        var age = Math.Max(now, visitor.SentAt);
        database.Execute($"INSERT INTO calls (hash, device, sent, at) VALUES ({call}, {device}, {visitor.SentAt}, {age})");
        var secret = Cipher.Encrypt(body, key, visitor.Iv);
        database.Execute($"INSERT OR REPLACE INTO receipts (device, call, body, at) VALUES ({device}, {call}, {secret}, {now})");
        return body;
    }

    void Prune(long now)
    {
        database.Execute($"DELETE FROM receipts WHERE at < {now - KeptSeconds}");
        database.Execute($"""
            INSERT INTO forgotten_calls (device, sent) SELECT device, sent FROM calls WHERE at < {now - KnownSeconds}
            ON CONFLICT DO UPDATE SET sent = max(sent, excluded.sent)
            """);
        database.Execute($"DELETE FROM calls WHERE at < {now - KnownSeconds}");
    }

    /// <summary>
    /// All attempts of a call share its vector, under which its token is sealed. The token's text would not do: one token can be
    /// spelt in many ways.
    /// </summary>
    static byte[] Derive(string purpose, Visitor visitor, string path) =>
        HMACSHA256.HashData(Encoding.UTF8.GetBytes(visitor.Device), Encoding.UTF8.GetBytes($"{purpose} {visitor.Iv} {path}"));
}
