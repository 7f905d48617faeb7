using Nerith.UI;

namespace Nerith.HeartScope;

/// <summary>A character's growth board: its nodes, and those of them that the player has released.</summary>
public sealed class HeartScopeData
{
    public const int MAX_NODE_NUM = 128;

    CharacterData? characterData;

    public int CharacterID
    {
        get;
        set
        {
            if (field != value)
                UpdateData();
            field = value;
        }
    } = -1;

    public CharacterData CharacterData => characterData ??= new(LocalUser.Instance.GetTUserCharacterInventoryByCharaId(CharacterID));

    /// <summary>In the order of their numbers, which count from 1.</summary>
    public IReadOnlyList<MHeartScope> MNodeList => MasterData.GetMHeartScopeByCharacterId(CharacterID);

    public IReadOnlyList<MHeartScope> OpenMNodeList => [.. MNodeList.Where(IsOpen)];

    public bool IsOpen(MHeartScope row) => CharacterData.HeratScopeFlag.ElementAtOrDefault(row.NodeId - 1) == '1';

    /// <summary>After a release: the character's record is read anew.</summary>
    public void UpdateData() => characterData = null;
}
