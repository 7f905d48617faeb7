using Nerith.Api.Alignment;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Game.Tests;

public sealed class LinkingTests
{
    const string Password = "Miravale2026";

    static (string, string, string) Identity =>
        (UID.GetUID(), Instance.GetString(ePlayerPrefsType.UserCode), Instance.GetString(ePlayerPrefsType.PaxoraCode));

    [Fact]
    public async Task An_account_moves_to_a_second_device_and_failures_change_nothing()
    {
        await using var player = await Session.AtHome(static account => account.User.Money = 123_456);
        var (first, firstDevice, userCode) = (Identity, DataFolder.Path, Instance.GetString(ePlayerPrefsType.UserCode));
        await player.Tap("menuButton");
        await player.Tap("supportButton");
        await player.Screenshot("shop/support");
        await player.Tap("cancelButton");
        await player.Tap("accountButton");
        await player.Screenshot("shop/linking");
        await player.Tap("passwordSetButton");
        await player.Type(Password, "passwordInputField");
        await player.Tap("confirmInputField");
        await player.Read("連携パスワード（再入力）を入力してください");
        await player.Screenshot("shop/linking-password");
        await player.Type(Password);
        await player.Tap("setButton");
        await player.Confirm(userCode);
        MainCanvas.AddSerialInputView();
        await player.Type("ABC123", "serialInputField");
        await player.Screenshot("shop/serial");
        await player.Tap("okButton");
        await player.Confirm("シリアルコードはありません");

        player.Restart();
        DataFolder.Use(Path.Combine(firstDevice, "second"));
        await player.BeRegular();
        var second = Identity;
        var server = Environment.Server;
        await player.StartGame();
        MainCanvas.AddAccountCoop();
        await player.Tap("passwordInputButton");
        await player.Type(userCode, "iDInputField");
        await player.Type(Password[..^1], "passwordInputField");
        await player.Screenshot("shop/linking-input");
        await player.Tap("setButton");
        await player.Confirm("IDまたはパスワードが違います");

        await player.Tap("passwordInputField");
        await player.Press(Key.End);
        await player.Type(Password[^1..]);
        new Wiretap(player).Answer("api/alignment/connect_user",
            static () => new ResponseConnectUser { HuidToken = "AAAA", PaxoraPassword = "x" });
        await player.Tap("setButton");
        await player.Confirm("この端末のデータは変更されていません");
        Environment.Server = server;
        await player.Tap("setButton");
        await player.Confirm("本当によろしいですか？", "btnCancel");
        Assert.Equal(second, Identity);

        await player.Tap("setButton");
        await player.Confirm("本当によろしいですか？");
        await player.Confirm("データ連携を完了しました");
        await player.WaitForTitle();
        Assert.Equal((userCode, 123_456), (Identity.Item2, await MoneyAfterLogin(player)));

        player.Restart();
        DataFolder.Use(firstDevice);
        Assert.Equal((first, 123_456), (Identity, await MoneyAfterLogin(player)));
    }

    static async Task<int> MoneyAfterLogin(TestPlayer player)
    {
        await player.WaitFor(Paxora.PaxoraToken(), "the login at the payment service");
        return (await player.WaitFor(API.UserGet())).Response.UserData.Money;
    }

    [Theory]
    [InlineData("", "", "不備")]
    [InlineData("", "Abcdefg1", "連携パスワードを入力")]
    [InlineData("Abcdefg1", "Abcdefg2", "一致していません")]
    [InlineData("Abcdefgh", "Abcdefgh", "不備")]
    public void The_player_is_told_what_is_wrong_with_a_password(string password, string again, string notice) =>
        Assert.Contains(notice, AccountPasswordSettingPresenter.CheckPassword(password, again));
}
