using Google.Protobuf;
using Microsoft.AspNetCore.Http;
using Nerith.Api.User;
using Nerith.Networking;
using static Nerith.Game.Tests.Middleman;

namespace Nerith.Game.Tests;

/// <summary>Whatever happens to an answer on its way, the player is told, and nothing of it is used.</summary>
public sealed class BadAnswerTests
{
    const string Zeros = "0000000000000000";
    const string Unreadable = "Code:4001", Headless = "Code:4000", Unknown = "エラーが発生しました\nタイトルに戻ります。";
    const string TooLate = "接続がタイムアウトしました", Unstable = "通信状態が不安定です";

    static readonly Dictionary<string, (string Dialog, Func<HttpResponseMessage, HttpContext, Task> Pass)> spoiled = new()
    {
        ["cut body"] =
            (Unreadable, async (answer, context) => await Forward(answer, context, (await answer.Content.ReadAsByteArrayAsync())[..^5])),
        ["wrong vector"] = (Unreadable, (answer, context) => Forward(answer, context, null, ("X_ENCRYPT_IV", Flipped(answer)))),
        ["wrong key"] = (Unreadable, Body([8, 1], RequestKeys.ApiHeaderReqKey)),
        ["no vector"] = (Unreadable, Header("X_ENCRYPT_IV", null)),
        ["another message"] = (Unreadable,
            Body(new Api.Env.ResponseGetUrl { AppVersion = "1", MasterdataVersion = 2 }.ToByteArray(), RequestKeys.ApiBodyKey)),
        ["no time"] = (Headless, Header("X_TIMESTAMP", null)),
        ["no status"] = (Headless, Header("X_RES_STATUS", null)),
        ["two statuses"] = (Headless, Header("X_RES_STATUS", "200|500")),
        ["status in words"] = (Headless, Header("X_RES_STATUS", "fine")),
        ["404"] = (Unknown, Status(404)),
        ["500"] = (Unknown, Status(500)),
        ["broken off"] = (Unstable, (_, context) => Task.Run(context.Abort)),
        ["too late"] = (TooLate, (_, context) => Task.Delay(Timeout.Infinite, context.RequestAborted)),
        ["endless trickle"] = (TooLate, async (_, context) =>
        {
            for (; ; await Task.Delay(20, context.RequestAborted))
                await context.Response.Body.WriteAsync(new byte[1], context.RequestAborted);
        }),
        ["unknown status"] = ("4711", Header("X_RES_STATUS", "4711")),
        ["refusal"] = ("足りません", (answer, context) => Forward(answer, context, [],
            ("X_RES_STATUS", "500"), ("X_ERROR_CODE", "7002"), ("X_ERROR_MSG", Convert.ToBase64String("足りません"u8))))
    };

    public static TheoryData<string> Spoiled => [.. spoiled.Keys];

    [Theory, MemberData(nameof(Spoiled))]
    public async Task A_spoiled_answer_ends_in_its_dialog_and_is_not_delivered(string what)
    {
        var (dialog, pass) = spoiled[what];
        await using var player = await Session.LoggedIn();
        player.Patience = 600;
        var line = new Middleman(Session.Server.Address, pass);
        player.AtEnd(line.DisposeAsync);
        Environment.Server = line.Address;
        var request = new RequestObject<ResponseGet>(line.Address + "api/user/get", new RequestGet(), ResponseGet.Parser,
            timeoutSec: dialog == TooLate ? 0.2 : 60, attempts: 2);
        var isDelivered = false;
        using var waiting = request.Subscribe(_ => isDelivered = true);
        await player.Read(dialog);
        Assert.False(isDelivered);
        Assert.Null(request.Response);
    }

    static Func<HttpResponseMessage, HttpContext, Task> Header(string name, string? value) =>
        (answer, context) => Forward(answer, context, null, (name, value));

    static Func<HttpResponseMessage, HttpContext, Task> Body(byte[] plain, byte[] key) =>
        (answer, context) => Forward(answer, context, Cipher.Encrypt(plain, key, Zeros), ("X_ENCRYPT_IV", Zeros));

    static Func<HttpResponseMessage, HttpContext, Task> Status(int status) =>
        (_, context) => Task.FromResult(context.Response.StatusCode = status);

    static string Flipped(HttpResponseMessage answer) =>
        string.Concat(answer.Headers.GetValues("X_ENCRYPT_IV").Single().Select(static letter => (char)(letter ^ 1)));
}
