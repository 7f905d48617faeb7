using static Qel.Graphics.RenderingUtility.ShaderID;

namespace Nerith.Battle;

/// <summary>A character in a skill's show: its position, its measures, and whether it is drawn.</summary>
public sealed class Performer
{
    /// <summary>The height in metres for which effects are made.</summary>
    const float UsualHeight = 1.7f;

    /// <summary>Seconds in which a shot follows a head. Without this delay the picture would shake at every step.</summary>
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
        // Weapons are siblings of the character, in its slot.
        surfaces = [.. (character.Node.Parent ?? character.Node).AllBelow<MeshRenderer>(inactive: true)];
        var whole = ExtentOf(character.Node) ?? new Bounds(new(-0.3f, 0, -0.3f), new(0.3f, UsualHeight, 0.3f));
        extent = new Bounds(whole.Min * Model.Scale, whole.Max * Model.Scale);
        headAtRest = Head is null ? Vector3.UnitY * Height * 0.85f : Model.ToLocal(Head.Position);
    }

    /// <summary>The transform that a show moves.</summary>
    public Transform Body { get; }

    /// <summary>The root of the bones. It may stand behind <see cref="Body"/>.</summary>
    public Transform Model { get; }

    public Transform? Head { get; }

    public Vector3 Feet => Model.Position;

    public float LowestEye => character.LowestEye();

    /// <summary>The point at which shots look for the head. It follows the real head with a delay.</summary>
    public Vector3 SeenHead => Model.ToWorld(headAtRest) + moved;

    public float Height => extent.Max.Y;

    /// <summary>Half the character's width, without spread arms or wings.</summary>
    public float Radius => MathF.Min(extent.Size.X / 2, Height * 0.3f);

    /// <summary>The distance from the feet to the point in front of them at which a blow lands.</summary>
    public float Front => MathF.Max(extent.Max.Z * 0.75f, 0.15f) + Breadth * 0.35f;

    /// <summary>
    /// How broad the character is, from 0 for a slim one to 1 for one that hides others in a shot from the side.
    /// </summary>
    public float Breadth => Math.Clamp(extent.Size.X - 1.6f, 0, 1);

    public float Back => MathF.Max(-extent.Min.Z * 0.6f, 0.15f);

    /// <summary>The scale of effects on the character.</summary>
    public float Size => Math.Clamp(MathF.Sqrt(Height / UsualHeight), 0.85f, 1.8f);

    /// <summary>Whether the character is not drawn because it would be in the camera's way.</summary>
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

    /// <summary>The box around all visible meshes in their original poses. Null if there is no mesh.</summary>
    static Bounds? ExtentOf(Scenode figure)
    {
        Bounds? whole = null;
        foreach (var renderer in figure.AllBelow<MeshRenderer>())
            if (renderer.Mesh is { Bounds: var part })
                whole = whole is { } others ? new(Vector3.Min(others.Min, part.Min), Vector3.Max(others.Max, part.Max)) : part;
        return whole;
    }

    /// <summary>Keeps the present light on the character while the stage is darkened, or lights it like the stage again.</summary>
    public void Spotlight(bool isOn)
    {
        foreach (var renderer in surfaces)
            foreach (var name in light)
                if (isOn)
                    renderer.Values.Set(name, Shader.Globals.GetColor(name));
                else
                    renderer.Values.Unset(name);
    }

    /// <summary>Moves <see cref="SeenHead"/> towards the head for a time. With infinite seconds it arrives there.</summary>
    public void CatchUp(float seconds)
    {
        if (Head is not null)
            moved = Vector3.Lerp(moved, Head.Position - Model.ToWorld(headAtRest), 1 - MathF.Exp(-seconds / Lag));
    }

    /// <summary>Adds points that enclose the character, also if the motion has moved it away from its node.</summary>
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
