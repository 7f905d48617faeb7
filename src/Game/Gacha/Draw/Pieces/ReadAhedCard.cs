using static Nerith.Rules.DrawNames;

namespace Nerith.Gacha;

public sealed partial class GachaProduction
{
    /// <summary>
    /// Loads the pieces of one prize at a time. Pieces that several prizes share are kept until the draw is over; of
    /// the prizes' own pieces only the latest is kept.
    /// </summary>
    public sealed class ReadAhedCard
    {
        /// <summary>The id of the card whose moving picture has a piece of its own.</summary>
        const int DiscCard = 5;

        readonly AssetScope shared = new();
        AssetScope own = new();
        CardData? latest;

        public bool IsRunning { get; private set; }

        /// <summary>
        /// The latest prize's own piece; null before it is loaded and after <see cref="LeaveOwnTo"/>.
        /// </summary>
        public Scenode? CardDataObject => latest is null ? null : own.Find<Scenode>(OwnPath(latest));

        public Scenode GetRankupObject(string path) => shared.Find<Scenode>(path)!;

        public Scenode? GetSkeletalObject(CardData card) => shared.Find<Scenode>(StillPath(card));

        /// <summary>Whether all pieces of a prize are loaded.</summary>
        public bool Holds(CardData unit) =>
            unit == latest && CardDataObject is not null && SharedPaths(unit).All(HasShared);

        /// <summary>
        /// Releases the latest prize's own piece when a node is destroyed, so that the next prize can be loaded before
        /// that.
        /// </summary>
        public void LeaveOwnTo(Scenode copy)
        {
            own.AddTo(copy);
            own = new AssetScope();
        }

        public IEnumerator<Wait> Read(CardData unit)
        {
            if (IsRunning || Holds(unit))
                yield break;
            own.Clear();
            latest = unit;
            IsRunning = true;
            foreach (var path in SharedPaths(unit).Where(path => IsRunning && !HasShared(path) && Exists(path)))
                yield return Wait.For(shared.Load<Scenode>(path));
            if (IsRunning && Exists(OwnPath(unit)))
                yield return Wait.For(own.Load<Scenode>(OwnPath(unit)));
            IsRunning = false;
        }

        /// <summary>Cancels loading, and releases all pieces.</summary>
        public void Finish()
        {
            IsRunning = false;
            shared.Clear();
            own.Clear();
        }

        static string OwnPath(CardData unit)
        {
            var card = unit.HasMovingStill ? Pieces.MovingCard : Pieces.Card;
            return PathOf(unit.Type == GachaItemType.Character ? Pieces.Character(unit.Id) : card);
        }

        static string StillPath(CardData card) => PathOf(card.Id == DiscCard ? Pieces.DiscStill : Pieces.Still);

        static string[] SharedPaths(CardData unit) =>
            unit.HasMovingStill ? [unit.GetRankupPath(), StillPath(unit)] : [unit.GetRankupPath()];

        bool HasShared(string path) => shared.Find<Scenode>(path) is not null;
    }
}
