using Nerith.UI;
using static Nerith.Gacha.GachaData;

namespace Nerith.Gacha;

/// <summary>Describes the featured card that the pager shows, and puts a heroine on the stage beside it.</summary>
public sealed class GachaMenuContentView : Component
{
    public sealed record PickupData(GachaItemType Type, int Id);

    const int HostessArmor = 5101001;

    static readonly string[] descriptions =
    [
        "強力な全体攻撃スキル持ち！\n火曜のダンジョン攻略などが有利に！",
        "全体攻撃スキルで敵を一掃！\n土属性の木曜ダンジョン攻略のお供に！",
        "強力な一撃必殺スキル！\nボス戦やランク戦で活躍間違いなし！",
        "強力な一撃必殺スキル持ち！\nボス戦やランク戦で活躍間違いなし！",
        "単体に強い火属性魔法スキル！\n風属性の敵を焼き尽くす！",
        "単体・全体どちらも対応可能！\n火属性の敵に強い",
        "希少なバフ消しスキルで\n戦闘を有利に進めよう！",
        "全体攻撃に全体回復有り！\nどんな局面にも強い！"
    ];

    [Authored] readonly Scenode explanation = null!;
    [Authored] readonly Text cardName = null!, description = null!;

    GachaMenuContentScrollView scrollView = null!;
    PickupData? shown;

    public void Create(GachaMenuContentScrollView pager)
    {
        scrollView = pager;
        scrollView.Create(SetCardExplanation);
    }

    public void Selected(Banner banner)
    {
        explanation.ActiveSelf = false;
        scrollView.CreateContents([.. banner.Featured.Select(static row =>
            new PickupData((GachaItemType)row.Type, row.PickupTargetId))]);
    }

    void SetCardExplanation(PickupData page)
    {
        shown = page;
        explanation.ActiveSelf = page.Type == GachaItemType.Card;
        cardName.Value = MasterData.GetMCard(page.Id)?.Name ?? "";
        description.Value = descriptions.ElementAtOrDefault(page.Id - 1) ?? "";
        if (page.Type == GachaItemType.Card)
            Gacha3DManager.Instance.CreateCharacter(new()
            {
                ArmorId = HostessArmor, Pos = new(0.9f, -0.6f, -2.5f), Rot = new(0, 190, 0),
                IsUseSimpleAnimatorController = true,
                Ended = static () => Gacha3DManager.Instance.ShowCharacter(true)
            });
    }

    void NextCard() => scrollView.AddPage();

    void ShowDetails() =>
        Dialog.Instance.AddGachaCardDetailView(new(shown!.Type, shown.Id, isPickup: true, isChangeLevel: true))
            .Subscribe().AddTo(this);
}

/// <summary>An endless pager through the featured cards, characters or items of a banner.</summary>
public sealed class GachaMenuContentScrollView : Component
{
    [Authored] readonly SnapScroll snapScroll = null!;
    [Authored] readonly InfiniteScroll infiniteScroll = null!;
    [Authored] readonly GachaCardView page = null!;

    IReadOnlyList<GachaMenuContentView.PickupData> pages = [];

    public void Create(Action<GachaMenuContentView.PickupData> turned) => snapScroll.OnPageChanged += () =>
    {
        if (pages.Count > 0)
            turned(pages[(snapScroll.Page % pages.Count + pages.Count) % pages.Count]);
    };

    public void AddPage() => snapScroll.Move(++snapScroll.Page, isPlayAnimation: true);

    public void CreateContents(IReadOnlyList<GachaMenuContentView.PickupData> pickups)
    {
        pages = pickups;
        foreach (var former in infiniteScroll.ItemList)
            former.Node.DestroyNow();
        infiniteScroll.ItemList.Clear();
        foreach (var (type, id) in pickups)
        {
            var tile = page.Another();
            tile.Show(type, id);
            infiniteScroll.ItemList.AddLast((Quadnode)tile.Transform);
        }
        infiniteScroll.InstantateItemCount = pickups.Count;
        infiniteScroll.StartScroll();
        infiniteScroll.Reposition();
        snapScroll.Page = 0;
        snapScroll.Move(0, isPlayAnimation: false);
    }
}
