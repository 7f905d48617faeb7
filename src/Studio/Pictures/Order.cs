using SkiaSharp;

namespace Nerith.Studio.Pictures;

/// <summary>A picture to be made at a sitting, and its path in the built content, without an ending.</summary>
sealed record Order(string Path, Func<Sitting, SKImage> Make);
