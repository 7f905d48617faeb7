using Nerith.UI;

namespace Nerith.HeartScope;

/// <summary>Celebrates a node's reward, which can be looked at, heard or read from here.</summary>
public sealed class HeartScopeReleasePresenter : AnimationPresenterBase<HeartScopeReleaseData>
{
    [Authored] readonly Celebrant celebrant = null!;
    [Authored] readonly HeartScopeReleaseView view = null!;

    HeartScopeReleaseData data = null!;

    public void InspectOnClick()
    {
        var id = data.NodeData!.MNode!.RewardValue;
        switch (data.NodeData.RewardType)
        {
            case eRewardTypes.Character when MasterData.GetMCharacter(id) is { } character:
                MainCanvas.AddCharacterDetailView(new(character));
                break;
            case eRewardTypes.Scenario when MasterData.GetMHeroineScenario(id) is { ScenarioNo: > 0 } episode:
                QuestUtility.StartCharacterStoryWithAPI(episode.ScenarioNo, data.ReturnScene, data.ReturnParameters).Subscribe();
                break;
            case eRewardTypes.Voice:
                Dialog.Instance.AddVoicePlayDialog(id).Subscribe();
                break;
        }
    }

    protected override void OnAwake(HeartScopeReleaseData reward)
    {
        base.OnAwake(reward);
        data = reward;
        celebrant.SetCharacter(reward.NodeData?.MNode?.CharacterId ?? 0);
        view.SetUp(reward);
    }
}

/// <summary>What a node has given, other than a status.</summary>
public sealed class HeartScopeReleaseData
{
    /// <summary>The value of <see cref="Show"/> when there is nothing to look at.</summary>
    public const string Unset = "未設定";

    public string Title { get; init; } = "Get!!";
    public string Confirm { get; init; } = "Close";
    public string Reward { get; init; } = "入手しました";

    /// <summary>The label of the button that shows the reward.</summary>
    public string? Show { get; init; } = Unset;

    /// <summary>Whether the reward was turned into pieces, because the player had the character already.</summary>
    public bool IsShowAnnounce { get; init; }

    public HeartScopeNodeData? NodeData { get; init; }

    /// <summary>Where an episode leads when it has been read.</summary>
    public LevelManager.SceneType ReturnScene { get; init; } = LevelManager.SceneType.Communicate;

    public Dictionary<string, object?>? ReturnParameters { get; init; }
}

public sealed class HeartScopeReleaseView : UIView
{
    [Authored] readonly Text title = null!, rewardText = null!, announce = null!, closeText = null!, inspectText = null!;
    [Authored] readonly HeartScopeNode node = null!;
    [Authored] readonly Scenode inspectButton = null!;

    public void SetUp(HeartScopeReleaseData reward)
    {
        title.Value = reward.Title;
        node.SetData(reward.NodeData);
        rewardText.Value = reward.Reward;
        closeText.Value = reward.Confirm;
        inspectText.Value = reward.Show ?? "";
        inspectButton.ActiveSelf = reward.Show is not (null or HeartScopeReleaseData.Unset);
        announce.Node.ActiveSelf = reward.IsShowAnnounce;
        if (reward is { IsShowAnnounce: true, NodeData.MNode: { } row })
            announce.Value = Word.CONVERT_FRAGMENT_ANNOUNCE.Replace("{0}", GameDefine.GetFragmentName(row.RewardValue));
    }
}
