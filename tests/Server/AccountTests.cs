using Google.Protobuf;
using Nerith.Api.Alignment;
using Nerith.Api.Paxora;
using Nerith.Api.Regist;
using Nerith.Api.User;

namespace Nerith.Server.Tests;

public sealed class AccountTests : IDisposable
{
    const string Password = "Himitsu123";
    const ErrorCode Malformed = ErrorCode.RequestParameterIsIncomplete, Indecent = ErrorCode.ErrorWarningWord;

    readonly Testbed server = new();
    readonly Device device;

    public AccountTests() => device = server.NewPlayer();

    string UserCode => device.Read(static player => player.Realm.UserCodeOf(player));

    public void Dispose() => server.Dispose();

    [Theory]
    [InlineData("Himitsu1", true)]
    [InlineData("a", false)]
    [InlineData("Himitsu", false)]
    [InlineData("himitsu123", false)]
    [InlineData("Himitsu123\n", false)]
    [InlineData("Himitsu1234567890", false)]
    public void A_link_password_needs_capitals_small_letters_and_digits(string password, bool isTaken) =>
        Assert.Equal(isTaken, SetPassword(password) is null);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void After_a_few_wrong_passwords_a_user_code_rests_whether_it_is_real_or_not(bool isReal)
    {
        SetPassword(Password);
        var code = isReal ? UserCode : "0000-0000-0000-0000";
        for (var i = 0; i < GuessThrottle.Allowed; i++)
            Assert.Contains("違います", Connect(code, "Wrong1234")?.Message);
        Assert.Contains("しばらく", Connect(code, Password)?.Message);
        server.Now += GuessThrottle.Window;
        Assert.Equal(isReal, Connect(code, Password) is null);
    }

    [Fact]
    public void Full_width_letters_are_ordinary_ones_also_without_the_systems_library_for_languages() =>
        Assert.Equal("admin https:// 管理者", ProfileTexts.Narrow("ａｄｍｉｎ ｈｔｔｐｓ：／／ 管理者"));

    [Theory]
    [InlineData("set")]
    [InlineData("real")]
    [InlineData("false")]
    public void Every_password_is_hashed_in_the_background_also_for_a_false_user_code(string what)
    {
        var (path, request) = what == "set"
            ? ("api/user/set_alignment_password", (IMessage)new RequestSetAlignmentPassword { Password = Password })
            : ("api/alignment/connect_user", new RequestConnectUser { UserCode = what == "real" ? UserCode : "0", Password = Password });
        Assert.Throws<Postponement>(() => Operations.Run(path, device.Visit(), request.ToByteArray()));
    }

    [Fact]
    public async Task Work_in_the_background_keeps_nobody_waiting_and_its_call_counts_once()
    {
        var begun = new TaskCompletionSource();
        var mayEnd = new ManualResetEventSlim();
        var visitor = device.Visit();
        var slow = server.Dispatcher.Run(() =>
        {
            server.Database.Execute($"UPDATE players SET keys = keys + 1000");
            return visitor.InBackground("slow", () =>
            {
                begun.SetResult();
                return mayEnd.Wait(TimeSpan.FromMinutes(1));
            });
        });
        await begun.Task.ContinueWith(_ => Assert.Null(device.Refusal("user/get", new RequestGet())),
            TaskScheduler.Default);
        mayEnd.Set();
        Assert.True(await slow);
        Assert.Equal(1, server.Database.Value<int>($"SELECT keys / 1000 FROM players"));
    }

    [Theory]
    [InlineData("name", "ミラ>_<", null)]
    [InlineData("name", "👩\u200D🚀", null)]
    [InlineData("name", "", Malformed)]
    [InlineData("name", " 　", Malformed)]
    [InlineData("name", "私が管理者", Indecent)]
    [InlineData("name", "ＡＤＭＩＮ", Indecent)]
    [InlineData("name", "ミ\nラ", Indecent)]
    [InlineData("name", "\u202Eラミ", Indecent)]
    [InlineData("name", "<size=999>あ", Indecent)]
    [InlineData("nickname", "", null)]
    [InlineData("nickname", "admin", Indecent)]
    [InlineData("birthday", "2/29", null)]
    [InlineData("birthday", "2/30", Malformed)]
    [InlineData("birthday", "04/01", Malformed)]
    [InlineData("birthday", "99/99 <b>x", Malformed)]
    [InlineData("comment_id", 20, null)]
    [InlineData("comment_id", 21, Malformed)]
    [InlineData("word_id1", 25, null)]
    [InlineData("word_id1", 26, Malformed)]
    [InlineData("word_id2", -1, Malformed)]
    public void A_profile_takes_only_what_others_can_be_shown(string field, object value, ErrorCode? error)
    {
        var user = device.User;
        var wish = new RequestUpdate
        {
            Name = user.Name, TitleId = user.TitleId,
            FavoriteCharacterId = user.FavoriteCharacterId, FriendCharacterId = user.FriendCharacterId
        };
        RequestUpdate.Descriptor.FindFieldByName(field).Accessor.SetValue(wish, value);
        Assert.Equal(error, device.Refusal("user/update", wish)?.Code);
        Assert.Equal(error is null,
            value.Equals(UserData.Descriptor.FindFieldByName(field).Accessor.GetValue(device.User)));
    }

    [Fact]
    public void The_captain_does_not_stand_where_a_newcomers_tutorial_replaces_somebody()
    {
        var newcomer = new Device(server);
        Assert.Null(newcomer.Refusal("regist/create_smartphone", new RequestCreateSmartphone { Name = "ミナト" }));
        Assert.Equal([3, 2, 1, 7], newcomer.Read(static player => player.Decks.Take(4).Select(static row => row.CharacterId)));
    }

    [Fact]
    public void A_newcomer_with_a_forbidden_name_gets_the_usual_one()
    {
        var newcomer = new Device(server);
        Assert.Null(newcomer.Refusal("regist/create_smartphone", new RequestCreateSmartphone { Name = "Admin" }));
        Assert.Equal("リーダー", newcomer.User.Name);
    }

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0, 0)]
    [InlineData(1, 2)]
    [InlineData(37, 1L << 37)]
    [InlineData(38, 0)]
    [InlineData(65, 0)]
    public void Only_tutorials_that_exist_can_be_done(int flag, long flags)
    {
        Assert.Equal(flags == 0,
            device.Refusal("user/set_tutorial_flag", new RequestSetTutorialFlag { FlagNo = flag }) is not null);
        Assert.Equal(flags, device.User.TutorialFlags);
    }

    [Theory]
    [InlineData(100, 6, 999, 2400)]    // the last portion spills over
    [InlineData(100, 7, 100, 3000)]    // the seventh would bring nothing
    [InlineData(849, 2, 849, 3000)]
    [InlineData(848, 2, 999, 2800)]
    public void No_portion_of_stamina_is_sold_that_brings_nothing(int stamina, int count, int after, int crystals)
    {
        device.Change(player => player.User.Stamina.Stamina_ = stamina);
        device.Refusal("user/recover_stamina", new RequestRecoverStamina { Count = count });
        Assert.Equal((after, crystals), (device.User.Stamina.Stamina_, device.User.FreeCrystal));
    }

    [Fact]
    public void A_payment_that_was_never_opened_is_not_confirmed()
    {
        var payer = device.Visit(
            ) with { PaymentToken = device.Read(static player => player.State<PaymentLogins>().NewToken()) };
        Assert.Equal(ErrorCode.PaxoraGetPaymentFailed,
            device.Refusal("paxora/commit_transaction", new RequestCommitTransaction { PaymentIdForPaxora = "1" }, payer)?.Code);
    }

    [Fact]
    public async Task Two_devices_of_one_player_cannot_spend_the_same_crystals()
    {
        var second = new Device(server);
        device.Change(player =>
        {
            player.Realm.AddCredential(player, Credential.Device, second.Id);
            player.User.FreeCrystal = 3 * GameDefine.CRYSTAL_RECOVER_COST;
        });
        var spent = await Task.WhenAll(Enumerable.Range(0, 8).Select(turn => Task.Run(() =>
        {
            try
            {
                (turn % 2 == 0 ? device : second)
                    .Send("user/recover_stamina", new RequestRecoverStamina { Count = 1 }, visitor: null);
                return 1;
            }
            catch (GameError)
            {
                return 0;
            }
        })));
        Assert.Equal((3, 0), (spent.Sum(), device.User.FreeCrystal));
    }

    GameError? SetPassword(string password) =>
        device.Refusal("user/set_alignment_password", new RequestSetAlignmentPassword { Password = password });

    GameError? Connect(string code, string password) =>
        new Device(server)
            .Refusal("alignment/connect_user", new RequestConnectUser { UserCode = code, Password = password });
}
