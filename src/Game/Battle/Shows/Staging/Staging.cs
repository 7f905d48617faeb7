namespace Nerith.Battle;

/// <summary>
/// Places the anchors of a show for the present user and targets, so that one show fits all slots and all sizes of enemies.
/// All anchors face in the direction from the user to the targets.
/// </summary>
public sealed class Staging : Component
{
    /// <summary>Metres from the user's feet to the point at which the blows land.</summary>
    [Authored] public float Reach { get; set; } = 1.2f;

    /// <summary>The user's first position, with the user's size as its scale.</summary>
    [Authored] readonly Transform home = null!;

    /// <summary>The position from which the user strikes.</summary>
    [Authored] readonly Transform near = null!;

    /// <summary>The position behind the targets at which the user stops after running past them.</summary>
    [Authored] readonly Transform behind = null!;

    /// <summary>The position at the targets' feet, with the size of the largest target as its scale.</summary>
    [Authored] readonly Transform target = null!;

    /// <summary>The middle between all targets.</summary>
    [Authored] readonly Transform field = null!;

    /// <summary>The point at which shots and arrows hit the targets.</summary>
    [Authored] readonly Transform chest = null!;

    /// <summary>
    /// One anchor for each target, at its feet and with its size as the scale. Anchors that are not needed are inactive.
    /// </summary>
    [Authored] readonly List<Transform> each = [];

    public Cast Cast { get; private set; } = null!;

    /// <summary>The plates of the enemies. They are hidden in shots that show only the party.</summary>
    public List<CanvasGroup> FoePlates { get; } = [];

    /// <summary>Whether the plate of a boss is visible at the upper edge of the picture.</summary>
    public bool HasBossPlate { get; set; }

    /// <summary>
    /// The layer of numbers and signs. It is hidden in shots that show only the user, unless the user is a target.
    /// </summary>
    public CanvasGroup? PopUps { private get; set; }

    /// <summary>The direction from the user to the targets.</summary>
    public Quaternion Line => home.Rotation;

    public void Place(Cast cast)
    {
        Cast = cast;
        foreach (var performer in cast.Everybody)
            performer.Spotlight(true);
        var user = cast.User;
        var targets = cast.Targets;
        var middle = targets.Aggregate(Vector3.Zero, (sum, one) => sum + one.Feet) / targets.Count;
        var toMiddle = (middle - user.Feet) with { Y = 0 };
        // A user who helps her own side keeps facing the enemies.
        var isAhead = Vector3.Dot(toMiddle, user.Body.Forward) > 2;
        var direction = Vector3.Normalize(isAhead ? toMiddle : user.Body.Forward);
        var line = Angles.Look(direction, Vector3.UnitY);
        var front = targets.Min(one => Vector3.Dot(one.Feet - middle, direction) - one.Front);
        var back = targets.Max(one => Vector3.Dot(one.Feet - middle, direction) + one.Back);
        var setBack = Vector3.Distance(user.Body.Position, user.Feet);
        var largest = targets.MaxBy(one => one.Height)!;

        Put(home, user.Body.Position, user.Size);
        Put(near, middle + direction * (front - Reach * user.Model.Scale.Z + setBack), 1);
        Put(behind, middle + direction * (back + 1.4f + setBack), 1);
        Put(target, middle + direction * (targets.Count == 1 ? front * 0.5f : 0), largest.Size);
        Put(field, middle, 1);
        Put(chest, middle + direction * front * 0.7f + Vector3.UnitY * MathF.Min(largest.Height * 0.6f, largest.Size), 1);
        foreach (var (index, anchor) in each.Index())
        {
            var isUsed = index < targets.Count;
            anchor.Node.ActiveSelf = isUsed;
            if (isUsed)
                Put(anchor, targets[index].Feet - direction * (isAhead ? targets[index].Front * 0.5f : 0), targets[index].Size);
        }

        void Put(Transform anchor, Vector3 position, float size) =>
            anchor.WorldPose = new Pose(position, line, new Vector3(size));
    }

    public void ShowInterface(bool plates, bool popUps)
    {
        foreach (var plate in FoePlates)
            plate.Alive()?.Alpha = plates ? 1 : 0;
        PopUps.Alive()?.Alpha = popUps ? 1 : 0;
    }

    /// <summary>Shows the plates, the numbers and all characters again that a shot has hidden.</summary>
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
