using System.Globalization;
using System.Text;

namespace Nerith.Robot;

/// <summary>What the player sees: finds things by name and says why one cannot be used.</summary>
readonly struct Screen
{
    /// <param name="Position">The middle of the thing, in pixels from the picture's lower left corner.</param>
    /// <param name="Fault">Why it cannot be had; null when it can.</param>
    public readonly record struct Finding(Vector2 Position, string? Fault);

    public Finding Find(string name) => Choose(name, static node => Look(node));

    public Finding FindForTouch(string name) => Choose(name, static node => Touch(node));

    /// <summary>The scenes and everything that could be pressed now.</summary>
    public string Describe()
    {
        var controls = Controls().ToLookup(node => node.Name);
        return new StringBuilder("Scenes: ").AppendJoin(", ", Scenes.List.Select(scene => scene.Name))
            .Append("\nOn screen: ").AppendJoin(", ", controls.SelectMany(same => same.Count() == 1 ? [same.Key] : same.Select(Path)))
            .ToString();
    }

    /// <summary>What could be pressed now.</summary>
    public IEnumerable<Scenode> Controls() => Visible().Where(node => node.Get<Control>() is not null && Touch(node).Fault is null);

    /// <summary>Everything that answers to a press now, whether or not it is a control.</summary>
    public IEnumerable<Target> Targets() =>
        from node in Visible()
        where Handlers.Has<IClick>(node) || Handlers.Has<IPress>(node)
        let found = Touch(node)
        where found.Fault is null
        select new Target(Path(node).Replace("(Clone)", ""), found.Position.X / Canvas.PixelsPerUnit,
            (Display.Current!.Height - found.Position.Y) / Canvas.PixelsPerUnit);

    public IEnumerable<string> Texts() =>
        Visible().Where(node => Look(node).Fault is null).Select(node => node.Get<Text>()?.Value)
            .OfType<string>().Where(text => text.Length > 0);

    static Finding Choose(string name, Func<Scenode, Finding> judge)
    {
        var steps = name.Split('/');
        var found = Visible().Where(node => Matches(node, steps)).ToList();
        if (found.Count == 0)
            return new(default, $"There is no \"{name}\" on screen.");
        var usable = found.Select(node => (Node: node, Finding: judge(node))).Where(entry => entry.Finding.Fault is null).ToList();
        return usable.Count switch
        {
            0 => judge(found[0]),
            1 => usable[0].Finding,
            _ => new(default, $"\"{name}\" may be {string.Join(" or ", usable.Select(entry => Path(entry.Node)))}; write more of the path.")
        };
    }

    static IEnumerable<Scenode> Visible() => Scenes.All.SelectMany(scene => scene.Everything()).Where(node => node.ActiveInHierarchy);

    static Finding Look(Scenode node)
    {
        var position = PositionOf(node);
        var (width, height) = (Display.Current!.Width, Display.Current.Height);
        if (position.X < 0 || position.Y < 0 || position.X >= width || position.Y >= height)
            return new(position, $"{Path(node)} lies outside of the picture.{HintFor(node)}");
        return new(position, IsFaded(node) ? $"{Path(node)} is faded out." : null);
    }

    static bool IsFaded(Scenode? node) =>
        node is not null && (node.Get<CanvasGroup>() is { IsActive: true, Alpha: < 0.01f } || IsFaded(node.Parent));

    static Finding Touch(Scenode node)
    {
        var seen = Look(node);
        if (seen.Fault is not null)
            return seen;
        if (node.Get<Control>() is { TakesInput: false })
            return seen with { Fault = $"{Path(node)} takes no input." };
        if (node.Above<Control>() is { } control && PressShield.Holds(control, seen.Position))
            return seen with { Fault = $"{Path(node)} has only just come where something else was pressed." };
        var over = Engine.Targets.At(seen.Position);
        return seen with
        {
            Fault = over is null ? $"{Path(node)} takes no touches."
                : over == node || over.IsBelow(node) ? null
                : !node.IsBelow(over) ? $"{Path(node)} is covered by {Path(over)}."
                : IsPartOf(node, over) ? null
                : $"{Path(node)} is out of reach; a touch falls through to {Path(over)}.{HintFor(node)}"
        };
    }

    static string HintFor(Scenode node) => node.Above<ScrollView>() is null ? "" : " It belongs to a list; scroll there first.";

    /// <summary>
    /// A part that takes no touches itself leaves them to what it is a part of. A control on the way there has been passed over,
    /// as on a screen that is still opening.
    /// </summary>
    static bool IsPartOf(Scenode node, Scenode whole) => node == whole || node.Get<Control>() is null && IsPartOf(node.Parent!, whole);

    static Vector2 PositionOf(Scenode node)
    {
        if (node.Transform is Quadnode quad)
            return quad.ToScreen(quad.Rect.Center);
        var position = Camera.Main?.WorldToScreen(node.Transform.Position) ?? new(-1, -1, 0);
        return new(position.X, position.Y);
    }

    static bool Matches(Scenode? node, string[] steps)
    {
        if (node is null || !Matches(node, steps[^1]))
            return false;
        var left = steps.Length - 2;
        for (var above = node.Parent; above is not null && left >= 0; above = above.Parent)
            if (Matches(above, steps[left]))
                left--;
        return left < 0;
    }

    /// <summary>A step is a name, or "name[2]" for the third child of that name. Copies answer to the name of their original.</summary>
    static bool Matches(Scenode node, string step)
    {
        var bracket = step.IndexOf('[');
        var name = bracket < 0 ? step : step[..bracket];
        if (NameOf(node) != name && node.Name != name)
            return false;
        if (bracket < 0)
            return true;
        var number = int.Parse(step[(bracket + 1)..^1], CultureInfo.InvariantCulture);
        return node.Parent?.Children.Where(child => child.ActiveSelf && NameOf(child) == name).ElementAtOrDefault(number) == node;
    }

    static string NameOf(Scenode node) => node.Name.Replace("(Clone)", "");

    public static string Path(Scenode node) => node.Parent is null ? node.Name : $"{Path(node.Parent)}/{node.Name}";
}

/// <summary>Something that can be pressed.</summary>
/// <param name="Path">The names of its nodes from the scene down.</param>
/// <param name="X">Its middle, from the upper left corner, in units of the interface.</param>
public readonly record struct Target(string Path, float X, float Y);
