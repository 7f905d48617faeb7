namespace Nerith.Gacha;

/// <summary>What a draw can bring.</summary>
public enum GachaItemType { Card = 1, Character, Titem }

/// <summary>The details of a character or a card that the player need not own.</summary>
public sealed partial class PopupCardDetailView
{
    public sealed class GacahDetailData(GachaItemType type, int id, bool isPickup, bool isChangeLevel)
    {
        public enum LevelStatus { Lv1, Max, BreakMax }

        public GachaItemType type { get; } = type;
        public int id { get; } = id;
        public bool isPickup { get; } = isPickup;

        /// <summary>Whether the player may look at other levels.</summary>
        public bool isChangeLevel { get; } = isChangeLevel;

        public int DisplayLevel { get; set; } = 1;
        public LevelStatus levelStatus { get; set; }
    }
}
