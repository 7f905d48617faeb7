using System.Globalization;
using Nerith.UI;

namespace Nerith.HeartScope;

/// <summary>The board's rules as its screens ask them; what the server needs too is in <see cref="GrowthBoard"/>.</summary>
public static partial class Utility
{
    public const int INVALID_ID = -1, MAX_NODE_NUM = GrowthBoard.MostNodes;

    /// <summary>The size of a step of the board's grid, in units of the interface.</summary>
    /// <remarks>Neighbours in a row lie two steps apart, rows lie one step apart.</remarks>
    public const float HORIZONAL_SPACING = 55.65f, VERTICAL_SPACING = 96.3858f;

    /// <summary>How many steps the board is wider and higher than its nodes need.</summary>
    public const int BOARD_MARGIN = 4;

    const string SkipKey = "SkipPerformance";

    public static int GetHeroineKeyID(int heroineId) => GrowthBoard.KeyOf(heroineId);

    /// <summary>How much the player holds of a kind of cost.</summary>
    public static int RequireTUserItemQuantity(RequireType cost, CharacterData? character)
    {
        if (character is null)
            return 0;
        return cost == RequireType.Fragment
            ? character.Fragment
            : LocalUser.Instance.GetTUserItemMaterialQuantity(GrowthBoard.ItemOf(cost, character.Heroine_ID));
    }

    /// <summary>Shows the picture of a kind of cost.</summary>
    public static void ShowCost(this ItemIcon icon, RequireType cost, int characterId)
    {
        if (cost == RequireType.Fragment)
        {
            icon.ShowAlone(ItemIconType.CharacterFragment, characterId);
            return;
        }
        var item = GrowthBoard.ItemOf(cost, MasterData.GetMCharacter(characterId)?.HeroineId ?? 0);
        if (item > 0)
            icon.ShowAlone(ItemIconType.Item, item);
    }

    /// <summary>Whether nodes are released without asking.</summary>
    public static bool LoadSkipPerformance() => GamePlayerPrefs.Instance.GetInt(SkipKey) == 1;

    public static void SaveSkipPerformance(bool on) => GamePlayerPrefs.Instance.SetInt(SkipKey, on ? 1 : 0);

    public static void DeleteSkipPerformance() => GamePlayerPrefs.Instance.DeleteKey(SkipKey);

    /// <summary>A board that names no character becomes the favourite's.</summary>
    public static void Validate(HeartScopeData board)
    {
        if (!Chatacter.IsValidID(board.CharacterID))
            board.CharacterID = Chatacter.DefaultID;
        if (!Node.IsValidID(board.NodeID))
            board.NodeID = Node.DefaultID(board);
    }

    public static class Chatacter
    {
        public static int DefaultID => LocalUser.Instance.FavoriteCharacterId.CurrentValue;

        public static bool IsValidID(int id) => id > 0;
    }

    public static class Node
    {
        public static bool IsValidID(int number) => number is >= 1 and <= MAX_NODE_NUM;

        public static bool IsValidIndex(int number) => IsValidID(number);

        public static bool IsValidPosition(int x, int y) => (x + y) % 2 == 0;

        public static bool IsRelease(char[]? flags, int number) => GrowthBoard.IsReleased(flags, number);

        public static bool IsRelease(ulong mask, int number) => (mask & FlagValue(number)) == FlagValue(number);

        /// <summary>A node's bit in the form of the flags that is one number.</summary>
        public static ulong FlagValue(int number) => IsValidID(number) ? 1UL << (number % 64) : 0;

        public static bool IsOpen(int number, CharacterData? character) => IsRelease(character?.HeratScopeFlag, number);

        public static bool IsOpen(MHeartScope? row, CharacterData? character) => IsOpen(row?.NodeId ?? 0, character);

        /// <summary>Whether a neighbour is released; ask first whether the node itself is.</summary>
        public static bool IsInteractable(HeartScopeNodeData? node, bool otherwise = false) => node?.MNode is { } row
            ? GrowthBoard.IsReachable(node.ParentData?.CharacterData.HeratScopeFlag, row)
            : otherwise;

        public static MHeartScope? DefaultData(HeartScopeData board) => board.MNodeList.LastOrDefault(board.IsOpen);

        public static int DefaultID(HeartScopeData? board) => board is null
            ? INVALID_ID
            : (DefaultData(board) ?? board.MNodeList.FirstOrDefault(static row => row.IsStart > 0))?.NodeId ?? INVALID_ID;
    }

    public static class Data
    {
        public static List<int> GetRelationList(IEnumerable<int> numbers) => [.. numbers];

        /// <summary>From a text such as "[2,3]".</summary>
        public static List<int> GetRelationList(string text) => text.Length < 3 ? [] :
        [
            .. text[1..^1].Split(',', StringSplitOptions.RemoveEmptyEntries)
                .Select(static part => int.Parse(part, CultureInfo.InvariantCulture))
        ];

        /// <summary>What leads from an episode back to the board, in the heroine's scene.</summary>
        public static Dictionary<string, object?> ReturnParametersHeratScope(HeartScopeData board)
        {
            var arguments = new Dictionary<string, object?>();
            arguments.AddCommunicateHeroineID(board.EntranceHeroineId);
            arguments.AddCommunicateSubView(CommunicateUIManager.SubView.HeartScope);
            arguments.AddHeartScopeCharacterID(board.CharacterID);
            arguments.AddHeartScopeNodeID(board.NodeID);
            arguments.AddSkipPortalBGM();
            return arguments;
        }
    }

    public static class View
    {
        /// <summary>Opens a board at the subscription, and emits its screen.</summary>
        public static Observable<UIView> AddHeartScopeView(HeartScopeData board) => Observable.Defer(() =>
            MainCanvas.AddHeartScopeView(board) is { } view ? Observable.Return(view) : Observable.Empty<UIView>());
    }
}
