using static Nerith.Rules.DrawNames;

namespace Nerith.Gacha;

public sealed partial class GachaProduction
{
    /// <summary>
    /// Loads the pieces of one prize at a time. It keeps those that prizes share until the draw is over, and of the prizes' own
    /// only the latest.
    /// </summary>
    public sealed class ReadAhedCard
    {
        /// <summary>The card whose still has a piece of its own.</summary>
        const int DiscCard = 5;

        readonly AssetScope shared = new();
        AssetScope own = new();
        CardData? latest;

        public bool IsRunning { get; private set; }

        /// <summary>The latest prize's own piece; null before it has come, and after it has been left to a copy.</summary>
        public Scenode? CardDataObject => latest is null ? null : own.Find<Scenode>(OwnPath(latest));

        public Scenode GetRankupObject(string path) => shared.Find<Scenode>(path)!;

        public Scenode? GetSkeletalObject(CardData card) => shared.Find<Scenode>(StillPath(card));

        /// <summary>Whether all has come that a prize needs.</summary>
        public bool Holds(CardData unit) =>
            unit == latest && CardDataObject is not null && SharedPaths(unit).All(HasShared);

        /// <summary>The latest prize's own piece is given back with a copy of it. The next prize can be read meanwhile.</summary>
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

        /// <summary>Breaks off a load that is under way, and gives everything back.</summary>
        public void Finish()
        {
            IsRunning = false;
            shared.Clear();
            own.Clear();
        }

        static string OwnPath(CardData unit) => PathOf(
            unit.Type == GachaItemType.Character ? Pieces.Character(unit.Id) : unit.HasMovingStill ? Pieces.MovingCard : Pieces.Card);

        static string StillPath(CardData card) => PathOf(card.Id == DiscCard ? Pieces.DiscStill : Pieces.Still);

        static string[] SharedPaths(CardData unit) => unit.HasMovingStill ? [unit.GetRankupPath(), StillPath(unit)] : [unit.GetRankupPath()];

        bool HasShared(string path) => shared.Find<Scenode>(path) is not null;
    }
}
