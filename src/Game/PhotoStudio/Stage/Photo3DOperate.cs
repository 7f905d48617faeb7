using static Nerith.Photo.PhotoCacheData;

namespace Nerith.Photo;

/// <summary>
/// Lies below the studio's controls and takes what touches the 3D picture: a drag moves what the camera menu says, the
/// wheel or a pinch changes the lens, and a tap chooses a heroine.
/// </summary>
[OnQuad]
public sealed class Photo3DOperate : PhotoBase, IUpdate, IDrag, IClick
{
    /// <summary>Units of the interface. A touch that moves further is a drag and no tap.</summary>
    const float TapReach = 16;

    /// <summary>How far from a heroine's middle a tap still hits her, in metres.</summary>
    const float BodyWidth = 0.3f;

    [Authored] readonly Pinch? pinch = null;
    [Authored] readonly PhotoStudioCharacterManager? heroines = null;

    /// <summary>Degrees for a drag across the whole height and the whole width.</summary>
    [Authored] readonly Vector3 rotateCoefficient = new(-360, -540, 0);

    public Action<Vector3>? OnRotate { get; private set; }

    public Action<Vector3>? OnTranslation { get; private set; }

    public Action<float>? OnScaling { get; private set; }

    int Order => Cache.SelectCharaButtonOrder;

    public void SetAction(Action<Vector3>? rotate, Action<Vector3>? translate, Action<float>? scale)
    {
        OnRotate = rotate;
        OnTranslation = translate;
        OnScaling = scale;
    }

    public void Update()
    {
        ChooseActions();
        if (pinch is not null && pinch.Delta != 0 && Targets.InInterface(Input.Primary.Position) == Node)
            Pinch(pinch.Delta);
    }

    /// <param name="delta">Positive when the fingers spread, which brings the picture nearer.</param>
    public void Pinch(float delta)
    {
        if (delta != 0 && Cache.CurrentCamera is { } camera)
            Hub.SetCameraFOV(Math.Clamp(camera.FieldOfView - delta, PhotoEvent.NarrowestView, PhotoEvent.WidestView));
    }

    public void OnDrag(Pointer pointer)
    {
        if (Input.Touches.Count > 1)
            return;
        var share = pointer.Delta / Canvas.PixelsPerUnit / ((Quadnode)Transform).Rect.Size;
        OnRotate?.Invoke(new(share.Y * rotateCoefficient.X, share.X * rotateCoefficient.Y, 0));
        OnTranslation?.Invoke(GetTranslation(share));
        OnScaling?.Invoke(share.Y);
    }

    public void OnPointerClick(Pointer pointer)
    {
        var distance = Vector2.Distance(pointer.Position, pointer.PressPosition);
        if (distance <= TapReach * Canvas.PixelsPerUnit && HeroineAt(pointer.Position) is { } order)
            heroines?.OnPointerClickDelegate(order);
    }

    /// <summary>
    /// How many metres to the right and upwards a drag moves the camera, so that what is photographed stays under the
    /// pointer.
    /// </summary>
    public Vector3 GetTranslation(Vector2 share)
    {
        if (Cache.CurrentCamera is not { } camera)
            return new(share.X, 0, share.Y);
        var height = 2 * Distance(camera) * MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2));
        return new(share.X * height * camera.Aspect, 0, share.Y * height);
    }

    public void CharacterRotate(Vector3 degrees) => Hub.CharaModelRotate(Order, degrees with { X = 0 });

    /// <summary>The heroine goes where the drag goes on the screen, whichever way the camera looks.</summary>
    public void CharacterTranslate(Vector3 offset)
    {
        var turn = (Cache.CurrentCamera?.Transform.WorldAngles.Y ?? 0) - Hub.Transform.WorldAngles.Y;
        Hub.CharaModelTranslate(Order, Vector3.Transform(offset, Angles.ToRotation(new(0, turn, 0))));
    }

    public void CharacterCameraRotate(Vector3 degrees) => Hub.CharaCameraRotate(Order, degrees with { Y = -degrees.Y });

    public void CharacterCameraTranslate(Vector3 offset) => Hub.CharaCameraTranslate(Order, new(-offset.X, -offset.Z, 0));

    public void CharacterCameraScaling(float change) => Hub.CharaCameraScaling(Order, change);

    /// <summary>A drag across the picture turns the view by about as much as the picture holds.</summary>
    public void WorldCameraRotate(Vector3 degrees) =>
        Hub.WorldCameraRotation(new Vector3(degrees.X, -degrees.Y, degrees.Z) * (Cache.CurrentCamera?.FieldOfView ?? 0) / 360);

    public void WorldCameraTranslate(Vector3 offset) => Hub.WorldCameraTransition(new(-offset.X, 0, -offset.Z));

    protected override void OnDestroy() => SetAction(null, null, null);

    void ChooseActions()
    {
        var isHers = Data.IsSelectingChara;
        switch (Cache.Operate3DTarget, Cache.CurrentOperateMode)
        {
            case (OperateTarget.Chara, OperateMode.Rotate):
                SetAction(CharacterRotate, null, null);
                break;
            case (OperateTarget.Chara, OperateMode.Translation):
                SetAction(null, CharacterTranslate, null);
                break;
            case (OperateTarget.Camera, OperateMode.Rotate):
                SetAction(isHers ? CharacterCameraRotate : WorldCameraRotate, null, null);
                break;
            case (OperateTarget.Camera, OperateMode.Translation):
                SetAction(null, isHers ? CharacterCameraTranslate : WorldCameraTranslate, null);
                break;
            case (OperateTarget.Camera, OperateMode.Scaling) when isHers:
                SetAction(null, null, CharacterCameraScaling);
                break;
        }
    }

    /// <summary>To the selected heroine, else to the middle of the cast.</summary>
    float Distance(Camera camera)
    {
        var subject = Cache.CharaModelDatas.ElementAtOrDefault(Order)?.CharaRootObject?.Transform.Position
            ?? Hub.Transform.ToWorld(PhotoCharaData.InitialPosition);
        return MathF.Max(Vector3.Dot(subject - camera.Transform.Position, camera.Transform.Forward), 0.5f);
    }

    /// <summary>The slot of the heroine who is seen at a point of the picture.</summary>
    public int? HeroineAt(Vector2 screen)
    {
        if (Cache.CurrentCamera is not { } camera)
            return null;
        var sight = camera.ScreenToRay(screen);
        int? found = null;
        var nearest = float.PositiveInfinity;
        foreach (var (order, model) in Cache.CharaModelDatas.Index())
        {
            var figure = model.CharaModelObject?.Get<Figures.LiveFigure>();
            var distance = figure is null ? null : DistanceTo(figure, sight);
            if (distance is null || distance >= nearest)
                continue;
            found = order;
            nearest = distance.Value;
        }
        return found;
    }

    /// <summary>The distance along a line of sight at which it hits a heroine's body; null if it misses her.</summary>
    static float? DistanceTo(Figures.LiveFigure figure, Ray sight)
    {
        var feet = figure.Transform.Position;
        var offset = feet - sight.Origin;
        var flat = new Vector2(sight.Direction.X, sight.Direction.Z);
        if (flat.LengthSquared() < 1e-6f)
            return null;
        var distance = Vector2.Dot(new(offset.X, offset.Z), flat) / flat.LengthSquared();
        var point = sight.At(distance);
        var isHit = distance > 0 && point.Y > feet.Y && point.Y < feet.Y + figure.Height
            && Vector2.Distance(new(point.X, point.Z), new(feet.X, feet.Z)) < BodyWidth;
        return isHit ? distance : null;
    }
}
