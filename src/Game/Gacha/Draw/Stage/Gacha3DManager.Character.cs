using Nerith.ADV;
using Nerith.Motion;

namespace Nerith.Gacha;

public sealed partial class Gacha3DManager
{
    /// <summary>Asks for a figure on the stage.</summary>
    public sealed class CharacterArg
    {
        public const int None = -1;

        /// <summary>Tells one request from another; she who is on the stage already is not made again.</summary>
        public int ArmorId { get; init; } = None;

        public Vector3 Pos { get; init; }

        /// <summary>Degrees.</summary>
        public Vector3 Rot { get; init; }

        /// <summary>Whether she plays motions, and rests in that of <see cref="MotionId"/>.</summary>
        public bool IsUseSimpleAnimatorController { get; init; }

        public int MotionId { get; set; } = None;

        /// <summary>She stands there, still hidden.</summary>
        public Action? Ended { get; init; }
    }

    /// <summary>The figure on the stage, what she is made of, and what has been asked while she loads.</summary>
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

        /// <summary>Takes the figure away, and gives back what was loaded for her.</summary>
        internal void Destroy()
        {
            Scenode.Alive()?.Destroy();
            Scenode = null;
            Animator = null;
            MotionRes.Clear();
        }

        /// <summary>The same, and forgets all that was asked.</summary>
        internal void Clear()
        {
            Destroy();
            ArmorId = CharacterArg.None;
            Reserve = null;
            IsLoading = IsDestroy = false;
        }
    }
}
