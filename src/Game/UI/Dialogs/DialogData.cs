namespace Nerith.General;

/// <summary>An entry of the dialog queue. Disposing it removes the dialog at once, also without an answer.</summary>
public sealed class DialogData(DialogLayer layer = DialogLayer.Normal, DialogType type = DialogType.YesNo) : IDisposable
{
    readonly Dialog queue = Dialog.Instance;

    public DialogPresenter? Presenter { get; set; }

    /// <summary>Whether the dialog opens at once instead of waiting in the queue.</summary>
    public bool IsPriority => layer != DialogLayer.Normal || type >= DialogType.Upgrade;

    public void Dispose()
    {
        var presenter = Presenter;
        Presenter = null;
        queue.RemoveDialog(this);
        presenter.Alive()?.Remove();
    }
}

public enum DialogLayer { Normal, ItemDetail, Emergency }

public enum DialogType
{
    YesNo, Confirm, ContentRelease, WeaponEnhance, ArmorLimitOver, EquipSell,
    Upgrade = 100, UpgradeConfirm, UpgradeComplate, CandyDetail
}
