using SkiaSharp;

namespace Nerith.Studio.Pictures;

/// <summary>A picture of a model that the game needs, and its path in the built content, without an ending.</summary>
sealed record PictureOrder(string Path, Func<PhotoSession, SKImage> Make);
