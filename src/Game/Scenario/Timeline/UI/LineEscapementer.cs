namespace Nerith.Scenario;

/// <summary>Shows a subtitle line by line, each when the one before has been read, whatever the time scale.</summary>
public sealed class LineEscapementer : Component, IUpdate
{
    /// <summary>Seconds of reading for a character.</summary>
    const float SPAN = 0.1f;

    /// <summary>Keeps a slot as high as a line before it has one.</summary>
    const string Blank = "　";

    /// <summary>A slot for each line. Lines for which none is left share the last.</summary>
    [Authored] readonly List<Text> lines = [];
    [Authored] readonly Scenode arrow = null!;
    [Authored] readonly SubtitlePlate subtitlePlate = null!;

    readonly List<float> startTimeList = [];
    string text = "";
    string[] textArr = [];
    float totalTime;

    public bool Pause { get; set; }

    /// <summary>Whether the reader has no need of an arrow.</summary>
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

    /// <summary>Whether lines are still to come.</summary>
    public bool IsWorking => startTimeList is [.., var last] && totalTime < last;

    /// <summary>The seconds after which the last line counts as read.</summary>
    public float EndTime { get; private set; }

    public bool IsEndTime => EndTime <= totalTime;

    public void MakeDone() => totalTime = MathF.Max(totalTime, startTimeList.LastOrDefault());

    public void Clear()
    {
        text = "";
        textArr = [];
        startTimeList.Clear();
        totalTime = EndTime = 0;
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
