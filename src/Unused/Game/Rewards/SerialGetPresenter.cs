namespace Nerith.UI;

/// <summary>Thanks the player for a serial code.</summary>
public sealed class SerialGetPresenter : AnimationPresenterBase<SerialGetPresenter.Context>
{
    public sealed record Context;
}

public sealed class SerialGetView : UIView;
