/*
 * Draws the lesson options, then the user's training data, then buttons that set the charge. Each
 * part depends on a condition checked before it: nothing but a notice appears until the catalog is
 * loaded, and the buttons need local training.
 */
using System.Globalization;

namespace Nerith.Training;

/// <summary>Shows how the lessons stand, and shortens their times for whoever tries them out.</summary>
public sealed class TrainingDebugWindow : DebugWindow
{
    readonly DebugRuntimeWindow rw = new(0, 0, 600, 20);
    /// <summary>
    /// Given as a function, so the instance is not fetched when the window is built.
    /// </summary>
    readonly Developer.OptionPage options = new("Lessons", static () => TrainingDebug.Instance);

    protected override void OnGUI()
    {
        rw.Init();
        if (!rw.Window(nameof(TrainingDebug), Close))
            return;
        if (!ResourceLoader.IsLoadCatalog)
        {
            rw.LabelField("The lessons are there after the login.");
            return;
        }
        options.Draw(rw);
        var data = LocalUser.Instance.GetTrainingData();
        rw.LabelField("■トレーニング情報");
        using (rw.IndentScope())
            LessonsGUI(data);
        // The server keeps its own count, so the charge can only be set in local lessons.
        if (!TrainingDebug.Instance.IsLocalTraining)
            return;
        rw.LabelField("デバッグ操作");
        using var indent = rw.IndentScope();
        using var row = rw.HorizontalScope();
        // Each button sets a whole new charge, counted in seconds, and does not add to it: with
        // 600 charged, "+30m" sets 2400 and "3s" sets 3.
        foreach (var (label, charge) in (ReadOnlySpan<(string, long)>)
            [("MAX", Utility.MaxChargeTime), ("+1h", data.ChargedTime + 3600), ("+30m", data.ChargedTime + 1800),
                ("3s", 3), ("0s", 0)])
            if (rw.Button(label))
                Utility.SetLocalCharge(charge);
    }

    void LessonsGUI(TrainingData data)
    {
        var start = TimeEx.UnixTimeToDateTime(data.StartTime);
        rw.LabelField("開始時刻", start.ToString("yyyy-MM-dd HH:mm:ss", CultureInfo.InvariantCulture));
        rw.LabelField("チャージ時間", $"{data.ChargedTime}");
        rw.LabelField("利用可能枠数", $"{data.AvarableFrame}");
        using var indent = rw.IndentScope();
        Row("キャラID", "実行時間", "経過時間");
        // Only as many frames as the user may use are listed, or fewer if the data holds fewer.
        foreach (var frame in data.TrainingFrameDatas.Take(data.AvarableFrame))
            Row($"{frame.CharacterID}", $"{frame.ProgressCount}", $"{Utility.PlayingTime(data, frame)}");
    }

    /// <summary>
    /// Cells are placed side by side in the order given, so the heading and the rows must list the
    /// same columns alike.
    /// </summary>
    void Row(params ReadOnlySpan<string> cells)
    {
        using var row = rw.HorizontalScope();
        foreach (var cell in cells)
            rw.LabelField(cell);
    }
}
