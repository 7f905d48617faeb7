namespace Nerith.General;

/// <summary>A dialog's answer.</summary>
public enum DialogResponse { Non, Confirm, Yes, No, First, Second, Third, Fourth }

public static class DialogResponses
{
    /// <summary>Converts the answer to a question: true for yes, false for everything else.</summary>
    public static Observable<bool> IsYes(this Observable<DialogResponse> answer) => answer.Select(static response =>
    {
        if (response is not (DialogResponse.Yes or DialogResponse.No))
            Log.Warn("ダイアログからのレスポンスが不正です");
        return response == DialogResponse.Yes;
    });
}
