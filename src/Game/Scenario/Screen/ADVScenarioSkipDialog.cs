namespace Nerith.ADV;

/// <summary>A dialog with a summary of the story that asks whether to skip it.</summary>
public static class ADVScenarioSkipDialog
{
    const string Template = "Prefabs/UIparts/UI_SubWin_EventSkip";

    /// <summary>Opens the dialog and emits true to skip. Without a summary, it only asks.</summary>
    public static Observable<bool> PopUp(string title, string? summary, string yes = "スキップ", string no = "キャンセル")
    {
        var question = EventMacroSettings.Instance.SUMMARY_NOTHING;
        var text = string.IsNullOrEmpty(summary) ? question : summary;
        return Dialog.Instance.YesNoCommonDialog(Template, new CommonDialogArgument
        {
            Title = title.Length > 0 ? title : "スキップ",
            TextScroll = new(text, text == question ? Alignment.UpperCenter : Alignment.UpperLeft),
            OK = new(yes, null, DialogResponse.Yes),
            Cancel = new(no, null)
        });
    }
}
