namespace Nerith.Scenario;

/// <summary>
/// Shows a subtitle line by line. Each line appears when the one before has been read, independently of the game's speed.
/// </summary>
public sealed class LineEscapementer : Component, IUpdate
{
    /// <summary>Seconds of reading time per character.</summary>
    const float SPAN = 0.1f;

    /// <summary>A space that keeps the height of a line whose text is not shown yet.</summary>
    const string Blank = "　";

    /// <summary>A text for each line. Excess lines are added to the last text.</summary>
    [Authored] readonly List<Text> lines = [];
    [Authored] readonly Scenode arrow = null!;
    [Authored] readonly SubtitlePlate subtitlePlate = null!;

    readonly List<float> startTimeList = [];
    string text = "";
    string[] textArr = [];
    float totalTime;

    public bool Pause { get; set; }

    /// <summary>Whether lines advance automatically, so that the arrow stays hidden.</summary>
    public bool IsAuto { get; set; }

    public Action? CallbackFunc { get; set; }

    public string Text
    {
        get => text;
        set
        {
            Clear();
            text = ScenarioUtility.ReplaceToUserSettingWords(value);
            textArr = text.Split('\n', lines.Count);
            for (var i = 0; i < textArr.Length; i++)
            {
                startTimeList.Add(EndTime);
                EndTime += ScenarioUtility.stringLengthWithoutTag(textArr[i]) * SPAN;
                lines[i].Value = Blank;
                lines[i].Node.ActiveSelf = true;
            }
            CallbackFunc?.Invoke();
            subtitlePlate.Show();
        }
    }

    public int TextLength => textArr.Sum(static line => line.Length);

    public int LineCount => textArr.Length;

    /// <summary>Whether there are lines that have not appeared yet.</summary>
    public bool IsWorking => startTimeList is [.., var last] && totalTime < last;

    /// <summary>Seconds after which the last line counts as read.</summary>
    public float EndTime { get; private set; }

    public bool IsEndTime => EndTime <= totalTime;

    public void MakeDone() => totalTime = MathF.Max(totalTime, startTimeList.LastOrDefault());

    public void Clear()
    {
        text = "";
        textArr = [];
        startTimeList.Clear();
        totalTime = 0;
        EndTime = 0;
        foreach (var line in lines)
        {
            line.Value = "";
            line.Node.ActiveSelf = false;
        }
        arrow.ActiveSelf = false;
        subtitlePlate.Hide();
    }

    public void Update()
    {
        if (Pause || text == "" || !subtitlePlate.isShown)
            return;
        for (var i = 0; i < textArr.Length && startTimeList[i] <= totalTime; i++)
            lines[i].Value = textArr[i];
        arrow.ActiveSelf = !IsAuto && !IsWorking;
        totalTime += Time.UnscaledDelta;
    }

    protected override void OnCreate() => Clear();
}
