namespace Nerith.ADV;

/// <summary>Tells what the player would miss, and asks whether to skip it.</summary>
public static class ADVScenarioSkipDialog
{
    const string Template = "Prefabs/UIparts/UI_SubWin_EventSkip";

    /// <summary>True to skip. A story without a summary gets the plain question.</summary>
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
