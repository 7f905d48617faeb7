using Nerith.UI;
using static Nerith.Gacha.GachaData;

namespace Nerith.Gacha;

/// <summary>The banners as a list, and the draw buttons of the chosen one.</summary>
public sealed class GachaMenuBannerView : Component
{
    const float ChosenShift = 30;
    const int Pictures = 3;

    [Authored] readonly Button entry = null!;
    [Authored] readonly List<DrawButton> drawButtons = [];

    readonly List<Button> banners = [];
    Action<Banner>? selectedContent;
    int currentIndex = -1;

    static GachaData Data => GachaData.Instance;

    Banner Current => Data.Banners[currentIndex];

    public void Create(Action<Banner> selected)
    {
        selectedContent = selected;
        foreach (var (index, banner) in Data.Banners.Index())
        {
            var copy = entry.Another();
            copy.Node.Name = $"entry{index}";
            copy.Node.Below<ImageIcon>()!.Show($"Assets/AssetBundle/UI/Banner/Banner{index % Pictures + 1}.png");
            copy.Node.Below<Text>()!.Value = banner.Name;
            copy.Clicked.Subscribe(_ => Selected(index)).AddTo(this);
            banners.Add(copy);
        }
        Selected(Data.DrawIndex);
    }

    public void Selected(int chosen)
    {
        if (chosen == currentIndex)
            return;
        currentIndex = chosen;
        foreach (var (index, banner) in banners.Index())
            ((Quadnode)banner.Node.Children[0].Transform).AnchoredPosition = new(index == chosen ? ChosenShift : 0, 0);
        foreach (var (index, button) in drawButtons.Index())
        {
            button.Node.ActiveSelf = index < Current.ApiGachas.Count;
            if (button.Node.ActiveSelf)
                button.SetGacha(Current.ApiGachas[index], Draw);
        }
        selectedContent?.Invoke(Current);
    }

    static void Draw(ApiGacha chosen)
    {
        Data.DrawApiGacha = chosen;
        GachaSceneManager.Functor.Instance.DrawGacha?.Invoke();
    }

    void OpenWebViewProvidingRatio() => Tell("提供割合", $"ガチャ【{Current.Name}】の提供割合が表示されます");

    void OpenWebViewSpecifiedCommercialTransactionLaw() => Tell("特定商取引法に基づく表記", "【特定商取引法に基づく表記】が表示されます");

    void Tell(string title, string text) => Dialog.Instance.AddConfirmDialog(title, text).Subscribe().AddTo(this);
}
