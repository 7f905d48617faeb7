using Nerith.UI;

namespace Nerith.HeartScope;

/// <summary>
/// A character's growth board: its nodes, those of them that the player has released, and the one that is selected.
/// </summary>
public sealed class HeartScopeData
{
    /// <summary>The keys of the scene arguments that lead back to a board.</summary>
    public const string CHARACTER_KEY = "characterID", NODE_KEY = "nodeID";

    CharacterData? characterData;
    int nodeID = Utility.INVALID_ID;

    /// <summary>The board's character. Setting another one deselects the node.</summary>
    public int CharacterID
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            nodeID = Utility.INVALID_ID;
            UpdateData();
        }
    } = Utility.INVALID_ID;

    /// <summary>The number of the selected node. Before one is selected, it is that of the last released node.</summary>
    public int NodeID
    {
        get
        {
            if (!Utility.Node.IsValidID(nodeID))
                nodeID = Utility.Node.DefaultData(this)?.NodeId ?? 1;
            return nodeID;
        }
        set => nodeID = value;
    }

    /// <summary>The heroine through whose screen the player came, and to whom the way back leads.</summary>
    public int EntranceHeroineId { get; set; } = 1;

    public CharacterData CharacterData =>
        characterData ??= new(LocalUser.Instance.GetTUserCharacterInventoryByCharaId(CharacterID));

    public MCharacter? MCharacter => MasterData.GetMCharacter(CharacterID);

    public int HeroineID => MCharacter?.HeroineId ?? 0;

    public MHeroine? MHeroine => MasterData.GetMHeroine(HeroineID);

    /// <summary>The experience that a voice node gives the heroine.</summary>
    public int HeroineExp => GameDefine.GetHeroineExpInHeartScope(MCharacter?.Rare ?? 0);

    /// <summary>The board's nodes in the order of their numbers, which count from 1.</summary>
    public IReadOnlyList<MHeartScope> MNodeList => MasterData.GetMHeartScopeByCharacterId(CharacterID);

    public IReadOnlyList<MHeartScope> OpenMNodeList => [.. MNodeList.Where(IsOpen)];

    public MHeartScope? MNode => NodeAt(NodeID);

    /// <summary>The new heroine level that the last release has brought; null if it has not.</summary>
    public HeroineLvUpArgument? HeroineLvArgument { get; set; }

    public IReadOnlyList<Api.DataResult.Result>? ReleaseResultList { get; set; }

    public MHeartScope? NodeAt(int number) => MasterData.GetMHeartScopeByCharacterIdAndNodeId(CharacterID, number);

    public bool IsOpen(MHeartScope row) => Utility.Node.IsOpen(row, CharacterData);

    /// <summary>Reads the character's record again at its next use.</summary>
    public void UpdateData() => characterData = null;
}
