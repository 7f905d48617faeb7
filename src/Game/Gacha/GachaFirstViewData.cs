namespace Nerith.Gacha;

/// <summary>The gacha that the scene is to show first; the scene's argument is named after it.</summary>
public sealed record GachaFirstViewData(int Id = -1)
{
    public const int Key = 18;

    public override string ToString() => $" GachaFirstViewData  id:{Id}";
}
