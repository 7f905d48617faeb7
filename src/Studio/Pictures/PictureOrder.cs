using SkiaSharp;

namespace Nerith.Studio.Pictures;

/// <summary>A picture to be made at a session, and its path in the built content, without an ending.</summary>
sealed record PictureOrder(string Path, Func<PhotoSession, SKImage> Make);
