namespace Nerith.Battle;

/// <summary>
/// What a moment in a skill's timeline tells the commands that wait for it: which hit it is, and how it lands.
/// </summary>
public sealed record EventContext : IEventContext
{
    public int EventID { get; set; }
    public float Value { get; set; }
    public string EffectPath { get; set; } = "";
    public string BindPath { get; set; } = "";
    public bool isConstraintPosition { get; set; }
    public bool isConstraintRotation { get; set; }
    public Vector3 offsetPosition { get; set; }
    public Vector3 offsetRotation { get; set; }
    public float speed { get; set; }
    public bool isLastEvent { get; set; }

    public override string ToString() =>
        $"eventID({EventID})value({Value})effect({EffectPath})bind({BindPath})ConstraintPosition({isConstraintPosition})"
        + $"ConstraintRotation({isConstraintRotation})offsetPosition({offsetPosition})offsetRotation({offsetRotation})"
        + $"speed({speed})isLastEvent({isLastEvent})";
}

/// <summary>An event of a skill's timeline, such as the moment at which the third arrow lands.</summary>
public interface IEventContext
{
    /// <summary>The id of the commands that are shown now.</summary>
    int EventID { get; }

    /// <summary>The share of the damage whose number is shown now, in thousandths; 0 stands for all of it.</summary>
    float Value { get; }

    /// <summary>
    /// The path of the spark below the folder of effects. If it is empty, the damage's element decides on the spark.
    /// </summary>
    string EffectPath { get; }

    /// <summary>The path of the target's node at which the spark appears. Empty for its root.</summary>
    string BindPath { get; }

    bool isConstraintPosition { get; }
    bool isConstraintRotation { get; }
    Vector3 offsetPosition { get; }
    Vector3 offsetRotation { get; }
    float speed { get; }

    /// <summary>
    /// Whether this is the last event with its id: beaten units fall now, and the number shows the rest of the damage.
    /// </summary>
    bool isLastEvent { get; }
}

/// <summary>
/// The view of a command that raises events. The stream completes when the timeline has ended or was broken off.
/// </summary>
public interface IEventDispatcher
{
    Observable<IEventContext> OnEvent { get; }
}
