namespace Nerith.ADV;

/// <summary>A dialog that asks whether to skip a story, and tells what happens in it.</summary>
public static class ADVScenarioSkipDialog
{
    const string Template = "Prefabs/UIparts/UI_SubWin_EventSkip";

    /// <summary>Opens the dialog and emits true to skip.</summary>
    public static Observable<bool> PopUp(string title, string? summary, string yes = "スキップ", string no = "キャンセル")
    {
        var question = EventMacroSettings.Instance.SUMMARY_NOTHING;
        var hasSummary = !string.IsNullOrEmpty(summary) && summary != question;
        return Dialog.Instance.YesNoCommonDialog(Template, new CommonDialogArgument
        {
            Title = title.Length > 0 ? title : "スキップ",
            Text = new(question),
            TextScroll = hasSummary ? new(summary!, Alignment.UpperLeft) : null,
            OK = new(yes, null, DialogResponse.Yes),
            Cancel = new(no, null)
        });
    }
}
