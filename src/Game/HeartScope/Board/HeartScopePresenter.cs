using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.Tutorial.Utility;

namespace Nerith.HeartScope;

/// <summary>A character's growth board, drawn once the server has told what she and the player have.</summary>
public sealed partial class HeartScopePresenter : UIPresenter<HeartScopeData>
{
    /// <summary>The time in which the node's panel opens.</summary>
    const float PanelSeconds = 0.3f;

    [Authored] readonly HeartScopeView view = null!;

    HeartScopeData data = null!;

    public bool IsDrawn { get; private set; }

    internal static bool IsTutorialDue => TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.NonForced_Ivrel);

    public void ClickDetailCancel()
    {
        view.ClearGlow();
        view.NodeDetail.Close();
        view.CharaInfo.HideGrowParameter();
        if (Selection.IsShown)
            Selection.Select(view.Chosen?.Button);
    }

    /// <summary>Shows all that the board has given so far.</summary>
    public void ClickReleaseDetail()
    {
        view.SetPinchActive(false);
        General.Dialog.Instance.AddHeartScopeReleasedDetailDialog(new(data, data.CharacterData.Skill_Level))
            .Subscribe(_ => view.SetPinchActive(true)).AddTo(this);
    }

    protected override void OnAwake(HeartScopeData board)
    {
        data = board;
        SetCharacter(Utility.Chatacter.IsValidID(board.CharacterID) ? board.CharacterID : Utility.Chatacter.DefaultID);
        Header.ChangeHeaderModeStatic(HeaderMode.UI);
    }

    void SetCharacter(int characterId)
    {
        data.CharacterID = characterId;
        Utility.Api.HeartScopeGet(data).Subscribe(_ => SetView()).AddTo(this);
    }

    void SetView()
    {
        Utility.Validate(data);
        view.Init(data);
        view.NodeDetail.OnRelease = ClickDetailNodeRelease;
        view.NodeDetail.OnCancel = ClickDetailCancel;
        view.CharaInfo.HideGrowParameter();
        Loading.Instance.Hide();
        IsDrawn = true;
        if (IsTutorialDue)
            Run(Teach());
    }

    void ShowGuide() => TutorialDialogs(TUTORIAL_TIPS_IVREL_TOP);

    /// <summary>Leads to a node within reach and to its release, which ends the tutorial.</summary>
    IEnumerator<Wait> Teach()
    {
        var reach = view.Nodes.Where(static node => node is { IsOpened: false, IsInteractable: true });
        if (reach.MaxBy(RaisesHerAttack) is not { } first)
            yield break;
        yield return Wait.For(Pointing.GuardOpening(view));
        yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogs(TUTORIAL_GCSET_026_0));
        view.Reveal(first);
        yield return Wait.For(Pointing.PointAt(first.Button!));
        yield return Wait.For(Pointing.Guard(Wait.Seconds(PanelSeconds)));
        yield return Wait.For(Pointing.PointAt(view.NodeDetail.ReleaseButton));
    }

    /// <summary>Whether a node strengthens the kind of attack with which the character fights.</summary>
    bool RaisesHerAttack(HeartScopeNode node)
    {
        var attack = data.CharacterData.Atk < data.CharacterData.Int ? eStatusType.MATK : eStatusType.PATK;
        return node.Data is { RewardType: eRewardTypes.Parameter, MNode.RewardValue: var status } && status == (int)attack;
    }
}
