/*
 * Runs a real server in a temporary folder and sends it repeated, forged, oversized and foreign
 * calls over HTTP. Before a test starts, InitializeAsync launches the server and registers this
 * test's device, so an account exists from the outset. Make enciphers a message and seals its
 * headers into a Call, Send posts it and deciphers the reply, and Ask does both and parses the
 * body. A test that needs to tamper with a call or repeat it keeps the Call between Make and Send.
 * Time comes from a clock that the tests move by hand.
 */
using System.Net;
using System.Text;
using Google.Protobuf;
using Nerith.Api.Paxora;
using Nerith.Api.Regist;
using Nerith.Api.User;
using Nerith.Server;

namespace Nerith.Game.Tests;

/// <summary>What the server does with calls that no honest game would send.</summary>
public sealed class HostileCallTests : IAsyncLifetime
{
    sealed class HandClock : TimeProvider
    {
        /// <summary>
        /// Starts at the same second that Make writes into the request token, and stands still
        /// until a test moves it.
        /// </summary>
        public DateTimeOffset Now { get; set; } = DateTimeOffset.FromUnixTimeSeconds(1_800_000_000);

        public override DateTimeOffset GetUtcNow() => Now;
    }

    /// <summary>
    /// A call that is ready but not yet sent. Its headers can be changed in place, and a copy made
    /// by "with" shares the same dictionary.
    /// </summary>
    sealed record Call(string Path, byte[] Body, Dictionary<string, string> Headers);

    /// <summary>
    /// xUnit builds a new instance for each test case, so folder, device, clock and account are not
    /// shared between cases.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory("server").FullName, device = Guid.NewGuid().ToString();
    readonly HttpClient http = new();
    readonly HandClock clock = new();
    GameServer server = null!;
    string userCode = "";

    string DatabaseFile => Path.Combine(folder, "players.db");

    public async Task InitializeAsync()
    {
        // The server must be up before Register, which reads its address through Send.
        server = await GameServer.Start(new ServerOptions(folder, DatabaseFile, Clock: clock));
        userCode = await Register();
    }

    public async Task DisposeAsync()
    {
        http.Dispose();
        // The server goes before the folder, because its database lies there and is open while it
        // runs.
        await server.DisposeAsync();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task A_call_that_is_sent_again_never_pays_again()
    {
        // The same Call object is sent each time, so IV, tokens and body are identical; a second
        // Make would be a new call and not a repeat.
        var (before, first) = (await User(), Make("user/recover_stamina", new RequestRecoverStamina { Count = 1 }));
        var answer = await Send(first);
        Assert.Equal(answer.Body, (await Send(first)).Body);

        // A blank changes a token's text and not its meaning.
        first.Headers["X-APP-REQ-TOKEN"] = first.Headers["X-APP-REQ-TOKEN"].Insert(4, " ");
        Assert.Equal(answer.Body, (await Send(first)).Body);

        await Send(Make("user/recover_stamina", new RequestRecoverStamina { Count = 2 }));
        // Once a newer call of the device has gone through, the older one is refused instead of
        // being answered from memory.
        Assert.Equal(ErrorCode.RequestParameterIsIncomplete, (await Send(first)).Error);
        // Counts 1 and 2 are paid once each, 300 crystals together, although the first call went
        // out four times.
        Assert.Equal(before.FreeCrystal - 300, (await User()).FreeCrystal);
    }

    [Fact]
    public async Task A_secret_is_told_again_to_its_device_but_is_not_stored_readably_or_for_long()
    {
        var call = Make("paxora/create_user", new RequestCreateUser());
        var password = ResponseCreateUser.Parser.ParseFrom((await Send(call)).Body).ExPassword;
        Assert.Equal(password, ResponseCreateUser.Parser.ParseFrom((await Send(call)).Body).ExPassword);
        // The lock is nobody else's to open, and holds nothing.
        var stored = string.Concat(Directory.GetFiles(folder).Where(file => new FileInfo(file).Length > 0).Select(ReadWhileOpen));
        // Finding the user code shows that the search does reach the stored data; without it, the
        // next check would also pass on unreadable or missing files.
        Assert.Contains(userCode, stored, StringComparison.Ordinal);
        Assert.All([password, device], secret => Assert.DoesNotContain(secret, stored, StringComparison.Ordinal));

        // This device sends nothing newer here, so the refusal below comes from the age of the
        // call and not from a later one, as it does in the test above.
        clock.Now += TimeSpan.FromDays(2);
        await Send(Make("regist/create_smartphone", new RequestCreateSmartphone(), "another device"));
        Assert.Equal(ErrorCode.RequestParameterIsIncomplete, (await Send(call)).Error);
    }

    [Fact]
    public async Task A_device_that_registers_twice_keeps_its_account()
    {
        // The flag marks the account: a fresh one would not have it. Flag 37 also needs 64 bits,
        // since 1 << 37 on an int would wrap to 1 << 5, which is 32.
        await Send(Make("user/set_tutorial_flag", new RequestSetTutorialFlag { FlagNo = 37 }));
        Assert.Equal(userCode, await Register());
        Assert.Equal(1L << 37, (await User()).TutorialFlags);
    }

    [Fact]
    public async Task Payments_need_the_token_of_the_payment_service()
    {
        // The password is exchanged for an access token, and only that token opens the payment
        // call; the password itself is refused just like an empty header.
        var password = (await Ask("paxora/create_user", new RequestCreateUser(), ResponseCreateUser.Parser)).ExPassword;
        var login = await Ask("paxora/get_access_token", new RequestGetAccessToken { ExPassword = password },
            ResponseGetAccessToken.Parser);
        (string, ErrorCode)[] tokens = [("", ErrorCode.Error), (password, ErrorCode.Error), (login.PaxoraAccessToken, ErrorCode.None)];
        foreach (var (token, error) in tokens)
        {
            var call = Make("paxora/check_transaction", new RequestCheckTransaction());
            call.Headers["Paxora-ACCESS-TOKEN"] = token;
            Assert.Equal(error, (await Send(call)).Error);
        }
    }

    [Fact]
    public async Task An_account_without_a_password_answers_like_one_that_does_not_exist()
    {
        // The first code belongs to the account made in InitializeAsync, which never got a
        // password. Both must give the same error, or a stranger could find out which codes exist.
        foreach (var code in (string[])[userCode, "0000-0000-0000-0000"])
        {
            var call = Make("alignment/connect_user", new Api.Alignment.RequestConnectUser { UserCode = code }, "a stranger");
            Assert.Equal(ErrorCode.UserAuthenticationError, (await Send(call)).Error);
        }
    }

    [Theory]
    [InlineData("X-APP-HUID-TOKEN", "")]
    [InlineData("X-APP-HUID-TOKEN", "no Base64")]
    [InlineData("X-APP-REQ-TOKEN", "")]
    [InlineData("X-APP-ENCRYPT-IV", "short")]
    public async Task A_call_with_a_forged_header_is_nobodys(string header, string value)
    {
        var call = Make("regist/create_smartphone", new RequestCreateSmartphone());
        // Only one header is replaced after Make, so the rest of the call stays valid and the
        // refusal is due to that header.
        call.Headers[header] = value;
        Assert.Equal(ErrorCode.UserAuthenticationError, (await Send(call)).Error);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(16)]
    [InlineData(100_000)]
    public async Task A_body_that_was_never_enciphered_changes_nothing(int length)
    {
        var before = await User();
        // The headers stay valid and only the body is replaced. The exact error is left open, but
        // the user data must be equal field by field afterwards.
        var call = Make("user/recover_stamina", new RequestRecoverStamina { Count = 1 }) with { Body = [.. Enumerable.Repeat((byte)8, length)] };
        Assert.NotEqual(ErrorCode.None, (await Send(call)).Error);
        Assert.Equal(before, await User());
    }

    [Fact]
    public async Task A_body_without_end_is_cut_off_and_a_device_without_an_account_is_told_so()
    {
        // One mebibyte is over the limit, while the 100,000 bytes of the test above still get a
        // regular answer.
        var endless = Make("user/get", new RequestGet()) with { Body = new byte[1 << 20] };
        // The line may be cut before the reason has come through.
        var refusal = await Assert.ThrowsAsync<HttpRequestException>(() => Send(endless));
        // The status is null if the connection broke before a response arrived, and 413 if the
        // response got through.
        Assert.True(refusal.StatusCode is null or HttpStatusCode.RequestEntityTooLarge);
        Assert.Equal(ErrorCode.AccessUsersNotFound, (await Send(Make("user/get", new RequestGet(), "a stranger"))).Error);
    }

    /// <summary>
    /// The names have 12 and 13 characters, so the limit lies between them. The other two refusals
    /// come from title 2 and character 54, which a new player does not own.
    /// </summary>
    [Theory]
    [InlineData("じゅうにもじのなまえです", 1, 2, ErrorCode.None)]
    [InlineData("じゅうさんもじのなまえです", 1, 1, ErrorCode.RequestParameterIsIncomplete)]
    [InlineData("ミラ", 2, 1, ErrorCode.InvalidInventoryOperation)]
    [InlineData("ミラ", 1, 54, ErrorCode.InvalidInventoryOperation)]
    public async Task A_profile_shows_only_what_the_player_has(string name, int title, int helper, ErrorCode error)
    {
        var wish = new RequestUpdate { Name = name, TitleId = title, FavoriteCharacterId = 1, FriendCharacterId = helper };
        Assert.Equal(error, (await Send(Make("user/update", wish))).Error);
        // A refused update must leave the name alone too, even where only the title or the helper
        // was wrong.
        Assert.Equal(error == ErrorCode.None, (await User()).Name == name);
    }

    [Theory]
    [InlineData("files/catalog", HttpStatusCode.OK)]
    [InlineData("files/catalog/", HttpStatusCode.NotFound)]
    [InlineData("files/", HttpStatusCode.NotFound)]
    [InlineData("webview/", HttpStatusCode.OK)]
    public async Task A_file_is_no_folder(string path, HttpStatusCode status)
    {
        // An empty file is enough, as only the status is checked. The server offers this folder
        // under files/.
        File.WriteAllText(Path.Combine(folder, "catalog"), "");
        using var answer = await http.GetAsync(server.Address + path);
        Assert.Equal(status, answer.StatusCode);
    }

    [Fact]
    public async Task A_clock_that_goes_back_takes_no_stamina()
    {
        // Reading the stamina first fixes a time on the server; the next reading then sees an hour
        // less than nothing gone by, which must not be subtracted.
        var stamina = (await User()).Stamina.Stamina_;
        clock.Now -= TimeSpan.FromHours(1);
        Assert.Equal(stamina, (await User()).Stamina.Stamina_);
    }

    async Task<string> Register() =>
        (await Ask("regist/create_smartphone", new RequestCreateSmartphone(), ResponseCreateSmartphone.Parser)).UserCode;

    async Task<UserData> User() => (await Ask("user/get", new RequestGet(), ResponseGet.Parser)).UserData;

    /// <summary>
    /// Drops the error code, so a refusal with an empty body parses into a message of default
    /// values. Tests that expect a refusal use Send.
    /// </summary>
    async Task<T> Ask<T>(string path, IMessage body, MessageParser<T> answer) where T : IMessage<T> =>
        answer.ParseFrom((await Send(Make(path, body))).Body);

    /// <summary>
    /// Body and both tokens are enciphered with one IV, which travels in its own header, but each
    /// with its own key. Without "from" the call comes from this test's device. The time in the
    /// token is fixed and does not follow the clock.
    /// </summary>
    Call Make(string path, IMessage body, string? from = null)
    {
        var (keys, iv) = (Deployment.Current, Cipher.NewIv());
        return new(path, Cipher.Encrypt(body.ToByteArray(), keys.ApiBodyKey, iv), new()
        {
            ["X-APP-ENCRYPT-IV"] = iv,
            ["X-APP-HUID-TOKEN"] = Cipher.Seal(from ?? device, keys.ApiHeaderHuidKey, iv),
            ["X-APP-REQ-TOKEN"] = Cipher.Seal($"{path},1800000000", keys.ApiHeaderReqKey, iv)
        });
    }

    async Task<(ErrorCode Error, byte[] Body)> Send(Call call)
    {
        using var request = new HttpRequestMessage(HttpMethod.Post, $"{server.Address}api/{call.Path}");
        request.Content = new ByteArrayContent(call.Body);
        // Skipping validation lets forged values, such as an empty token, reach the server instead
        // of failing in the client.
        foreach (var (name, value) in call.Headers)
            request.Headers.TryAddWithoutValidation(name, value);
        // The server reports its own refusals in X_ERROR_CODE under a successful HTTP status, so
        // an exception here means that HTTP itself failed.
        using var answer = (await http.SendAsync(request)).EnsureSuccessStatusCode();
        var iv = Encoding.ASCII.GetBytes(Header("X_ENCRYPT_IV") ?? "");
        var body = Cipher.Decrypt(await answer.Content.ReadAsByteArrayAsync(), Deployment.Current.ApiBodyKey, iv);
        return ((ErrorCode)Header("X_ERROR_CODE").ToInt(0), body);

        string? Header(string name) => answer.Headers.TryGetValues(name, out var values) ? values.Single() : null;
    }

    static string ReadWhileOpen(string file)
    {
        // The server still has the files open, hence the shared access. Latin-1 turns each byte
        // into one character, so ASCII text can be found inside binary data.
        using var reader = new StreamReader(File.Open(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite), Encoding.Latin1);
        return reader.ReadToEnd();
    }
}
