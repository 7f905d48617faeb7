/*
 * Opens a dialog in which the player edits a set of filter seeds, and stores the result under a
 * key. AddFilterDialog hands the key, the seeds and the callbacks to the presenter's OnAwake,
 * which prepares the content and makes the back action a cancel. Decide and Cancel both answer the
 * dialog.
 */
using Nerith.UI;
using FilterAction = System.Action<Nerith.General.DialogResponse, Nerith.UI.FilterContent>;

namespace Nerith.General;

public static partial class UnusedDialogs
{
    extension(Dialog dialogs)
    {
        /// <summary>
        /// Lets the player change the filter that is stored under a key. It is stored only if the player confirms.
        /// </summary>
        /// <param name="onClear">What the clear button does; by default it resets all controls.</param>
        public Observable<DialogResponse> AddFilterDialog(string key, FilterContent.FilterSeedType seeds,
            FilterAction? onDecide = null, FilterAction? onClear = null, FilterAction? onCancel = null) =>
            dialogs.Ask<FilterDialogPresenter>(FilterContentBase.SeedPath("FilterDialog"), dialog =>
                dialog.OnAwake(key, seeds, onDecide, onClear ?? (static (_, content) => content.ResetFilters()), onCancel));
    }
}

public sealed class FilterDialogView : DialogView
{
    [Authored] public FilterContent Content { get; } = null!;
}

public sealed class FilterDialogPresenter : DialogPresenter
{
    [Authored] readonly FilterDialogView filterView = null!;

    string key = "";
    FilterAction? onDecide, onClear, onCancel;

    FilterContent Content => filterView.Content;

    public void OnAwake(string storedAs, FilterContent.FilterSeedType seeds, FilterAction? decide, FilterAction? clear,
        FilterAction? cancel)
    {
        key = storedAs;
        onDecide = decide;
        onClear = clear;
        onCancel = cancel;
        // Builds the controls before Load, so that the stored choice has seeds to go into.
        Content.CreateSeedsUI(seeds);
        Content.Load(key);
        SetBackAction(Cancel);
    }

    public void Decide() => Answer(DialogResponse.Confirm, () =>
    {
        // The callback runs before Save, so changes that it makes to the content are stored too;
        // if it throws, Save is not reached.
        onDecide?.Invoke(DialogResponse.Confirm, Content);
        Content.Save(key);
    });

    /// <summary>
    /// Gives no answer and saves nothing, so a cleared filter is stored only by a later Decide.
    /// </summary>
    public void Clear() => onClear?.Invoke(DialogResponse.Non, Content);

    public void Cancel() => Answer(DialogResponse.No, () => onCancel?.Invoke(DialogResponse.No, Content));
}
