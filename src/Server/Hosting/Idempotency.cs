using System.Security.Cryptography;
using System.Text;

namespace Nerith.Server;

/// <summary>
/// Lets every call take effect once. A device whose answer got lost sends the call again and gets the same answer; an
/// older call that is sent again is refused.
/// </summary>
sealed class Idempotency(Database database)
{
    /// <summary>
    /// How long an answer is kept. A player who leaves a "retry" dialog open for longer finds the outcome with the next
    /// login.
    /// </summary>
    const int KeptSeconds = 24 * 3600;

    /// <summary>
    /// How long a call's id is kept, so that a repeated call is refused. After that, only the time of the device's
    /// latest forgotten call remains, and calls that were not sent later than that are refused.
    /// </summary>
    public const int KnownSeconds = 7 * KeptSeconds;

    public byte[] Once(Visitor visitor, string path, Func<byte[]> answer)
    {
        var device = Realm.Hash(visitor.Device);
        var call = Derive("call", visitor, path);
        // Answers may hold secrets. Their key comes from the device's id, which the server never stores.
        var key = Derive("receipt", visitor, path);
        var now = visitor.Realm.Now;
        var iv = Encoding.UTF8.GetBytes(visitor.Iv);
        if (database.Value<bool>($"SELECT 1 FROM calls WHERE hash = {call}"))
            return database.Value<byte[]>($"SELECT body FROM receipts WHERE device = {device} AND call = {call}") is { } told
                ? Cipher.Decrypt(told, key, iv)
                : throw new GameError(ErrorCode.RequestParameterIsIncomplete, "このリクエストは処理済みです");

        var before = database.Changes;
        var body = answer();
        if (database.Changes == before)
            return body;
        // Only a call older than that can have been forgotten. Without this condition, a machine whose clock was set
        // back would have all its new calls refused, as they seem older than the forgotten ones.
        if (visitor.SentAt < now - KnownSeconds
            && database.Value<bool>($"SELECT 1 FROM forgotten_calls WHERE device = {device} AND sent >= {visitor.SentAt}"))
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "リクエストが古すぎます。端末の日時を確認してください");
        Prune(now);
        // A call from a clock that is ahead is remembered until its own time has passed, so that the device's clock can
        // be set right.
        var age = Math.Max(now, visitor.SentAt);
        database.Execute(
            $"INSERT INTO calls (hash, device, sent, at) VALUES ({call}, {device}, {visitor.SentAt}, {age})");
        var secret = Cipher.Encrypt(body, key, visitor.Iv);
        database.Execute(
            $"INSERT OR REPLACE INTO receipts (device, call, body, at) VALUES ({device}, {call}, {secret}, {now})");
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
    /// A key or a name for one call of a device. All attempts of a call share its vector, with which its token is
    /// sealed. The token's text would not do, because one token can be spelt in many ways.
    /// </summary>
    static byte[] Derive(string purpose, Visitor visitor, string path) =>
        HMACSHA256.HashData(Encoding.UTF8.GetBytes(visitor.Device),
            Encoding.UTF8.GetBytes($"{purpose} {visitor.Iv} {path}"));
}
