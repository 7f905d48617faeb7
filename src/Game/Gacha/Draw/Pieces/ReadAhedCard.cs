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

        readonly Dictionary<string, Scenode> shared = [];
        readonly Subject<Unit> finished = new();
        CardData? latest;

        public bool IsRunning { get; private set; }

        /// <summary>The latest prize's own piece.</summary>
        public Scenode? CardDataObject { get; private set; }

        public Scenode GetRankupObject(string path) => shared[path];

        public Scenode? GetSkeletalObject(CardData card) => shared.GetValueOrDefault(StillPath(card));

        /// <summary>Whether all has come that a prize needs.</summary>
        public bool Holds(CardData unit) =>
            unit == latest && CardDataObject is not null && SharedPaths(unit).All(shared.ContainsKey);

        /// <summary>Hands the latest prize's own piece to the caller, who releases it.</summary>
        public Scenode TakeOwn()
        {
            var own = CardDataObject ?? throw new InvalidOperationException("Read a prize first, and ask Holds whether it has come.");
            CardDataObject = null;
            return own;
        }

        public IEnumerator<Wait> Read(CardData unit)
        {
            if (IsRunning || Holds(unit))
                yield break;
            ReleaseOwn();
            latest = unit;
            IsRunning = true;
            foreach (var path in SharedPaths(unit).Where(path => IsRunning && !shared.ContainsKey(path)))
                yield return Wait.For(Load(path).TakeUntil(finished).Do(template => shared[path] = template));
            if (IsRunning)
                yield return Wait.For(Load(OwnPath(unit)).TakeUntil(finished).Do(template => CardDataObject = template));
            IsRunning = false;
        }

        /// <summary>Breaks off a load that is under way, and gives everything back.</summary>
        public void Finish()
        {
            IsRunning = false;
            finished.OnNext(Unit.Default);
            foreach (var template in shared.Values)
                ResourceLoader.Release(template);
            shared.Clear();
            ReleaseOwn();
        }

        static string OwnPath(CardData unit) => PathOf(
            unit.Type == GachaItemType.Character ? Pieces.Character(unit.Id) : unit.HasMovingStill ? Pieces.MovingCard : Pieces.Card);

        static string StillPath(CardData card) => PathOf(card.Id == DiscCard ? Pieces.DiscStill : Pieces.Still);

        static string[] SharedPaths(CardData unit) => unit.HasMovingStill ? [unit.GetRankupPath(), StillPath(unit)] : [unit.GetRankupPath()];

        void ReleaseOwn()
        {
            ResourceLoader.Release(CardDataObject);
            CardDataObject = null;
        }
    }
}
