/*
 * Lists the times of day as copies of a template and passes the id of the tapped row to the Hub.
 * OnStart makes as many entries as there are rows and pairs the two by position. An entry keeps
 * its row for Click to read, so SetUp has to run before a tap arrives.
 */
using Nerith.UI;

namespace Nerith.Photo;

/// <summary>The times of day. A tap takes one and closes the window.</summary>
public sealed class PhotoWeatherSelect : PhotoBase
{
    [Authored] readonly Scenode itemRoot = null!;
    [Authored] readonly PhotoWeatherItem template = null!;

    readonly List<PhotoWeatherItem> photoWeatherItems = [];

    /// <summary>Makes entries that are missing, and takes away the last ones of too many.</summary>
    public void ChangeItemNum(int count)
    {
        // Taken from the end, so the entries that stay keep their positions: going from five to
        // three removes index 4, then 3.
        while (photoWeatherItems.Count > count)
        {
            photoWeatherItems[^1].Node.DestroyNow();
            photoWeatherItems.RemoveAt(photoWeatherItems.Count - 1);
        }
        while (photoWeatherItems.Count < count)
        {
            var item = template.Node.Instantiate(itemRoot).Get<PhotoWeatherItem>()!;
            // OnStart hides the template before copying it, so the copy is switched on here.
            item.Node.ActiveSelf = true;
            item.SetPhotoBase(this);
            item.OnClick = Click;
            photoWeatherItems.Add(item);
        }
    }

    public void Click(PhotoWeatherItem item)
    {
        Hub.SetWeatherData(item.Row!.id);
        EndSelecting();
    }

    public void EndSelecting() => Hub.DisplayWeatherSelect(false);

    protected override void OnStart()
    {
        template.Node.ActiveSelf = false;
        var rows = MasterData.GetMPhotoWeatherAllDatas().ToList();
        // The counts must match before Zip, which stops at the shorter side and would leave out
        // rows or leave entries without one.
        ChangeItemNum(rows.Count);
        foreach (var (item, row) in photoWeatherItems.Zip(rows))
            item.SetUp(row, row.id == Data.StageData.WeatherID);
    }
}

public sealed class PhotoWeatherItem : PhotoBase
{
    [Authored] readonly Button button = null!;
    [Authored] readonly TextEx weatherNameText = null!, weatherPhotoPointText = null!;
    [Authored] readonly PhotoSigns signs = null!;

    public MPhotoWeatherData? Row { get; private set; }

    public Action<PhotoWeatherItem>? OnClick { get; set; }

    public void SetUp(MPhotoWeatherData row, bool isChosen)
    {
        Row = row;
        Node.Name = $"item-{row.id}";
        weatherNameText.Value = row.name;
        weatherPhotoPointText.Value = $"{row.photo_point} pt";
        button.LooksSelected = isChosen;
        signs.Show(row.id);
    }

    public void Click() => OnClick?.Invoke(this);

    protected override void OnDestroy() => OnClick = null;
}
