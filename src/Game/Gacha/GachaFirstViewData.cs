namespace Nerith.Gacha;

/// <summary>The gacha that the scene shows first. Its type's name is also the key of that scene argument.</summary>
public sealed record GachaFirstViewData(int Id = -1)
{
    public const int Key = 18;

    public override string ToString() => $" GachaFirstViewData  id:{Id}";
}
