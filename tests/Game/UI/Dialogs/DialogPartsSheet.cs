using System.Text;

namespace Nerith.Game.Tests.Dialogs;

/// <summary>The parts that dialogs are made of, together in one.</summary>
public sealed class DialogPartsSheet() : DialogSheet("parts", isLoggedIn: false)
{
    const string Purchase = """
        <DialogFrame title="アイテム個数選択" view="PurchaseSampleView">
          <DialogSubject heading="スタミナドリンク" text="使用するとスタミナを 60 回復する、香草とはちみつの冷たい飲みもの。">
            <Shape style="frame3" fill="0"><Icon sign="bolt" color="gold" size="56"/></Shape>
          </DialogSubject>
          <DialogCounter/>
          <DialogColumn spacing="0">
            <DialogValue text="所持数" id="held"/>
            <DialogChange text="Varcite（無償）" before="before" after="after"/>
          </DialogColumn>
          <buttons>
            <DialogButton response="No" look="secondary">キャンセル</DialogButton>
            <DialogButton response="Yes">OK</DialogButton>
          </buttons>
        </DialogFrame>
        """;

    protected override IEnumerable<Row> Table => [new("purchase", Open, player => player.Tap("btnPluses"))];

    static DialogData Open(Dialog dialog)
    {
        UI.UIManager.Instance.SetActiveDialogCanvas(true);
        var node = Templates.Read(new Written()).Instantiate(UI.UIManager.Instance.GetDialogCanvas().NormalLayer.Node);
        var entry = new DialogData();
        dialog.AddDialogList(entry, node.Get<DialogPresenter>()!);
        return entry;
    }

    sealed class Written() : AssetFile("purchase.xml")
    {
        public override Stream Open() => new MemoryStream(Encoding.UTF8.GetBytes(Purchase));

        public override object? Load(Type type, string path) => null;
    }

    sealed class PurchaseSampleView : DialogView
    {
        [Authored] readonly Text amountText = null!, limitText = null!, held = null!, before = null!, after = null!;

        public void CountUp(int by) =>
            (amountText.Value, limitText.Value, held.Value, before.Value, after.Value) = ($"{by}", "/ 99", "3", "10,450", "9,450");

        public void CountDown(int by) => CountUp(-by);
    }
}
