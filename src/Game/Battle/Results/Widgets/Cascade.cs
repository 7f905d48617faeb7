using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>Whenever it is activated, its children arrive one after another, each with a small overshoot and a higher note.</summary>
public sealed class Cascade : Component, IUpdate
{
    const float Interval = 0.11f, Flight = 0.3f;

    /// <summary>The scale with which a child sets out.</summary>
    [Authored] readonly float from = 0.8f;

    [Authored] readonly float delay = 0.1f;

    List<Scenode> children = [];
    float elapsed;
    int arrived;

    public bool IsDone { get; private set; }

    /// <summary>The note of the thing that comes at this place of a row; long rows stay on the highest.</summary>
    public static void PlayNote(int place) =>
        SoundUtility.PlaySE((eSoundIDs)Math.Min((int)eSoundIDs.se_0800_sys_note_0 + place, (int)eSoundIDs.se_0807_sys_note_16));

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

    float ShareOf(int place) => Math.Clamp((elapsed - delay - place * Interval) / Flight, 0, 1);

    void Pose(float seconds)
    {
        elapsed = seconds;
        IsDone = ShareOf(children.Count - 1) == 1;
        foreach (var (place, child) in children.Index())
        {
            child.Transform.LocalScale = new(float.Lerp(from, 1, Ease.BackOut.At(ShareOf(place))));
            child.GetOrAdd<CanvasGroup>().Alpha = MathF.Min(1, 3 * ShareOf(place));
        }
    }
}
