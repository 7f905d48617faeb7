namespace Nerith.Engine;

/// <summary>The numbers of the 32 drawing and picking layers that have a meaning for the engine. The others are free.</summary>
public static class Layers
{
    public const int Default = 0;
    public const int Transparent = 1;
    public const int NoRaycast = 2;
    public const int Water = 4;
    public const int Interface = 5;
    public const int Effects = 7;
    public const int PostProcessing = 8;

    public const uint Everything = uint.MaxValue;

    public static uint Mask(int layer) => 1u << layer;
}
