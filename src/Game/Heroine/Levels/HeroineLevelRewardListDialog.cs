/*
 * Opens a dialog with one row per rewarded level of a heroine. Initialize copies the template row
 * for each record, marks those up to the current level, and then starts SetScroll, which waits a
 * frame before it measures the list and moves it.
 */
using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_HEROINE_Lv_REWARD = "ViewNew/UI_sub_HeroineReward";

    public Observable<DialogResponse> AddHeroineLevelRewardDialog(int heroineID, int currentLevel) =>
        Ask<HeroineLevelRewardListDialogView>(PATH_DIALOG_HEROINE_Lv_REWARD, view => view.Initialize(heroineID, currentLevel));
}

/// <summary>
/// Lists what each level of a heroine brings. Levels that she has reached are marked, and the list opens at the next one.
/// </summary>
public sealed class HeroineLevelRewardListDialogView : DialogView
{
    [Authored] readonly HeroineLevelRewardElement cloneTarget = null!;
    [Authored] readonly ScrollView scrollRect = null!;
    [Authored] readonly HeroineIcon heroineIcon = null!;
    [Authored] readonly TextEx heroineName = null!, heroineLevel = null!;

    public void Initialize(int heroineId, int currentLevel)
    {
        heroineIcon.SetHeroine(heroineId);
        heroineName.Value = HeroineUtility.GetPersonalName(heroineId);
        heroineLevel.SetText(currentLevel);
        var highest = HeroineLevelUtility.GetMaxHeroineLevel();
        // The rows keep the order of the master data. The count of reached rows below stops at the
        // first higher level, so it relies on levels that ascend.
        var rows = MasterData.GetMHeroineAchievementAll()
            .Where(row => row.HeroineId == heroineId && row.Level > 1 && row.Level <= highest).ToList();
        foreach (var row in rows)
        {
            var element = cloneTarget.Another();
            element.Set(row);
            element.SetActiveBadge(currentLevel >= row.Level);
        }
        // Not every level has a reward, so rows are counted and not levels.
        Run(SetScroll(rows.TakeWhile(row => row.Level <= currentLevel).Count()));
    }

    IEnumerator<Wait> SetScroll(int rowsAbove)
    {
        yield return Wait.Frame;
        var content = scrollRect.Content;
        content.LayOutNow();
        var pitch = ((Quadnode)cloneTarget.Transform).Height + content.Node.Get<VerticalLayout>()!.Spacing;
        var hidden = content.Height - ((Quadnode)content.Parent!).Height;
        // Position 1 is the top and 0 the end. With a pitch of 100, three rows above and 600
        // hidden, the result is 0.5; eight rows above would give less than 0 and are clamped to
        // the end. A list that fits has nothing hidden and stays at the top, which also avoids
        // dividing by zero.
        scrollRect.VerticalPosition = hidden > 0 ? Math.Clamp(1 - pitch * rowsAbove / hidden, 0, 1) : 1;
    }
}
