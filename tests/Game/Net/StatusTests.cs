/*
 * Checks how the game explains failed calls and what state it is in afterwards. Most tests log in
 * first and then put a Middleman in front of the server, which replaces an answer, drops it or
 * looks at the request. RefuseInventories makes the usual refusal: it affects only
 * user/get_inventories, which the login itself also calls, so it must come after the login. The
 * popup test needs no server and calls ErrorHandler directly.
 */
using System.Text;
using Nerith.Networking;
using Nerith.UI;

namespace Nerith.Game.Tests;

/// <summary>What the player reads when the server refuses a call, and where the answer to the dialog leads.</summary>
public sealed class StatusTests
{
    /// <summary>
    /// Words stands for any text from the server; where a case expects something else, the game
    /// uses its own text.
    /// </summary>
    const string Words = "サーバーの言葉", StaleToken = "Authenticate Paxora access token was failed";

    /// <summary>
    /// The status chooses the dialog, and under 500 the code and message refine it. Code 500 shows
    /// the server's words, for example, but with the message in StaleToken it asks for a new login.
    /// Status 4500 has no text of its own and shows its number.
    /// </summary>
    [Theory]
    [InlineData(500, 7002, Words, "7002", Words)]
    [InlineData(500, 500, Words, "500", Words)]
    [InlineData(500, 5000, Words, "空き容量不足", "1.0 MB の空き容量が必要です")]
    [InlineData(500, 500, StaleToken, "アカウント", "再ログインが必要です")]
    [InlineData(500, 9104, Words, "アカウント", "再ログインが必要です")]
    [InlineData(1000, 0, Words, "メンテナンス", Words)]
    [InlineData(1001, 0, Words, "アカウント", "アカウントが停止されています")]
    [InlineData(1002, 0, Words, "アプリ更新", "ストアに新しいアプリバージョンが存在します")]
    [InlineData(1003, 0, Words, "データアップデート", "ゲームデータが更新されました")]
    [InlineData(2001, 0, Words, "エラー", Words)]
    [InlineData(3000, 10003, Words, "ユーザーエラー", "存在しないアカウントです。")]
    [InlineData(4500, 0, Words, "4500", "Code:4500")]
    public async Task A_refusal_is_explained_delivers_nothing_and_ends_the_login(
        int status, int code, string message, string title, string text)
    {
        await using var player = await Session.LoggedIn();
        var browser = Device.Browser;
        Device.Browser = static _ => { };
        player.AtEnd(() =>
        {
            Device.Browser = browser;
            return ValueTask.CompletedTask;
        });
        RefuseInventories(player, status, code, message);
        var isDelivered = false;
        API.UserGetInventories().Subscribe(_ => isDelivered = true);
        await player.Read(title);
        await player.Read(text);
        // The call still counts as running while the dialog waits for its answer.
        Assert.True(API.IsRunning);

        await player.Tap("btnOk");
        await player.WaitForScene("Title");
        // The way back to the title drops both the loaded user and the access token, and the
        // subscriber never gets a value.
        Assert.Equal((false, false, ""), (isDelivered, LocalUser.Instance.Loaded, Paxora.PaxoraAccessToken));
    }

    [Fact]
    public async Task A_call_that_is_tried_once_fails_at_once_while_the_dialog_is_still_open()
    {
        await using var player = await Session.LoggedIn();
        // Each request reaches the server, but its answer is dropped with the connection.
        var line = new Middleman(Session.Server.Address, (_, context) => Task.Run(context.Abort));
        player.AtEnd(line.DisposeAsync);
        Environment.Server = line.Address;
        Result? ending = null;
        API.WeaponLock(1, true).Subscribe(static _ => { }, result => ending = result);
        await player.Read("通信に失敗しました");
        // Nobody has tapped the dialog, yet the call has already ended. If it had not, ending
        // would be null, and Assert.True fails on null too.
        Assert.True(ending?.IsFailure);
    }

    [Fact]
    public async Task A_refusal_ends_the_quest_that_repeats_by_itself()
    {
        await using var player = await Session.LoggedIn();
        QuestUtility.StartAutoQuest(3);
        // A header that reports success must neither stop the repetition nor open a dialog; only
        // the real refusal below brings the count from 3 to 0.
        ResStatusHandler.SimpleFailed(new ResponseHeader((int)ResStatusCode.Success));
        Assert.Equal((3, 0), (ResumeSettings.Instance.remainAutoQuestTimes.Value, Dialog.Instance.DialogCount));

        RefuseInventories(player, 500, 7000, Words);
        API.UserGetInventories().Subscribe();
        await player.Read(Words);
        await player.Read("オート周回を終了します");
        Assert.Equal(0, ResumeSettings.Instance.remainAutoQuestTimes.Value);
    }

    [Fact]
    public async Task The_end_of_a_battle_carries_its_own_signature_whatever_waits_before_it()
    {
        await using var player = await Session.LoggedIn();
        var signed = new List<string?>();
        // The text that each kind of call signs: nothing for a plain one, and for the battle its
        // code, deck power, damage 850, a list of zeros and seed 77.
        string[] texts = ["", $"code-{CharaMenuUtility.DeckPower(1)}-850-0,0,0-77"];
        var line = new Middleman(Session.Server.Address, (answer, context) =>
        {
            var headers = context.Request.Headers;
            // The signature also covers the time, which is the part after the comma in the sealed
            // token. A plain call thus signs "-" followed by the time.
            var time = Cipher.Open(headers["X-APP-REQ-TOKEN"]!, RequestKeys.ApiHeaderReqKey, headers["X-APP-ENCRYPT-IV"]!).Split(',')[1];
            // A signature that fits neither text is recorded as null and fails the comparison at
            // the end.
            signed.Add(texts.FirstOrDefault(text => HTTPRequestUtil.SigToSHA256($"{text}-{time}") == headers["X-APP-REQ-SIG"]));
            return Middleman.Forward(answer, context);
        });
        player.AtEnd(line.DisposeAsync);
        Environment.Server = line.Address;
        API.UserGet().Subscribe();
        // Queued between two plain calls, so a signature kept in shared state would show up on a
        // neighbour. Whether the server accepts this battle does not matter.
        API.RaidEnd(endType: 1, damage: 850, deckNo: 1, "code", seed: 77).Failed(static _ => { }).Subscribe();
        await player.WaitFor(API.UserGet());
        Assert.Equal(["", texts[1], ""], signed);
    }

    [Fact]
    public async Task A_popup_hides_the_loading_screen_until_it_is_answered()
    {
        await using var player = await Session.Offline();
        // Both are shown beforehand, so the last check can tell that the popup restores them and
        // does not just leave them off.
        Loading.Instance.Show(LoadingType.Connecting);
        TouchGuard.Show();
        var answers = new List<string>();
        ErrorHandler.WaitSelection(ErrorCode.ConnectionTimeout, "はい", () => answers.Add("yes"), "いいえ", () => answers.Add("no"));
        await player.Read("接続がタイムアウトしました");
        Assert.False(Loading.IsShown);

        await player.Tap("btnNegative");
        await player.WaitUntilGone("btnNegative");
        Assert.Equal(["no"], answers);
        Assert.Equal((true, true, 0), (Loading.IsShown, TouchGuard.IsShown, PopupManager.StackCount.CurrentValue));
    }

    static void RefuseInventories(TestPlayer player, int status, int code, string message)
    {
        // The empty array gives an empty body, where null would pass on the server's. Forward sets
        // these headers after copying the server's, so they win. The message is Base64 because
        // Japanese text does not fit into a plain header.
        var line = new Middleman(Session.Server.Address, (answer, context) => context.Request.Path == "/api/user/get_inventories"
            ? Middleman.Forward(answer, context, [], ("X_RES_STATUS", $"{status}"), ("X_ERROR_CODE", $"{code}"),
                ("X_ERROR_MSG", Convert.ToBase64String(Encoding.UTF8.GetBytes(message))))
            : Middleman.Forward(answer, context));
        player.AtEnd(line.DisposeAsync);
        Environment.Server = line.Address;
    }
}
