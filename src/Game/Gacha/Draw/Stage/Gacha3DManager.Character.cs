using Nerith.ADV;
using Nerith.Motion;

namespace Nerith.Gacha;

public sealed partial class Gacha3DManager
{
    /// <summary>A request for a figure on the stage.</summary>
    public sealed class CharacterArg
    {
        public const int None = -1;

        /// <summary>Identifies the figure. A request with the id of the present figure does nothing.</summary>
        public int ArmorId { get; init; } = None;

        public Vector3 Pos { get; init; }

        /// <summary>Degrees.</summary>
        public Vector3 Rot { get; init; }

        /// <summary>Whether the figure can play motions. Its idle motion is then <see cref="MotionId"/>.</summary>
        public bool IsUseSimpleAnimatorController { get; init; }

        public int MotionId { get; set; } = None;

        /// <summary>Runs when the figure is on the stage, still hidden.</summary>
        public Action? Ended { get; init; }
    }

    /// <summary>The figure on the stage, her motions, and the requests that came while she was loading.</summary>
    public sealed class CharacterData
    {
        public int ArmorId { get; internal set; } = CharacterArg.None;
        public Scenode? Scenode { get; internal set; }
        public SimpleAnimatorController? Animator { get; internal set; }
        public bool IsLoading { get; internal set; }

        internal bool IsDestroy { get; set; }
        internal CharacterArg? Reserve { get; set; }
        internal ModelResource MotionRes { get; } = new();

        internal AnimationClip? Motion(int id) => MotionRes.GetObject($"{id}") as AnimationClip;

        /// <summary>Destroys the figure and releases her motions.</summary>
        internal void Destroy()
        {
            Scenode.Alive()?.Destroy();
            Scenode = null;
            Animator = null;
            MotionRes.Clear();
        }

        /// <summary>Destroys the figure and drops all requests.</summary>
        internal void Clear()
        {
            Destroy();
            ArmorId = CharacterArg.None;
            Reserve = null;
            IsLoading = IsDestroy = false;
        }
    }
}
