namespace Nerith.Date;

/// <summary>Argument of the outing scene: the outing to play.</summary>
public sealed class DateSceneArgument(DatingData outing)
{
    public int mDatingDataID => DatingData.Id;

    public DatingData DatingData { get; set; } = outing;
}
