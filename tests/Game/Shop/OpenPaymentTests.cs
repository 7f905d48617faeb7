using System.Collections.Concurrent;
using Google.Protobuf;
using Nerith.Api.Paxora;
using Nerith.Networking;

namespace Nerith.Game.Tests.Dialogs;

/// <summary>What the check before every purchase does with a payment that is still open.</summary>
public sealed class OpenPaymentTests
{
    [Theory]
    [InlineData("none", 0, true, "check_transaction")]
    [InlineData("order", 0, true, "check_transaction delete_payment")]
    [InlineData("order", 1, false, "check_transaction")]    // open on another platform
    public async Task It_is_dropped_unless_it_belongs_to_another_platform(string status, int error, bool goesOn,
        string calls)
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        var open = new ResponseCheckTransaction { PaxoraType = "payment", PaxoraStatus = status, ErrorCode = error };
        var heard = new ConcurrentQueue<string>();
        var line = new Middleman(Session.Server.Address, (answer, context) =>
        {
            heard.Enqueue(Path.GetFileName(context.Request.Path.Value!));
            var iv = Cipher.NewIv();
            return heard.Count > 1 ? Middleman.Forward(answer, context)
                : Middleman.Forward(answer, context, Cipher.Encrypt(open.ToByteArray(), RequestKeys.ApiBodyKey, iv),
                    ("X_ENCRYPT_IV", iv));
        });
        player.AtEnd(line.DisposeAsync);
        Environment.Server = line.Address;

        var told = PaxoraPurchase.CommonProccess(ResStatusHandler.SimpleFailed, "test").ToLiveList();
        if (!goesOn)
        {
            await player.Read("別プラットフォーム");
            await player.Tap("btnOk");
        }
        await player.WaitFor(() => told.IsCompleted, "the check");
        Assert.Equal((goesOn ? 1 : 0, calls), (told.Count, string.Join(' ', heard)));
        await player.WaitForScene(goesOn ? Scenes.Active.Name : "Title");
    }
}
