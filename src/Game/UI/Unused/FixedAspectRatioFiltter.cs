namespace Nerith.UI;

/// <summary>The engine's aspect fitter under the game's name for it.</summary>
public sealed class FixedAspectRatioFiltter : AspectFitter;
