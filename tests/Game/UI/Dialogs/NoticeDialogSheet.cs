using Nerith.Api.DataReward;

namespace Nerith.Game.Tests.Dialogs;

public sealed class NoticeDialogSheet() : DialogSheet("notices")
{
    protected override IEnumerable<Row> Table =>
    [
        Show("terms", dialog => dialog.AddTermsOfServicesConfirmDialog()),
        Show("terms-text", dialog => dialog.AddTermsOfServicesDialog()),
        Show("age", dialog => dialog.AddSelectAgeTypeDialog(new(TermsAndAgeTests.Brackets)), then: player => player.Tap("bracket[1]")),
        Show("download", dialog => dialog.AddDownloadDialog(new(182_400_000, "データダウンロード", NoButton: true))),
        Show("toast-select", dialog => dialog.AddToastSelectDialog("新しいクエストが解放されました。", "次へ")),
        Show("item-line", dialog => dialog.AddItemLineDialog("報酬獲得", "以下のアイテムを受け取りました。", Items(3))),
        Show("item-grid", dialog => dialog.AddItemGridDialog("報酬獲得", "以下のアイテムを受け取りました。", Items(13))),
        Show("covered", dialog => Observable.Merge(
            dialog.AddHintDialog(HintType.Base).AsUnitObservable(),
            dialog.AddYesNoDialog("通信エラー", "通信状態が不安定です", "リトライ", "タイトルへ", isOverDialog: true).AsUnitObservable())),
        .. Enum.GetValues<HintType>().Select(type => Show($"hint-{type}", dialog => dialog.AddHintDialog(type, static () => { }))),
    ];

    static IEnumerable<Reward> Items(int count) => MasterData.GetMItemAll().Take(count)
        .Select((item, index) => new Reward { RewardType = (int)eRewardTypes.Item, RewardId = item.Id, Quantity = 1 + index * 4 });
}
