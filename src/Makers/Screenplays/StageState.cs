using System.Collections.Immutable;
using System.Numerics;

namespace Nerith.Makers.Screenplays;

/// <summary>
/// The state of the stage at a point of a script. It is immutable, so that every branch can start from the same one. All who write rows
/// read it; above each part stands the class that looks after it.
/// </summary>
sealed record StageState
{
    // Scenery

    /// <summary>The id of the stage; null before the first place.</summary>
    public string? Stage { get; init; }

    /// <summary>What of the stage somebody could walk into.</summary>
    public ImmutableArray<Vector3> Furniture { get; init; } = [];

    /// <summary>The keys of all figures that have been loaded, whichever branch was taken.</summary>
    public ImmutableHashSet<string> Loaded { get; init; } = [];

    /// <summary>The positions of all figures that appear in this place, by their keys.</summary>
    public ImmutableDictionary<string, Vector3> Marks { get; init; } = [];

    // Entrances

    public ImmutableList<CastMember> Cast { get; init; } = [];

    public bool HasPlayer { get; init; }

    /// <summary>Whether one figure is alone with the player. Without others to cut to, her shots change earlier.</summary>
    public bool IsAloneWithPlayer => HasPlayer && Cast.Count == 1;

    // Crowd

    /// <summary>People of the valley who stand behind the cast. Their ids tell them apart.</summary>
    public ImmutableList<CastMember> Crowd { get; init; } = [];

    // Acting. A line of the player ends a talk, and so does somebody who leaves.

    /// <summary>The last speaker on the stage, and the listener.</summary>
    public (string Who, string? To)? Last { get; init; }

    // Shots. Whatever a cut should hide ends the present one.

    /// <summary>Whether the screen is faded out.</summary>
    public bool IsDark { get; init; } = true;

    /// <summary>The present shot; null if it is unknown.</summary>
    public Shot? Shot { get; init; }

    // Camera

    /// <summary>What DOF_ACTIVE has set last; null if it is unknown.</summary>
    public string? Lens { get; init; } = "false";

    /// <summary>Who gives something to the player, while that fills the picture.</summary>
    public string? Giver { get; init; }

    public bool ShowsGift => Giver is not null;

    // Room

    /// <summary>Degrees by which the stage is turned; null where it depends on the branch that was taken.</summary>
    public float? Side { get; init; } = 0;

    /// <summary>How many sides of the stage have been behind somebody who is alone with the player.</summary>
    public int SidesSeen { get; init; }

    /// <summary>Whether the last picture showed the place as it is.</summary>
    public bool HasSeenRoom { get; init; }

    /// <summary>Whether the stage stays as it is, whoever is in the picture.</summary>
    public bool IsRoomFixed { get; init; }

    /// <summary>The author's things, by their names.</summary>
    public ImmutableDictionary<string, Thing> Things { get; init; } = [];

    public CastMember? Find(string? key) => Cast.Find(actor => actor.Key == key);

    public CastMember this[string key] =>
        Find(key) ?? throw new FormatException($"{key} is not here; name her in the cast or let her enter");

    /// <summary>Where somebody stands, and the direction of her body.</summary>
    public (Vector3 Mark, float Facing) StandOf(string key) => this[key].Stand
        ?? throw new FormatException($"only you know where {key} is by now; write \"{key} stands x,z degrees\" or "
            + $"\"{key} walks to x,z degrees\" before");

    /// <summary>The eyes of a figure. The player's are at the camera.</summary>
    public Vector3? EyesOf(string? who) => who == LineOptions.Player ? Shot?.Camera ?? CastLayout.Player : Find(who)?.Eyes;

    /// <summary>
    /// The figure to whom a line is spoken. Unless named, it is whoever has spoken to the speaker, then the speaker's
    /// last listener, then the player.
    /// </summary>
    public string? AddresseeOf(string speaker, string? named) => named switch
    {
        LineOptions.Player =>
            HasPlayer ? named : throw new FormatException($"the player is not here; name \"{LineOptions.Player}\" in the cast"),
        not null => named != speaker ? this[named].Key : null,
        _ when Last is var (who, to) && (who == speaker || to == speaker) => who == speaker ? to : who,
        _ when HasPlayer => LineOptions.Player,
        _ => Last?.Who ?? Cast.Find(other => other.Key != speaker)?.Key,
    };

    /// <summary>Those of the cast whom the arguments of a row name.</summary>
    public ImmutableList<CastMember> CastIn(string[] arguments) => Cast.FindAll(actor => AreAbout(arguments, actor.Key));

    /// <summary>Those of the crowd whom they name.</summary>
    public ImmutableList<CastMember> CrowdIn(string[] arguments) => Crowd.FindAll(person => AreAbout(arguments, person.Id));

    static bool AreAbout(string[] arguments, string who) => arguments.Any(word => word.Split('=')[^1] == who);

    public StageState With(CastMember actor) => Crowd.Find(one => one.Id == actor.Id) is { } person
        ? this with { Crowd = Crowd.Replace(person, actor) }
        : this with { Cast = Cast.Replace(this[actor.Key], actor) };

    /// <summary>
    /// The state after two branches. Both must end in the same place, with the same people. What else may differ counts
    /// as unknown.
    /// </summary>
    public StageState Join(StageState other) =>
        Stage == other.Stage && IsDark == other.IsDark && Giver == other.Giver && Stances.SetEquals(other.Stances)
            ? (this with
            {
                Cast = Cast.ConvertAll(actor => actor.JoinPlace(other[actor.Key])), IsRoomFixed = IsRoomFixed || other.IsRoomFixed,
                Things = Things.SetItems(other.Things.Select(
                    thing => KeyValuePair.Create(thing.Key, thing.Value.Join(Things.GetValueOrDefault(thing.Key))))),
                Crowd = Crowd.ConvertAll(person => person with { IsPosed = person.IsPosed || other.Crowd.Exists(one => one.Id == person.Id && one.IsPosed) }),
                Loaded = Loaded.Intersect(other.Loaded)
            }).Unsure
            : throw new FormatException("the branches must end in the same place, with the same people and things in their hands, "
                + "and all lit or all dark");

    /// <summary>The same figures in the same positions, with everything else unknown.</summary>
    public StageState Unsure =>
        this with { Cast = Cast.ConvertAll(actor => actor with { Face = null, Gaze = null, Met = actor.Met is null ? null : CastMember.SomeLens, HoldsPose = true, Posture = null,
                Reads = actor.Held is null ? false : null }),
            Crowd = Crowd.ConvertAll(person => person with { Gaze = null }), Shot = null, Lens = null, Side = null, Last = null };

    HashSet<(string, string, string?)> Stances => [.. Cast.Concat(Crowd).Select(actor => (actor.Id, actor.Rest, actor.Held))];
}

/// <summary>A thing that the author has set up.</summary>
/// <param name="Model">What it is; null where it depends on the branch that was taken, or only the author knows.</param>
/// <param name="Place">Where it stands; null where only the author knows.</param>
sealed record Thing(string? Model, Vector3? Place)
{
    public Thing Join(Thing? other) => other is null || other.Model == Model ? this : this with { Model = null };
}

/// <summary>A camera shot, by which the next one is chosen. It goes on while a cutaway covers it.</summary>
/// <param name="Subjects">Whom it shows; nobody if the author has placed the camera, and so alone knows.</param>
/// <param name="Lines">How many lines have been spoken in it.</param>
/// <param name="Cutaway">Who covers it, and from how near.</param>
/// <param name="Placed">Where the camera is that the author has placed.</param>
sealed record Shot(ShotSize Size, ImmutableArray<string> Subjects, Vector3 Camera, int Lines = 0, (ShotSize Size, string Whom)? Cutaway = null,
    Vector3? Placed = null)
{
    /// <summary>Whether it is known whom it shows: not if the author has placed the camera.</summary>
    public bool HasSubjects => !Subjects.IsEmpty;

    /// <summary>From how near the picture is taken.</summary>
    public ShotSize SeenSize => Cutaway?.Size ?? Size;

    /// <summary>Whether the shot is of this figure alone, and not of a place in which she is.</summary>
    public bool IsSingleOf(string key) => Size != ShotSize.Wide && Subjects is [var one] && one == key;

    /// <summary>Who is alone in the picture, if anybody is.</summary>
    public string? SeenAlone => Cutaway?.Whom ?? (Subjects is [var one] ? one : null);
}
