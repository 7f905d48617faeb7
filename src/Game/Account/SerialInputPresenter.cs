namespace Nerith.UI;

/// <summary>The field for a gift code. The server knows no codes, and the player is told so.</summary>
public sealed class SerialInputPresenter : UIPresenter
{
    [Authored] readonly TextField serialInputField = null!;
    [Authored] readonly Button okButton = null!;

    protected override void OnAwake() =>
        serialInputField.Changed.Prepend("").Subscribe(code => okButton.Interactable = code != "").AddTo(this);

    void Send() => Dialog.ShowNotice("シリアルコード", "現在ご利用いただけるシリアルコードはありません");
}
