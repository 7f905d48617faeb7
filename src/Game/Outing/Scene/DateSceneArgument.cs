namespace Nerith.Date;

/// <summary>Which outing the scene is to play.</summary>
public sealed class DateSceneArgument(DatingData outing)
{
    public int mDatingDataID => DatingData.Id;

    public DatingData DatingData { get; set; } = outing;
}
