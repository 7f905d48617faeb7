using Nerith.HeartScope;
using Nerith.Home;
using Arguments = System.Collections.Generic.Dictionary<string, object?>;
using Received = System.Collections.Generic.IReadOnlyDictionary<string, object?>;

namespace Nerith.UI;

/// <summary>
/// The scene argument that names the heroine of a growth board, which its character says already, and the way back from an episode.
/// </summary>
public static class HeartScopeParameters
{
    const string Key = "heroineID";

    public static void AddHeartScopeHeroineID(this Arguments data, int id) => data[Key] = id;

    public static int GetHeartScopeHeroineID(this Received data) => SendParameter.BoardId(data, Key);

    /// <summary>What leads from an episode back to the board, at home.</summary>
    public static Arguments CharacterStoryReturnParameters(this HeartScopeNodeDetail detail)
    {
        var arguments = new Arguments();
        var board = detail.NodeData!.ParentData!;
        arguments.AddSubView(HomeManager.RestoreView.Character_HeartScope);
        arguments.AddHeartScopeHeroineID(board.HeroineID);
        arguments.AddHeartScopeCharacterID(board.CharacterID);
        arguments.AddHeartScopeNodeID(board.NodeID);
        return arguments;
    }
}
