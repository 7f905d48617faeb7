using static Nerith.UI.GeneralViewRewards;

namespace Nerith.UI;

/// <summary>
/// Shows rewards one after another, each with a higher note. Many rewards are shown smaller and in several lines.
/// </summary>
[OnQuad]
public sealed class RewardRow : Component, IArriving
{
    /// <summary>Seconds until the first reward appears, and between two rewards.</summary>
    const float FirstDelay = 0.6f, Beat = 0.12f;

    const int MostInOneLine = 5;

    /// <summary>The distance between rewards if there are several lines. There is no room for names then.</summary>
    static readonly Vector2 compactPitch = new(164, 196);

    /// <summary>Semitones of a pentatonic scale; further rewards stay on the last.</summary>
    static readonly int[] notes = [0, 2, 4, 7, 9, 12, 14, 16];

    /// <summary>The template of a reward.</summary>
    [Authored] readonly Quadnode place = null!;

    /// <summary>Seconds in which the last reward can be seen before a tap closes the screen.</summary>
    const float Glance = 0.5f;

    readonly Queue<(AwakeElement Reward, Vector2 Position, float Scale)> coming = [];
    bool hasNames;
    double lastShownAt;

    public void Show(IEnumerable<AwakeElement> rewards)
    {
        var all = rewards.ToList();
        var lines = (int)Math.Ceiling(Math.Sqrt(all.Count / (double)MostInOneLine));
        var columns = (int)Math.Ceiling(all.Count / (double)Math.Max(lines, 1));
        var room = (Quadnode)Transform;
        var pitch = lines > 1 ? compactPitch : new Vector2(place.Width, place.Height);
        var scale = MathF.Min(1, MathF.Min(room.Width / (columns * pitch.X), room.Height / (lines * pitch.Y)));
        hasNames = lines == 1;
        foreach (var (line, inLine) in all.Chunk(Math.Max(columns, 1)).Index())
            foreach (var (column, reward) in inLine.Index())
                coming.Enqueue((reward,
                    scale * pitch * new Vector2(column - (inLine.Length - 1) / 2f, (lines - 1) / 2f - line), scale));
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0293_sys_reward);
        Run(Arrive());
    }

    public bool Hurry()
    {
        while (coming.Count > 0)
            ShowNext();
        return Time.Now < lastShownAt + Glance;
    }

    IEnumerator<Wait> Arrive()
    {
        yield return Wait.Seconds(FirstDelay);
        for (var index = 0; coming.Count > 0; index++)
        {
            ShowNext();
            SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0286_sys_value_change)
                ?.Transpose(notes[Math.Min(index, notes.Length - 1)]);
            yield return Wait.Seconds(Beat);
        }
    }

    void ShowNext()
    {
        lastShownAt = Time.Now;
        var ((type, id, quantity), position, scale) = coming.Dequeue();
        var copy = place.Node.Clone();
        copy.ActiveSelf = true;
        ((Quadnode)copy.Transform).AnchoredPosition = position;
        copy.Transform.LocalScale = new(scale);
        copy.Below<RewardCell>()!.Set(type, id, quantity);
        copy.FindBelow("rewardName")!.Get<Text>()!.Value = hasNames ? MasterData.GetRewardName(type, id) ?? "" : "";
    }
}
