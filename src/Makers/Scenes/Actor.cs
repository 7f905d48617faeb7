using System.Numerics;
using System.Xml.Linq;
using Nerith.Makers.Figures;

namespace Nerith.Makers.Scenes;

/// <summary>Something on the stage that figures can walk to or look at, and cameras can show.</summary>
/// <param name="node">The name by which clips know it.</param>
class Mark(string node, Vector3 position)
{
    public string Node => node;

    public virtual Vector3 Position => position;
}

/// <summary>A heroine or a monster in a scene, with its tracks and its present state.</summary>
sealed class Actor : Mark
{
    /// <summary>Seconds in which a gaze passes from one thing to the next.</summary>
    const float GazeBlend = 0.4f;

    /// <param name="figure">The name of the figure's authored file.</param>
    /// <param name="name">The name on name plates; null for a monster.</param>
    public Actor(SceneTemplate template, string node, string figure, string? name, Character[] costumes) : base(node, default)
    {
        Figure = figure;
        Name = name;
        Costumes = costumes;
        var group = template.Group(name);
        // The game finds the tracks by these names when it exchanges the figure's model.
        OwnCostume = Own("PrefabLoaderTrack", "Prefab Loader Track");
        Costume = Own("PrefabActivationTrack", "Prefab Activation Track");
        Presence = Own("ScenodeActivationTrack", "Game Object Activation Track");
        Movement = Own("Transform2Track", "Transform Tween Track");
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

    /// <summary>The figure's width in a shot, relative to a heroine's.</summary>
    public float Size { get; init; } = 1;

    public float Scale { get; init; } = 1;

    public ActorState State { get; set; } = new();

    public override Vector3 Position => State.Position;

    public bool IsPerson => Name is not null;

    public string GazeNode => $"{Node}_gaze";

    /// <summary>Everything that the figure looks at in the scene, and the constraint's source for each.</summary>
    public List<Mark> Sights { get; } = [];
    public XElement Sources { get; } = new("sources");

    public TrackWriter OwnCostume { get; }
    public TrackWriter Costume { get; }
    public TrackWriter Presence { get; }
    public TrackWriter Movement { get; }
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
/// The state of a figure after its latest instruction. Every branch of a choice begins with the same states.
/// </summary>
sealed record ActorState
{
    public Vector3 Position { get; init; }

    /// <summary>The direction in which the figure faces, in degrees. At 0 it faces along z.</summary>
    public float Yaw { get; init; }

    public bool IsOnStage { get; init; }

    /// <summary>The idle clip, to which the figure returns after others.</summary>
    public string Rest { get; init; } = "idle";

    /// <summary>The looping clip that the figure holds for a line of talk, or until told otherwise.</summary>
    public string? Pose { get; init; }

    /// <summary>
    /// The number of lines spoken when the pose began; null for a pose that stays.
    /// </summary>
    public int? PosedAt { get; init; }

    public string Face { get; init; } = "calm";

    public Mark? Sight { get; init; }

    /// <summary>Whether the figure keeps looking there, whoever speaks.</summary>
    public bool Stares { get; init; }

    /// <summary>The time at which the figure's present walk ends.</summary>
    public float Arrives { get; init; }
}
