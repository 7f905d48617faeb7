using Nerith.UI;

namespace Nerith.Home;

// What taps, swipes and the wheel do on the stage: from the overview to one heroine, to her close-up, and back.
public sealed partial class HomeCharacterManager
{
    const int Nobody = -1;

    /// <summary>Shares of the window: within the first a touch is a tap, beyond the second a swipe.</summary>
    const float TapShare = 0.05f, SwipeShare = 1f / 3;

    /// <summary>Seconds after a turn of the wheel in which it is not read, as it turns on for a while.</summary>
    const float WheelPause = 0.5f;

    Action<int>? onZoom;
    BackButtonManager.Handle? handle;
    IDisposable? presses;
    int focusedCharaId = Nobody;
    double wheelTime = double.NegativeInfinity;

    /// <summary>What the pointer was pressed on; null while no press counts.</summary>
    Touched? press;

    enum Touched { Nothing, Heroine }

    /// <summary>The id of the character on whom the camera focuses; −1 in the overview.</summary>
    public int FocusedCharaId => focusedCharaId;

    /// <summary>The camera is on its way; touches wait.</summary>
    public bool IsInTransition { get; private set; }

    static bool IsOverlaid => !Header.IsInstance || Header.Instance.IsEmphasisButton
        || UIManager.Instance.GetDialogCanvas().IsOpen
        || MainCanvas.Instance.GetOverlayCanvas()?.ViewCount > 0 || MainCanvas.Instance.ContentViewCount > 1;

    /// <summary>Stops reading touches, until this component is switched on again.</summary>
    public void Dispose()
    {
        presses?.Dispose();
        presses = null;
        press = null;
    }

    /// <summary>From a heroine back to the overview.</summary>
    public void ReturnForcus()
    {
        if (IsInTransition || mapLocator is not { } locator)
            return;
        focusedCharaId = Nobody;
        Run(ZoomTransition(isZoomIn: false, Nobody));
        HomeManager.Instance.HomeCharacterCamera(isInit: true);
        locator.Run(locator.ChangeToBaseCamera());
    }

    protected override void OnEnable() => presses = Input.Pressed.Subscribe(pointer => press = PressOn(pointer));

    protected override void OnDisable() => Dispose();

    protected override void OnDestroy() => handle?.Dispose();

    Touched? PressOn(Pointer pointer)
    {
        if (IsInTransition || pointer.IsOverInterface)
            return null;
        return pointer.Over is null ? Touched.Nothing : Touched.Heroine;
    }

    void ReadPointer(Pointer pointer)
    {
        if (pointer.WentUp && press is { } touched)
        {
            press = null;
            if (!IsInTransition && !IsOverlaid)
                Lift(touched, HomeCameraManager.DragOf(pointer));
        }
        else if (pointer.Wheel.Y != 0 && presses is not null && Time.UnscaledNow > wheelTime + WheelPause && !IsInTransition
            && !IsOverlaid && Targets.InInterface(pointer.Position) is null)
        {
            wheelTime = Time.UnscaledNow;
            Pinch(isCloser: pointer.Wheel.Y > 0, pointer.Position);
        }
    }

    /// <param name="offset">From the press to the release, as shares of the window.</param>
    void Lift(Touched touched, Vector2 offset)
    {
        // In a close-up, every drag goes around the heroine.
        var isSwipe = MathF.Abs(offset.X) > SwipeShare && !mapLocator!.IsCameraUp;
        if (focusedCharaId == Nobody)
        {
            if (isSwipe)
                Run(Travel(mapLocator!.MoveBaseCamera(isNext: offset.X > 0)));
        }
        else if (isSwipe)
            Neighbour(offset.X > 0 ? 1 : -1)?.InvokeOnclick();
        else if (touched == Touched.Nothing && MathF.Max(MathF.Abs(offset.X), MathF.Abs(offset.Y)) <= TapShare)
            ReturnForcus();
    }

    /// <summary>
    /// Goes one step closer or further. From the overview it goes to the heroine under the mouse, or to that of the station.
    /// </summary>
    void Pinch(bool isCloser, Vector2 position)
    {
        var home = HomeManager.Instance;
        if (focusedCharaId == Nobody)
        {
            if (isCloser)
                (Targets.At(position)?.Get<CharacterController>()
                    ?? listCharacterController.ElementAtOrDefault(mapLocator!.BaseCameraPos))
                    ?.InvokeOnclick();
        }
        else if (isCloser)
        {
            if (!mapLocator!.IsCameraUp)
                home.ZoomCharacterCamera();
        }
        else if (mapLocator!.IsCameraUp)
            home.HomeCharacterCamera(isInit: true);
        else
            ReturnForcus();
    }

    /// <summary>The next heroine to a side, past empty places.</summary>
    CharacterController? Neighbour(int step)
    {
        var taken = Taken.ToList();
        var index = taken.FindIndex(controller => controller.CharacterId == focusedCharaId);
        return taken.Count > 1 ? taken[(index + step + taken.Count) % taken.Count] : null;
    }

    void ZoomIn(CharacterController controller)
    {
        var id = controller.CharacterId;
        if (IsInTransition || id < 1 || mapLocator?.IsZoomCamera(id) != false)
            return;
        focusedCharaId = id;
        onZoom?.Invoke(id);
        HomeCamera();
        Run(ZoomTransition(isZoomIn: true, id));
    }

    IEnumerator<Wait> Travel(IEnumerator<Wait> move)
    {
        IsInTransition = true;
        try
        {
            HomeManager.Instance.HideCharaMessage();
            yield return Wait.For(move);
        }
        finally
        {
            IsInTransition = false;
        }
    }

    IEnumerator<Wait> ZoomTransition(bool isZoomIn, int zoomCharaId)
    {
        var home = HomeManager.Instance;
        handle?.Dispose();
        handle = isZoomIn ? BackButtonManager.RegisterBackAction(Back) : null;
        IsInTransition = true;
        home.HideCharaMessage();
        home.ShowFocusTransitionEffect();
        var isCut = false;
        try
        {
            yield return Wait.Seconds(MapLocator.DollyTransitionSec / 2);
            ActivateCharacters(!isZoomIn, zoomCharaId);
            isCut = true;
            yield return Wait.Seconds(MapLocator.DollyTransitionSec / 2);
            // The camera's own change ends in this frame too.
            yield return Wait.Frame;
        }
        finally
        {
            if (!isCut)
                ActivateCharacters(!isZoomIn, zoomCharaId);
            home.HideFocusTransitionEffect();
            IsInTransition = false;
        }
    }

    void Back()
    {
        if (MainCanvas.Instance.IsTopView<HomeTopView>())
            ReturnForcus();
        else
            BackButtonManager.Instance.ClickBase();
    }
}
