using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>A group of toggles of which at most one is on.</summary>
public sealed class ToggleGroup : Component
{
    /// <summary>Whether the toggle that is on may be switched off.</summary>
    [Authored, DefaultValue(false)] public bool AllowsNone { get; set; }

    /// <summary>The toggles that have been active in the group.</summary>
    public IEnumerable<Toggle> Toggles => Members.Where(toggle => toggle.IsAlive);

    /// <summary>The active toggle that is on.</summary>
    public Toggle? On => Members.Find(static toggle => toggle is { IsActive: true, IsOn: true });

    internal List<Toggle> Members { get; } = [];

    /// <summary>Whether a toggle must stay on because no other is.</summary>
    internal bool Needs(Toggle toggle) =>
        !AllowsNone && IsActive && toggle.IsActive
            && !Members.Exists(other => other != toggle && other is { IsActive: true, IsOn: true });

    internal void SwitchOffAllBut(Toggle toggle)
    {
        // Listeners may add toggles or switch another one on.
        foreach (var other in Members.ToArray())
            if (other != toggle && other.IsAlive && toggle.IsOn)
                other.IsOn = false;
    }
}
