using static Qel.Graphics.RenderingUtility.ShaderID;

namespace Nerith.Battle;

/// <summary>A figure as a show sees it: where it stands, how much room it takes, and whether it may be seen.</summary>
public sealed class Performer
{
    /// <summary>The height for which effects are drawn.</summary>
    const float UsualHeight = 1.7f;

    /// <summary>Seconds in which a shot catches up with a head; at once it would jerk with every step.</summary>
    const float Lag = 0.07f;

    static readonly ShaderName[] light = [DiffuseRemapColor, SpecularRemapColor, EmissionRemapColor];

    readonly List<MeshRenderer> surfaces;
    readonly Bounds extent;
    readonly Vector3 headAtRest;
    readonly BattleCharacter character;
    Vector3 moved;

    public Performer(BattleCharacter character)
    {
        this.character = character;
        Body = character.Transform;
        Model = character.Node.FindBelow("Top_Null")?.Transform ?? Body;
        Head = character.Locator.THead;
        // Her weapons hang beside her, in her slot.
        surfaces = [.. (character.Node.Parent ?? character.Node).AllBelow<MeshRenderer>(inactive: true)];
        var whole = ExtentOf(character.Node) ?? new Bounds(new(-0.3f, 0, -0.3f), new(0.3f, UsualHeight, 0.3f));
        extent = new Bounds(whole.Min * Model.Scale, whole.Max * Model.Scale);
        headAtRest = Head is null ? Vector3.UnitY * Height * 0.85f : Model.ToLocal(Head.Position);
    }

    /// <summary>What a show moves.</summary>
    public Transform Body { get; }

    /// <summary>The root of its bones, which may stand further back.</summary>
    public Transform Model { get; }

    public Transform? Head { get; }

    public Vector3 Feet => Model.Position;

    public float LowestEye => character.LowestEye();

    /// <summary>Where a shot takes its head to be.</summary>
    public Vector3 SeenHead => Model.ToWorld(headAtRest) + moved;

    public float Height => extent.Max.Y;

    /// <summary>Half its width, without what spread arms or wings add.</summary>
    public float Radius => MathF.Min(extent.Size.X / 2, Height * 0.3f);

    /// <summary>How far before its feet a blow meets it.</summary>
    public float Front => MathF.Max(extent.Max.Z * 0.75f, 0.15f) + Breadth * 0.35f;

    /// <summary>
    /// From 0 for a slim figure to 1 for one whose shoulders would hide whoever stands before it from the side.
    /// </summary>
    public float Breadth => Math.Clamp(extent.Size.X - 1.6f, 0, 1);

    public float Back => MathF.Max(-extent.Min.Z * 0.6f, 0.15f);

    /// <summary>By how much effects on it are enlarged.</summary>
    public float Size => Math.Clamp(MathF.Sqrt(Height / UsualHeight), 0.85f, 1.8f);

    /// <summary>It stands in the camera's way, and is not drawn.</summary>
    public bool IsVeiled
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            foreach (var renderer in surfaces)
                renderer.IsVeiled = value;
        }
    }

    /// <summary>The box around all meshes that are shown, each as it was made; none where there is no mesh.</summary>
    static Bounds? ExtentOf(Scenode figure)
    {
        Bounds? whole = null;
        foreach (var renderer in figure.AllBelow<MeshRenderer>())
            if (renderer.Mesh is { Bounds: var part })
                whole = whole is { } others ? new(Vector3.Min(others.Min, part.Min), Vector3.Max(others.Max, part.Max)) : part;
        return whole;
    }

    /// <summary>It keeps the light that the stage has now, however dark that grows; or is lit with the stage again.</summary>
    public void Spotlight(bool isOn)
    {
        foreach (var renderer in surfaces)
            foreach (var name in light)
                if (isOn)
                    renderer.Values.Set(name, Shader.Globals.GetColor(name));
                else
                    renderer.Values.Unset(name);
    }

    /// <summary>Brings <see cref="SeenHead"/> nearer to the head; with infinite seconds, there.</summary>
    public void CatchUp(float seconds)
    {
        if (Head is not null)
            moved = Vector3.Lerp(moved, Head.Position - Model.ToWorld(headAtRest), 1 - MathF.Exp(-seconds / Lag));
    }

    /// <summary>Adds points that enclose it, also where a clip has it lunge or leap from its feet.</summary>
    public void Outline(List<Vector3> points)
    {
        foreach (var height in (ReadOnlySpan<float>)[MathF.Max(moved.Y, 0) / 2, Height + MathF.Max(moved.Y, 0)])
        {
            var middle = Feet + moved with { Y = height };
            points.Add(middle + Model.Forward * MathF.Max(Front, Radius));
            points.Add(middle - Model.Forward * MathF.Max(Back, Radius));
            points.Add(middle + Model.Right * Radius);
            points.Add(middle - Model.Right * Radius);
        }
    }
}
