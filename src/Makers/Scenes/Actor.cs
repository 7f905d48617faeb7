using System.Numerics;
using System.Xml.Linq;
using Nerith.Makers.Figures;

namespace Nerith.Makers.Scenes;

/// <summary>Something with a place on the stage, to walk to, look at or show.</summary>
/// <param name="node">The name by which clips know it.</param>
class Mark(string node, Vector3 place)
{
    public string Node => node;

    public virtual Vector3 Place => place;
}

/// <summary>A heroine or a monster in a scene, with her tracks and how things stand with her.</summary>
sealed class Actor : Mark
{
    /// <summary>Seconds in which a gaze passes from one thing to the next.</summary>
    const float GazeBlend = 0.4f;

    /// <param name="figure">The name of her file.</param>
    /// <param name="name">As name plates call her; a monster has none.</param>
    public Actor(SceneTemplate template, string node, string figure, string? name, Character[] costumes) : base(node, default)
    {
        Figure = figure;
        Name = name;
        Costumes = costumes;
        var group = template.Group(name);
        // By these names the game finds the tracks again when it exchanges her model.
        OwnCostume = Own("PrefabLoaderTrack", "Prefab Loader Track");
        Costume = Own("PrefabActivationTrack", "Prefab Activation Track");
        Presence = Own("ScenodeActivationTrack", "Game Object Activation Track");
        Way = Own("Transform2Track", "Transform Tween Track");
        Motion = Own("AnimationStateTrack", "Animation State Track");
        Face = Own("FacialTrack", "Facial Track");
        Chatter = Own("ChatterTrack", "Chatter Track");
        Shadow = Own("FacialShaderTrack", "Facial Shader Track");
        Attention = Own("LookAtActivationTrack", "Look At Activation Track");
        Gaze = template.Track("LookAtTrack", "Gaze Track", GazeNode, group, GazeBlend);
        Weapon = Own("WeaponTrack", "Weapon Track");
        Flight = Own("WeaponTransformTweenTrack", "Weapon Transform Tween Track");

        TrackWriter Own(string kind, string track) => template.Track(kind, track, node, group);
    }

    public string Figure { get; }
    public string? Name { get; }
    public Character[] Costumes { get; }

    /// <summary>How broad she is in a shot, against a heroine.</summary>
    public float Size { get; init; } = 1;

    public float Scale { get; init; } = 1;

    public ActorState State { get; set; } = new();

    public override Vector3 Place => State.Place;

    public bool IsPerson => Name is not null;

    public string GazeNode => $"{Node}_gaze";

    /// <summary>All that she ever looks at, and the sources that stand for them.</summary>
    public List<Mark> Sights { get; } = [];
    public XElement Sources { get; } = new("sources");

    public TrackWriter OwnCostume { get; }
    public TrackWriter Costume { get; }
    public TrackWriter Presence { get; }
    public TrackWriter Way { get; }
    public TrackWriter Motion { get; }
    public TrackWriter Face { get; }
    public TrackWriter Chatter { get; }
    public TrackWriter Shadow { get; }
    public TrackWriter Attention { get; }
    public TrackWriter Gaze { get; }
    public TrackWriter Weapon { get; }
    public TrackWriter Flight { get; }
}

/// <summary>
/// How things stand with an actor once she has done what she was told. Each branch of a choice begins with the same.
/// </summary>
sealed record ActorState
{
    public Vector3 Place { get; init; }

    /// <summary>Degrees; 0 faces along z.</summary>
    public float Yaw { get; init; }

    public bool IsOnStage { get; init; }

    /// <summary>The clip that she comes back to.</summary>
    public string Rest { get; init; } = "idle";

    /// <summary>The clip that she has taken up for one line of talk, or stays in.</summary>
    public string? Pose { get; init; }

    /// <summary>
    /// How many lines had been spoken when she took up her pose for one; none for a pose that she stays in.
    /// </summary>
    public int? PosedAt { get; init; }

    public string Face { get; init; } = "calm";

    public Mark? Sight { get; init; }

    /// <summary>Whether she keeps her eyes on that, whoever speaks.</summary>
    public bool Stares { get; init; }

    /// <summary>The time at which her walk is over.</summary>
    public float Arrives { get; init; }
}
