/*
 * Opens a dialog that shows a title, a message and a row of rewards. Set fills the view, and
 * SetTitle builds the title from one copy of the template per letter, then scales the line to fit.
 */
using Nerith.Api.DataReward;
using Nerith.UI;

namespace Nerith.General;

public static partial class UnusedDialogs
{
    public const string PATH_DIALOG_ITEM_RARE_REWARD = "Prefabs/SubView/Battle/UI_TCB_RareDrop";

    extension(Dialog dialogs)
    {
        /// <summary>Celebrates a rare find; the first three rewards are shown.</summary>
        public Observable<Unit> OpenDialogRareItem(string title, string message, IReadOnlyList<Reward> rewards, string confirm,
            Action? closed = null) =>
            dialogs.Ask<ItemRareDialogView>(PATH_DIALOG_ITEM_RARE_REWARD, view => view.Set(title, message, rewards, confirm),
                closed: closed)
                .AsUnitObservable();
    }
}

/// <summary>The letters of the title arrive one after another, above the rewards.</summary>
public sealed class ItemRareDialogView : DialogView
{
    const float FirstLetterSeconds = 1;

    [Authored] readonly float titleLetterSpacing = 100, titleTimeLag = 0.05f;

    /// <summary>The hidden template of a letter.</summary>
    [Authored] readonly Text titleChar = null!;

    [Authored] readonly Text messageText = null!;
    [Authored] readonly List<RewardCell> drops = [];
    [Authored] readonly Button btnOk = null!;

    public void Set(string title, string message, IReadOnlyList<Reward> rewards, string confirm)
    {
        SetTitle(title);
        messageText.Value = message;
        btnOk.Node.Below<Text>()!.Value = confirm;
        // The authored cells set the limit, not the rewards: with three cells and two rewards the
        // third cell is hidden, and a fourth reward would not be shown.
        foreach (var (index, drop) in drops.Index())
        {
            drop.Node.ActiveSelf = index < rewards.Count;
            if (rewards.ElementAtOrDefault(index) is { } reward)
                drop.Set((eRewardTypes)reward.RewardType, reward.RewardId, reward.Quantity);
        }
    }

    void SetTitle(string title)
    {
        // Positions are centred on zero: at a spacing of 100, three letters stand at -100, 0 and
        // 100, four at -150, -50, 50 and 150.
        foreach (var (index, character) in title.Index())
        {
            var letter = titleChar.Another();
            letter.Value = $"{character}";
            ((Quadnode)letter.Transform).AnchoredPosition = new(titleLetterSpacing * (index - (title.Length - 1) / 2f), 0);
            // Each letter's move lasts a little longer than the last: with a lag of 0.05 the first
            // takes 1 second, the eleventh 1.5.
            letter.Node.Get<TweenFirst>()?.SetMove(new(Duration: FirstLetterSeconds + titleTimeLag * index));
        }
        // A long title becomes smaller as a whole.
        var line = (Quadnode)titleChar.Transform.Parent!;
        line.LocalScale = new Vector3(MathF.Min(1, line.Width / (titleLetterSpacing * title.Length)));
    }
}
