namespace Nerith.General;

/// <summary>One dialog in the queue. Disposing it takes the dialog away at once, answered or not.</summary>
public sealed class DialogData(DialogLayer layer = DialogLayer.Normal, DialogType type = DialogType.YesNo) : IDisposable
{
    readonly Dialog queue = Dialog.Instance;

    public DialogPresenter? Presenter { get; set; }

    /// <summary>Whether it goes before all others.</summary>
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
