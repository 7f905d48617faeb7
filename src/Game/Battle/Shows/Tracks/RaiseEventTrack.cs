using Nerith.Battle;

namespace Nerith.SkillSystem;

/// <summary>The moments at which the battle shows what a skill has done: numbers, flinches, states.</summary>
public sealed class RaiseEventTrack : Track<RaiseEventClip>
{
    public const string DefaultName = "Raise Event Track";

    public RaiseEventTrack() => Name = DefaultName;
}

/// <summary>
/// Raises an event when playback reaches it: observers on the director's node are told. <see cref="IEventContext"/> explains
/// the fields.
/// </summary>
public sealed class RaiseEventClip : TrackClip
{
    [Authored] public int EventID { get; set; }
    [Authored] public float Value { get; set; }
    [Authored] public string? EffectPath { get; set; }
    [Authored] public string? BindPath { get; set; }
    [Authored] public bool IsConstraintPosition { get; set; }
    [Authored] public bool IsConstraintRotation { get; set; }
    [Authored] public Vector3 OffsetPosition { get; set; }
    [Authored] public Vector3 OffsetRotation { get; set; }
    [Authored] public bool IsLastEvent { get; set; }

    protected override void Enter()
    {
        foreach (var observer in Director!.Node.GetAll<IRaiseEventObserver>().Where(observer => observer is Component { IsActive: true }))
            observer.OnRaise(new EventContext
            {
                EventID = EventID,
                Value = Value,
                EffectPath = EffectPath ?? "",
                BindPath = BindPath ?? "",
                isConstraintPosition = IsConstraintPosition,
                isConstraintRotation = IsConstraintRotation,
                offsetPosition = OffsetPosition,
                offsetRotation = OffsetRotation,
                speed = (float)Speed,
                isLastEvent = IsLastEvent
            });
    }
}

/// <summary>Whoever is told of the events in a skill's timeline.</summary>
public interface IRaiseEventObserver
{
    void OnRaise(IEventContext raised);
}
