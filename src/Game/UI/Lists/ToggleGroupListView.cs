using System.Globalization;

namespace Nerith.UI;

/// <summary>
/// The base of screens with up to three tabs and one list, which is built again for each tab. Derived classes make the
/// rows.
/// </summary>
public abstract class ToggleGroupListView : UIView
{
    public enum ToggleContent { Tab1, Tab2, Tab3 }

    /// <summary>The names of the toggles, by which the tabs are recognised.</summary>
    public const string TOGGLE_PANEL_1_NAME = "UI_parts_missionTab1", TOGGLE_PANEL_2_NAME = "UI_parts_missionTab2",
        TOGGLE_PANEL_3_NAME = "UI_TGL_TABnormal";

    /// <summary>The first child of its content is the row that is copied.</summary>
    [Authored] protected readonly ScrollView scrollRect = null!;
    [Authored] protected readonly ToggleGroupEx? toggleGroupEx = null;

    /// <summary>The rows, from the top.</summary>
    protected readonly List<Scenode> detailList = [];

    /// <summary>The number of rows that <see cref="Preparation"/> makes.</summary>
    [Authored] protected int listup_num = 10;

    /// <summary>The row that is copied.</summary>
    [Authored] protected Scenode? defaultDetailButton;

    /// <summary>The tab whose rows are shown, a <see cref="ToggleContent"/>.</summary>
    public int CurrentTabType { get; protected set; }

    /// <summary>Whether a tab has been prepared.</summary>
    public bool IsInit { get; protected set; }

    Scenode Rows => scrollRect.Content.Node;

    Toggle? ActiveToggle => toggleGroupEx?.Node.Get<ToggleGroup>()?.On;

    /// <summary>The rectangle around an element's corners in world space.</summary>
    public static Rect GetBounds(Quadnode rectTransform)
    {
        var (a, b, c, d) = rectTransform.Corners;
        var low = Vector3.Min(Vector3.Min(a, b), Vector3.Min(c, d));
        var high = Vector3.Max(Vector3.Max(a, b), Vector3.Max(c, d));
        return new Rect(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    /// <summary>Whether the second element lies completely within the first. Their edges may touch.</summary>
    public static bool Contains(Quadnode lhs, Quadnode rhs)
    {
        var (outer, inner) = (GetBounds(lhs), GetBounds(rhs));
        return inner.X >= outer.X && inner.Y >= outer.Y && inner.Right <= outer.Right && inner.Top <= outer.Top;
    }

    /// <summary>
    /// Shows the tab that is named after <see cref="CurrentTabType"/>, else the one that the template has on.
    /// </summary>
    public override void OnAwake()
    {
        defaultDetailButton ??= Rows.Children.FirstOrDefault();
        scrollRect.VerticalPosition = 1;
        var toggles = toggleGroupEx?.Node.AllBelow<Toggle>().ToList() ?? [];
        var start = toggles.Find(toggle => toggle.Node.Name == CurrentTabType.ToString(CultureInfo.InvariantCulture))
            ?? ActiveToggle
            ?? toggles.Find(toggle => TabOf(toggle) == CurrentTabType);
        start?.IsOn = true;
        OnToggleChange(start);
        toggleGroupEx?.OnChange += OnToggleChange;
    }

    public bool IsEmpty() => detailList.Count == 0;

    public void AddToDetailList(Scenode row) => detailList.Add(row);

    /// <summary>The row that holds a button; −1 for none.</summary>
    public int FindIndexFromDataList(ButtonEx button) =>
        detailList.FindIndex(row => row.AllBelow<ButtonEx>().Contains(button));

    /// <summary>Hides the tabs.</summary>
    public void toggleGroupExOff() => toggleGroupEx?.Node.ActiveSelf = false;

    /// <summary>Builds the list of a tab.</summary>
    protected virtual void Preparation(int tabType)
    {
        Clear();
        CurrentTabType = tabType;
        MainCanvas.Instance.IsTouchGuard(true);
        try
        {
            for (var i = 0; i < listup_num; i++)
                CreateDetail(i, scrollRect.Content);
            ContentResize();
            scrollRect.VerticalPosition = 1;
        }
        finally
        {
            MainCanvas.Instance.IsTouchGuard(false);
        }
    }

    /// <summary>Makes a row under the content, and hands it to <see cref="AddToDetailList"/>.</summary>
    protected abstract void CreateDetail(int aIndex, Transform transform);

    protected virtual void ContentResize()
    {
        if (Rows.Get<VerticalLayout>() is { } layout && defaultDetailButton?.Transform is Quadnode row)
            scrollRect.Content.Height = (row.Height + layout.Spacing) * detailList.Count;
    }

    /// <summary>Removes all rows except the one that is copied.</summary>
    protected virtual void Clear()
    {
        foreach (var row in Rows.Children.Skip(1))
        {
            // Hidden, because the row is only destroyed at the end of the frame and would be drawn beside the new ones.
            row.ActiveSelf = false;
            row.Destroy();
            detailList.Remove(row);
        }
    }

    protected virtual void OnToggleChange(Toggle? activeToggle)
    {
        var tab = TabOf(ActiveToggle);
        if (IsInit && tab == CurrentTabType)
            return;
        IsInit = true;
        Preparation(tab);
    }

    static int TabOf(Toggle? toggle) => (int)(toggle?.Node.Name switch
    {
        TOGGLE_PANEL_2_NAME => ToggleContent.Tab2,
        TOGGLE_PANEL_3_NAME => ToggleContent.Tab3,
        _ => ToggleContent.Tab1
    });
}
