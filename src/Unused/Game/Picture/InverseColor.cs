namespace Qel.Graphics.PostEffect.ShaderPackage;

/// <summary>The negative of the picture.</summary>
public sealed class InverseColor : PackageBase;
