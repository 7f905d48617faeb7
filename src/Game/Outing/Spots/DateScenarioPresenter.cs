using Nerith.Api.DataUserDating;
using Nerith.Date;
using static Nerith.General.LevelManager;

namespace Nerith.UI;

public sealed record DateScenarioArgument(MHeroine MHeroine);

/// <summary>The stories that the ranks of a heroine's places have opened, to be seen again.</summary>
public sealed class DateScenarioPresenter : UIPresenter<DateScenarioArgument>
{
    [Authored] readonly CellList list = null!;

    protected override void OnAwake(DateScenarioArgument data)
    {
        var stories = (
            from row in MasterData.GetMDatingAll()
            where row.HeroineId == data.MHeroine.Id
            let outing = new DatingData(row)
            from mean in Enum.GetValues<DateTabMean>()
            where mean >= DateTabMean.RankUpEvent1to2
            select (outing, Mean: mean)).ToList();
        list.Show<DateScenarioElement>(stories.Count,
            (cell, place) => cell.SetUp(stories[place].Mean, stories[place].outing, data.MHeroine));
    }
}

/// <summary>A story that belongs to a rank of a place. One that is still closed tells how it is opened.</summary>
public sealed class DateScenarioElement : Component
{
    [Authored] readonly ButtonEx button = null!;
    [Authored] readonly TextEx text = null!, title = null!;
    [Authored] readonly ItemIcon thumbnail = null!;
    [Authored] readonly Scenode lockIcon = null!;

    DateTabMean mean = DateTabMean.Invalid;
    DatingData dating = null!;
    MHeroine mHeroine = null!;
    DateSpot? dateSpot;

    public bool IsInteractable => DateDataUtility.IsPlayableScenario(dateSpot.GetSpotLevel(), mean);

    /// <summary>The rank that was left when the story came.</summary>
    int MeanToDisplayRank => (int)mean - 1;

    string SpotName => dating.Id > 0 ? dating.SpotData.Name : Word.ERROR_TITLE;

    public void SetUp(DateTabMean shown, DatingData outing, MHeroine heroine)
    {
        (mean, dating, mHeroine) = (shown, outing, heroine);
        dateSpot = LocalUser.Instance.GetDatingData(outing.Id);
        thumbnail.ShowBare(ItemIconType.DatingThumbnail, outing.DatingSpotId);
        text.Value = $"{SpotName} スポットRank{MeanToDisplayRank}";
        title.Value = IsInteractable ? MasterData.GetMScenario(DateDataUtility.GetScenarioID(outing, mean, 0))?.Name ?? "" : "？？？";
        lockIcon.ActiveSelf = !IsInteractable;
        if (IsInteractable)
            button.SetOriginalColor();
        else
            button.SetDisabledColor();
    }

    void Click()
    {
        if (!IsInteractable)
            Dialog.Instance.AddConfirmDialog("おでかけシナリオの解放条件",
                $"{SpotName}のおでかけを行い\nスポットRank{MeanToDisplayRank}をクリアすると解放されます").Subscribe().AddTo(this);
        else if (DateDataUtility.GetScenarioID(dating, mean, 0) is > 0 and var scenario)
            QuestUtility.StartDateScenario(scenario, dating.Id, mHeroine, SceneType.Communicate).Subscribe().AddTo(this);
        else
            Dialog.Instance.AddConfirmDialog("データ不整合", $"スポットRank『{(int)mean}』の\nデータが見つかりません").Subscribe().AddTo(this);
    }
}
