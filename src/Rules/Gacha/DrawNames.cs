using static System.FormattableString;

namespace Nerith.Rules;

/// <summary>
/// The names by which the game finds the assets of a draw's animation, and the tracks and clips in them. The build
/// checks every asset for them.
/// </summary>
public static class DrawNames
{
    public const string Folder = "AssetBundle/Graphics/Prefabs/Gacha";

    /// <summary>How many prizes the animation can show.</summary>
    public const int Slots = 10;

    public static class Pieces
    {
        public const string Main = "Gacha_Scene_00", Card = "Gacha_Scene_Card", MovingCard = "Gacha_Scene_Skeletal";
        public const string Still = "Gacha_Skeletal", DiscStill = "Gacha_Skeletal_005";

        /// <summary>
        /// A shard that keeps its colour (0_0 white, 0_1 gold, 0_2 rainbow), and those that crack into a better one.
        /// </summary>
        public static readonly IReadOnlyList<string> Ranks = ["0_0", "0_1", "0_2", "1", "2", "3"];

        public static string Fragment(bool isTen, bool revives) =>
            $"Gacha_Fragment{(isTen ? "_10" : "")}{(revives ? "_Revive" : "")}";

        public static string Rankup(bool isCharacter, string rank) =>
            $"Gacha_{(isCharacter ? "Chara" : "Card")}_Rankup{rank}";

        public static string Character(int id) => Invariant($"Gacha_Chara_{id:D3}");
    }

    /// <summary>Where the parts of the main piece stand among its binders.</summary>
    public static class Binders
    {
        public const int Gate = 0, Warp = 1, Common = 3;
    }

    public static class Tracks
    {
        public const string Warp = "Gacha_Warp", Wink = "Gacha_Wink", Common = "Gacha_Common", Duo = "Gacha_Duo";
        public const string Fragment = "Gacha_Fragment", Rankup = "Rankup Control Track";

        public const string Smile = "Smile Track", Happy = "Happy Track", BlueWarp = "Blue_Warp", GoldWarp = "Gold_Warp";
        public const string Shine = "Shine_Color", Charge = "Charge_Color", Flash = "Flash_Color";

        public const string Camera = "Vistrel Track", NarrowCamera = "Vistrel Track ipad", Blur = "Radial Blur Track";
        public const string Filter = "Black Out Lumo Track", Bloom = "Bloom Intensity Track", Tones = "Lift Gamma Gain Track";
        public const string WhiteOut = "UI_WhiteOut", Focus = "Focus";

        public const string Name = "NameUI Track", Voice = "GachaVoice Track", Letters = "Voice Letters", Line = "VoiceText Track";
        public const string Card = "Card Track", CardSound = "RareCard_SE";
        public const string Figure = "Chara Track", FigureColor = "Chara Color Track", Background = "BG RCT Track";

        /// <summary>The tracks that a slot uses only if its shard cracks into a better colour.</summary>
        public static readonly IReadOnlyList<string> OfRankUp = ["Burst", "Shine", "Charge", "Flash"];

        public static string Slot(string kind, int slot) => Invariant($"{kind}_{slot}");

        public static string Revive(string kind, int slot) => Slot(kind, slot) + "_Revive";
    }

    public static class Clips
    {
        public const string Rankup = "Rankup Control Clip", Sound = "SeClip", Voice = "GachaVoiceClip", Line = "VoiceLetters";
    }

    /// <summary>
    /// The effects that an asset keeps ready, in their colours. A clip for one of them is named after the first.
    /// </summary>
    public static class Spares
    {
        public const string Folder = "Effects";

        /// <summary>White, gold, rainbow.</summary>
        public static readonly IReadOnlyList<string> Card = Colors("Gacha_203_Fragment_Card", "_S", "_G", "_R"),
            Character = Colors("Gacha_203_Fragment_Chara", "_S", "_G", "_R"), Flash = Colors("Gacha_009_Flash01", "", "_G", "_R");

        /// <summary>White, gold, purple, rainbow.</summary>
        public static readonly IReadOnlyList<string> Shine = Colors("Gacha_011_Shine", "", "_G", "_P", "_R"),
            Charge = Colors("Gacha_012_Charge", "", "_G", "_P", "_R");

        static string[] Colors(string name, params string[] endings) =>
            Array.ConvertAll(endings, ending => name + ending);
    }

    /// <summary>Seconds from the first shard to the moment at which the draw waits for a tap.</summary>
    public static double TapTime(bool isTen) => isTen ? 4.7 : 1.8;
}
