namespace Nerith.Motion;

/// <summary>The automatic mouth as <see cref="KuchiMakaseBase"/> has it, under a name that templates can use.</summary>
public sealed class KuchiMakaseSimple : KuchiMakaseBase;
