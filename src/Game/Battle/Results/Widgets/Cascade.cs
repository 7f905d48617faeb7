using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>
/// Lets the children of its node appear one after another whenever the node is activated, each with a higher note.
/// </summary>
public sealed class Cascade : Component, IUpdate
{
    const float Interval = 0.11f, Flight = 0.3f;

    /// <summary>The scale of a child at the beginning of its animation.</summary>
    [Authored] readonly float from = 0.8f;

    [Authored] readonly float delay = 0.1f;

    List<Scenode> children = [];
    float elapsed;
    int arrived;

    public bool IsDone { get; private set; }

    /// <summary>Plays the note for an index in a row. From some index on, it is always the highest note.</summary>
    public static void PlayNote(int index) =>
        SoundUtility.PlaySE((eSoundIDs)Math.Min((int)eSoundIDs.se_0800_sys_note_0 + index, (int)eSoundIDs.se_0807_sys_note_16));

    public void Finish() => Pose(float.PositiveInfinity);

    public void Update()
    {
        if (IsDone)
            return;
        Pose(elapsed + Time.UnscaledDelta);
        if (arrived < children.Count && ShareOf(arrived) > 0)
            PlayNote(arrived++);
    }

    protected override void OnEnable()
    {
        children = [.. Node.Children.Where(static child => child.ActiveSelf)];
        arrived = 0;
        Pose(0);
    }

    float ShareOf(int index) => Math.Clamp((elapsed - delay - index * Interval) / Flight, 0, 1);

    void Pose(float seconds)
    {
        elapsed = seconds;
        IsDone = ShareOf(children.Count - 1) == 1;
        foreach (var (index, child) in children.Index())
        {
            child.Transform.LocalScale = new(float.Lerp(from, 1, Ease.BackOut.At(ShareOf(index))));
            child.GetOrAdd<CanvasGroup>().Alpha = MathF.Min(1, 3 * ShareOf(index));
        }
    }
}
