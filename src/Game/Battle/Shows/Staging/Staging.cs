namespace Nerith.Battle;

/// <summary>
/// Puts the anchors of a show where user and targets stand this time, so that one show fits every slot and every size of
/// foe. All anchors face along the line from the user to her aim.
/// </summary>
public sealed class Staging : Component
{
    /// <summary>Metres from the user's feet to where her blows land.</summary>
    [Authored] public float Reach { get; set; } = 1.2f;

    /// <summary>Where the user began, as large as she is.</summary>
    [Authored] readonly Transform home = null!;

    /// <summary>Where she stands to strike, and where she comes to rest after passing through.</summary>
    [Authored] readonly Transform near = null!, behind = null!;

    /// <summary>At the feet of her aim and as large as it; the middle of its side; where a shot hits it.</summary>
    [Authored] readonly Transform target = null!, field = null!, chest = null!;

    /// <summary>One for each target, at its feet and as large as it. Those left over are switched off.</summary>
    [Authored] readonly List<Transform> each = [];

    public Cast Cast { get; private set; } = null!;

    /// <summary>The plates of the player's foes, which are hidden while a shot is only of the party.</summary>
    public List<CanvasGroup> FoePlates { get; } = [];

    /// <summary>Whether the plate of a boss hangs over the picture.</summary>
    public bool HasBossPlate { get; set; }

    /// <summary>Numbers and signs, which are hidden while a shot is only of a user whom they do not concern.</summary>
    public CanvasGroup? PopUps { private get; set; }

    /// <summary>The way from the user to her aim.</summary>
    public Quaternion Line => home.Rotation;

    public void Place(Cast cast)
    {
        Cast = cast;
        foreach (var performer in cast.Everybody)
            performer.Spotlight(true);
        var (user, targets) = (cast.User, cast.Targets);
        var middle = targets.Aggregate(Vector3.Zero, (sum, one) => sum + one.Feet) / targets.Count;
        var toMiddle = (middle - user.Feet) with { Y = 0 };
        // She who helps her own side does not turn her back on the foe.
        var isAhead = Vector3.Dot(toMiddle, user.Body.Forward) > 2;
        var way = Vector3.Normalize(isAhead ? toMiddle : user.Body.Forward);
        var line = Angles.Look(way, Vector3.UnitY);
        var front = targets.Min(one => Vector3.Dot(one.Feet - middle, way) - one.Front);
        var back = targets.Max(one => Vector3.Dot(one.Feet - middle, way) + one.Back);
        var setBack = Vector3.Distance(user.Body.Position, user.Feet);
        var largest = targets.MaxBy(one => one.Height)!;

        Put(home, user.Body.Position, user.Size);
        Put(near, middle + way * (front - Reach * user.Model.Scale.Z + setBack), 1);
        Put(behind, middle + way * (back + 1.4f + setBack), 1);
        Put(target, middle + way * (targets.Count == 1 ? front * 0.5f : 0), largest.Size);
        Put(field, middle, 1);
        Put(chest, middle + way * front * 0.7f + Vector3.UnitY * MathF.Min(largest.Height * 0.6f, largest.Size), 1);
        foreach (var (index, anchor) in each.Index())
            if (anchor.Node.ActiveSelf = index < targets.Count)
                Put(anchor, targets[index].Feet - way * (isAhead ? targets[index].Front * 0.5f : 0), targets[index].Size);

        void Put(Transform anchor, Vector3 place, float size) => anchor.WorldPose = new Pose(place, line, new Vector3(size));
    }

    public void ShowInterface(bool plates, bool popUps)
    {
        foreach (var plate in FoePlates)
            plate.Alive()?.Alpha = plates ? 1 : 0;
        PopUps.Alive()?.Alpha = popUps ? 1 : 0;
    }

    /// <summary>Shows all again that a shot has taken out of its way.</summary>
    public void Unveil()
    {
        ShowInterface(plates: true, popUps: true);
        foreach (var performer in Cast?.Everybody ?? [])
            performer.IsVeiled = false;
    }

    protected override void OnCreate() => Node.Get<Director>()?.Stopped += _ =>
    {
        Unveil();
        foreach (var performer in Cast?.Everybody ?? [])
            performer.Spotlight(false);
    };
}
