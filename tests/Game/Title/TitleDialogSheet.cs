using Nerith.Game.Tests.Dialogs;

namespace Nerith.Game.Tests.Title;

public sealed class TitleDialogSheet() : DialogSheet("title")
{
    protected override IEnumerable<Row> Table =>
    [
        Show("quality", dialog => dialog.AddQualitySettingDialog(QualityLevels.HIGH)),
        Show("tracking", dialog => dialog.AddIDFADialog()),
        Show("settings", dialog => dialog.AddGameSettingDialog()),
        Show("name", dialog => dialog.AddInputUserNameDialog(new())),
        Show("comment", dialog => dialog.AddInputUserNameDialog(new("", UserInputType.Comment, IsView: true))),
        Show("rename", dialog => dialog.AddInputUserNameDialog(new("アオバ", IsView: true))),
    ];

    // A new player needs a name.
    protected override bool IsOptional(string name) => name != "name";
}
