namespace Nerith.UI;

/// <summary>The engine's aspect fitter under another name.</summary>
public sealed class FixedAspectRatioFiltter : AspectFitter;
