using System.Collections.Concurrent;
using System.Text;
using Google.Protobuf;
using Nerith.Networking;

namespace Nerith.Game.Tests;

/// <summary>Notes the calls of a running session, and answers those itself that a test has an answer for.</summary>
sealed class Wiretap
{
    public const string Refusal = "ただいま受け付けていません";

    readonly ConcurrentQueue<(string Path, byte[] Body)> calls = [];
    readonly ConcurrentDictionary<string, Func<IMessage>> answers = [];
    readonly ConcurrentDictionary<string, bool> refused = [], lost = [];

    public Wiretap(TestPlayer player)
    {
        var middleman = new Middleman(Environment.Server, async (answer, context) =>
        {
            var path = context.Request.Path.Value![1..];
            if (context.Request.Headers["X-APP-ENCRYPT-IV"] is [{ } iv])
                calls.Enqueue((path, Cipher.Decrypt(await answer.RequestMessage!.Content!.ReadAsByteArrayAsync(),
                    RequestKeys.ApiBodyKey, Encoding.ASCII.GetBytes(iv))));
            if (lost.TryRemove(path, out _))
            {
                context.Abort();
                return;
            }
            var own = Cipher.NewIv();
            if (refused.ContainsKey(path))
            {
                await Middleman.Forward(answer, context, [], ("X_RES_STATUS", "500"), ("X_ERROR_CODE", "7002"),
                    ("X_ERROR_MSG", Convert.ToBase64String(Encoding.UTF8.GetBytes(Refusal))));
                return;
            }
            await (answers.TryGetValue(path, out var make)
                ? Middleman.Forward(answer, context, Cipher.Encrypt(make().ToByteArray(), RequestKeys.ApiBodyKey, own),
                    ("X_ENCRYPT_IV", own), ("X_RES_STATUS", "200"))
                : Middleman.Forward(answer, context));
        });
        Environment.Server = middleman.Address;
        player.AtEnd(middleman.DisposeAsync);
    }

    public void Answer(string path, Func<IMessage> answer) => answers[path] = answer;

    public void Refuse(string path) => refused[path] = true;

    /// <summary>The next such call reaches the server, but its answer does not come back.</summary>
    public void LoseAnswer(string path) => lost[path] = true;

    public List<T> Sent<T>(string path) where T : IMessage<T>, new() =>
        [.. from call in calls where call.Path == path select new MessageParser<T>(static () => new()).ParseFrom(call.Body)];
}
