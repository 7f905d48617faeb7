namespace Nerith.SkillSystem;

/// <summary>A track that enables a constraint while a clip is active.</summary>
public abstract class ConstraintTrack<TConstraint> : Track<ConstraintClip, TConstraint> where TConstraint : Constraint
{
    /// <summary>How the constraint is left. This is read when the timeline ends.</summary>
    [Authored] public PostPlaybackState PostPlaybackState { get; set; } = PostPlaybackState.LeaveAsIs;

    protected override void Attach(TConstraint constraint) => Borrow(() => constraint.Enabled, before =>
        constraint.Enabled = PostPlaybackState switch
        {
            PostPlaybackState.Active => true,
            PostPlaybackState.Inactive => false,
            PostPlaybackState.Revert => before,
            _ => constraint.Enabled
        });

    protected override void Process(TConstraint constraint, TrackFrame frame) => constraint.Enabled = IsAnyActive;
}

/// <summary>How a timeline leaves a constraint.</summary>
public enum PostPlaybackState { Active, Inactive, Revert, LeaveAsIs }

/// <summary>A time in which a constraint is on.</summary>
public sealed class ConstraintClip : TrackClip;

/// <summary>Lets a node look at another for a time.</summary>
public sealed class AimConstraintTrack : ConstraintTrack<AimConstraint>;

/// <summary>Lets a node move and turn with another for a time.</summary>
public sealed class ParentConstraintTrack : ConstraintTrack<ParentConstraint>;

/// <summary>Lets a node stay with another for a time.</summary>
public sealed class PositionConstraintTrack : ConstraintTrack<PositionConstraint>;

/// <summary>Lets a node turn with another for a time.</summary>
public sealed class RotationConstraintTrack : ConstraintTrack<RotationConstraint>;

/// <summary>Lets a node grow with another for a time.</summary>
public sealed class ScaleConstraintTrack : ConstraintTrack<ScaleConstraint>;
