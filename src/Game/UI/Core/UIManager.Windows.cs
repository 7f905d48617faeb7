namespace Nerith.UI;

// One canvas for each window, made when it is first asked for.
public sealed partial class UIManager
{
    public const int SORT_ORDER_DISPATCH_CANVAS = 50;

    readonly Dictionary<string, AddedCanvas> dictionaryAddedCanvas = [];

    public AddedCanvas GetDispatchCanvas(string windowName) =>
        dictionaryAddedCanvas.GetValueOrDefault(windowName) ?? CreateCanvas(windowName);

    /// <summary>
    /// Destroys the canvas of a window with all its screens. The screens' closing events are not raised.
    /// </summary>
    public void RemoveCanvas(string windowName)
    {
        if (dictionaryAddedCanvas.Remove(windowName, out var canvas))
            canvas.Node.DestroyNow();
        AddedTransform.Node.ActiveSelf = dictionaryAddedCanvas.Count > 0;
    }

    /// <summary>Nothing calls this.</summary>
    public void SetActiveDispatchCanvasAll(bool active)
    {
        foreach (var canvas in dictionaryAddedCanvas.Values)
            canvas.Node.ActiveSelf = active;
    }

    /// <summary>
    /// Shows one canvas and hides the others. A canvas that is visible is not switched, because that would end the
    /// routines of its screens.
    /// </summary>
    internal void ShowOnly(AddedCanvas? shown)
    {
        foreach (var canvas in dictionaryAddedCanvas.Values)
            canvas.Node.ActiveSelf = canvas == shown;
    }

    AddedCanvas CreateCanvas(string windowName)
    {
        var canvas = ResourceLoader.Load<Scenode>("Prefabs/AddedCanvas")!.Instantiate(AddedTransform.Node).Get<AddedCanvas>()!;
        canvas.Node.Name = windowName;
        canvas.Canvas.Order = SORT_ORDER_DISPATCH_CANVAS;
        canvas.OverlayManager.Node.SetParent(headerTransform.Node);
        dictionaryAddedCanvas.Add(windowName, canvas);
        AddedTransform.Node.ActiveSelf = true;
        return canvas;
    }
}
