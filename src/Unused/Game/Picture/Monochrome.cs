namespace Qel.Graphics.PostEffect.ShaderPackage;

/// <summary>Leaves only greys.</summary>
public sealed class Monochrome : PackageBase;
