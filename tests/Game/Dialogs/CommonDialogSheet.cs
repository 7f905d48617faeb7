using Nerith.General;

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
    ];
}
