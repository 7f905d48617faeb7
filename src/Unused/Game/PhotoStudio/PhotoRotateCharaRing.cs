using Nerith.UI;

namespace Nerith.Photo;

/// <summary>
/// A wheel of faces that the player turns. After the player lets go, the face at the left comes to rest in front, and whoever
/// passes the front is told of.
/// </summary>
[OnQuad]
public sealed class PhotoRotateCharaRing : Component, IUpdate, IPress, IDrag
{
    /// <summary>Degrees of the front, how far around it a passing face is told of, and how fast the ring comes to rest.</summary>
    const float Front = 180, FrontReach = 20, RestStep = 1;

    [Authored] readonly RotateLayoutGroup layoutGroup = null!;
    [Authored] readonly float sensitivity = 1;

    List<PhotoRotateCharaElement> elements = [];
    float currentEulerAngle, swipingEulerAngle;
    bool isSwiping;

    [Authored] public AuthoredEvent<PhotoRotateCharaElement> OnChangeCharacter { get; private set; } = new();

    public void OnPointerDown(Pointer pointer)
    {
        swipingEulerAngle = AngleOf(pointer);
        currentEulerAngle = layoutGroup.EulerAngle;
        isSwiping = true;
    }

    public void OnDrag(Pointer pointer)
    {
        var angle = AngleOf(pointer);
        currentEulerAngle = Euler.Normalize(currentEulerAngle + (angle - swipingEulerAngle) * sensitivity);
        swipingEulerAngle = angle;
    }

    public void OnPointerUp(Pointer pointer) => isSwiping = false;

    public void Update()
    {
        elements = [.. elements.OrderByDescending(static element => element.Transform.LocalPosition.X)];
        foreach (var (place, element) in elements.Index())
            element.Priority = place;
        if (isSwiping)
            layoutGroup.EulerAngle = currentEulerAngle;
        else if (elements is [.., var leftmost] && leftmost.EulerAngle != Front)
        {
            var way = Math.Clamp(Front - leftmost.EulerAngle, -RestStep, RestStep);
            layoutGroup.EulerAngle = Euler.Normalize(layoutGroup.EulerAngle + way);
        }
    }

    /// <summary>Tells of a face that comes before the front, or leaves it.</summary>
    public void ChangeAngle(PhotoRotateCharaElement element, float angle, float before)
    {
        if (Euler.CircleThrough(Front + FrontReach, before, angle) || Euler.CircleThrough(Front - FrontReach, before, angle))
            OnChangeCharacter.Invoke(element);
    }

    protected override void OnStart()
    {
        elements = [.. layoutGroup.Node.AllBelow<PhotoRotateCharaElement>()];
        elements.ForEach(element => element.OnChangeAngle = ChangeAngle);
    }

    /// <summary>Degrees from the right to the pointer, in the direction of the ring's order.</summary>
    float AngleOf(Pointer pointer)
    {
        if (((Quadnode)Transform).FromScreen(pointer.Position) is not { } point || point == Vector2.Zero)
            return 0;
        var degrees = float.RadiansToDegrees(MathF.Atan2(point.Y, point.X));
        return Euler.Normalize(layoutGroup.OrderRule == RotateLayoutGroup.OrderRuleType.Clockwise ? -degrees : degrees);
    }
}

/// <summary>A face on the ring. It grows and brightens towards the front, and lies above those behind it.</summary>
[OnQuad]
public sealed class PhotoRotateCharaElement : Component, IUpdate
{
    /// <summary>The order of the hindmost face among all canvases.</summary>
    const int LowestOrder = 100;

    [Authored] readonly HeroineIcon? charaImage = null;

    float pastEulerAngle = -1;

    [Authored] public int CharacterID { get; set; } = -1;

    [Authored] public bool IsSelect { get; set; }

    /// <summary>Its place in the order of drawing; 0 lies lowest.</summary>
    public int Priority { get; set; }

    /// <summary>
    /// Called when the ring turns, with this element, its angle now and its angle in the frame before.
    /// </summary>
    public Action<PhotoRotateCharaElement, float, float>? OnChangeAngle { get; set; }

    /// <summary>Where it stands on the ring; the front is at 180.</summary>
    public float EulerAngle => Node.Get<RotateLayoutElement>()?.EulerAngle ?? 0;

    /// <summary>The smaller angle between two others.</summary>
    public static float InferiorAngle(float a, float b) => MathF.Min(Euler.Normalize(a - b), Euler.Normalize(b - a));

    /// <summary>The opacity of the face: from 0 at the back of the ring to 1 at its front.</summary>
    public float GetAlpha() => InferiorAngle(EulerAngle, 0) / 180;

    public float GetAngle() => EulerAngle - 180;

    public void Update()
    {
        if (EulerAngle != pastEulerAngle)
        {
            OnChangeAngle?.Invoke(this, EulerAngle, pastEulerAngle);
            pastEulerAngle = EulerAngle;
        }
        var nearness = GetAlpha();
        foreach (var graphic in Node.Children.Select(static child => child.Get<Graphic>()).OfType<Graphic>())
            graphic.Color = graphic.Color with { A = nearness };
        Transform.LocalAngles = new(0, 0, GetAngle());
        Transform.LocalScale = new(nearness);
        Node.GetOrAdd<Canvas>().Order = LowestOrder + Priority;
        if (charaImage is not null && CharacterID >= 0)
            charaImage.SetHeroine(CharacterID, IsSelect ? HeroineIconType.DiaOnFace : HeroineIconType.DiaFace);
    }

    protected override void OnDestroy() => OnChangeAngle = null;
}
