namespace Nerith.Game.Tests.Dialogs;

public sealed class CommonDialogSheet() : DialogSheet("common", isLoggedIn: false)
{
    const string Maintenance = "ただいまメンテナンスを実施しています。<CR>終了予定：12月27日 17:00<CR>ご不便をおかけし、申し訳ございません。";

    protected override IEnumerable<Row> Table =>
    [
        Show("yes-no", dialog => dialog.AddYesNoDialog("編成の保存", "編成が変更されています。\n保存してクエストに出発しますか？", "出発する", "キャンセル")),
        Show("confirm", dialog => dialog.NoDiskSpaceDialog()),
        Show("maintenance", dialog => dialog.AddMaintenanceYesNoDialog("メンテナンス", Maintenance, "O K", "お知らせへ")),
        Show("limited-shop", dialog => dialog.AddOpenLimitedShopDialog("", "限定ショップが 60 分間オープンします。\nのぞいてみますか？", "", "")),
        Show("data-download", dialog => dialog.AddYesNoDownloadDialog("データダウンロード", "ボイスデータ（48.2 MB）をダウンロードします。\nよろしいですか？", "はい", "いいえ")),
        Show("long-text", dialog => dialog.AddScrollConfirmDialog("メンテナンスのお知らせ", string.Join("\n\n", Enumerable.Repeat(Maintenance, 5)))),
        Show("choices", dialog => dialog.Ask<ThreeChoiceDialogPresenter>(Dialog.PATH_DIALOG_THREE_CHOICE_DIALOG,
            choice => choice.OnAwake("行き先の選択", "どこへ向かいますか？", "メインクエスト", "ダンジョン", "タワー"))),
        Show("fixed-yes-no", dialog => dialog.Ask<YesNoDialogPresenter>(UnusedDialogs.PATH_DIALOG_YES_NO,
            question => question.OnAwake("編成の保存", "編成が変更されています。\n保存しますか？", "保存する", "戻る"))),
        Show("fixed-yes-no-close", dialog => dialog.Ask<YesNoCloseDialogPresenter>(UnusedDialogs.PATH_DIALOG_YES_NO_CLOSE,
            question => question.OnAwake("編成の保存", "編成が変更されています。\n保存しますか？", "保存する", "保存しない"))),
        Show("fixed-message", dialog => dialog.Ask<YesNoMsgDialogPresenter>(UnusedDialogs.PATH_DIALOG_YES_NO_MSG,
            question => question.OnAwake("この編成で出発しますか？", "はい", "いいえ", null))),
        Show("fixed-confirm", dialog => dialog.Ask<ConfirmDialogPresenter>(UnusedDialogs.PATH_DIALOG_CONFIRM,
            notice => notice.OnAwake("お知らせ", Maintenance.Replace("<CR>", "\n"), "OK", Alignment.UpperLeft))),
        Show("fixed-middle-title", dialog => dialog.Ask<MiddleTitleYesNoConfirmDialogPresenter>(UnusedDialogs.PATH_DIALOG_MIDDLE_TITLE,
            question => question.OnAwake("スキップ", "第一章　霧の朝", "この物語をスキップします。", "よろしいですか？", "スキップ", "戻る"))),
        Show("story-skip", _ => ADV.ADVScenarioSkipDialog.PopUp("霧の朝", "街道に霧が立ちこめる。\nリーゼは、聞こえるはずのない声を聞く。")),
        Show("story-skip-without-summary", _ => ADV.ADVScenarioSkipDialog.PopUp("霧の朝", summary: "")),
        Show("battle-skip", dialog => dialog.AddBattleSkipDialog(afterStamina: 1040, useStamina: 60, afterTicket: 12, useTicket: 3)),
    ];
}
