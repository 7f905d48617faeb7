namespace Nerith.Battle;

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

/// <summary>A moment that a skill's timeline has raised: the blade touches, the third arrow lands.</summary>
public interface IEventContext
{
    /// <summary>Selects the commands that play.</summary>
    int EventID { get; }

    /// <summary>The share of the damage that this moment shows, in thousandths; 0 is all of it.</summary>
    float Value { get; }

    /// <summary>The spark, as a path below the folder of effects. Without one, the damage's element chooses.</summary>
    string EffectPath { get; }

    /// <summary>The node of the target on which the spark sits; without one, its root.</summary>
    string BindPath { get; }

    bool isConstraintPosition { get; }
    bool isConstraintRotation { get; }
    Vector3 offsetPosition { get; }
    Vector3 offsetRotation { get; }
    float speed { get; }

    /// <summary>No other raise of this id follows: the beaten fall now, and a number shows all that is left.</summary>
    bool isLastEvent { get; }
}

/// <summary>
/// The view of a command that raises events. Its stream completes when its timeline is over, however that ends.
/// </summary>
public interface IEventDispatcher
{
    Observable<IEventContext> OnEvent { get; }
}
