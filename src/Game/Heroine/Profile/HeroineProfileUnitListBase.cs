using Nerith.UI;
using Contents = Nerith.UI.HeroineProfileUtility.ContentsType;

namespace Nerith.General;

/// <summary>
/// Lists a heroine's characters or cards, owned ones first. A tap opens the stories or the voices of one, depending on
/// the tab.
/// </summary>
public abstract class HeroineProfileUnitListBase : Component
{
    [Authored] readonly CellList list = null!;

    /// <summary>Whose characters or cards are listed; 0 for all heroines.</summary>
    public int FilteringHeroineId { get; private set; }

    /// <summary>Id of the character or card that was opened last.</summary>
    public int SelectId { get; private set; }

    /// <summary>The notebook's open tab. Some lists serve several tabs.</summary>
    public Contents CurrentContents { get; set; }

    public void UpdateHeroine(int heroineId)
    {
        FilteringHeroineId = heroineId;
        UpdateList();
    }

    public void ClickElement(int id)
    {
        SelectId = id;
        MainCanvas.AddHeroineContents(new(CurrentContents, id))?.BeforeClose += () => this.Alive()?.UpdateList();
    }

    protected abstract void UpdateList();

    protected void Show<T>(
        IEnumerable<T> rows, Func<T, int> idOf, Func<T, bool> isOwned, Action<MasterUnitDataListElement, T> fill)
    {
        var sorted = rows.OrderByDescending(isOwned).ToList();
        list.Show<MasterUnitDataListElement>(sorted.Count, (cell, index) =>
        {
            var row = sorted[index];
            fill(cell, row);
            cell.OnClick = (id, _) => ClickElement(id);
            cell.SetGrayout(!isOwned(row), isOwned(row) ? null : Word.NOT_POSSESSED);
            cell.SetGlow(idOf(row) == SelectId);
        });
    }

    protected bool IsWanted(int heroineId) => FilteringHeroineId == 0 || heroineId == FilteringHeroineId;
}

/// <summary>The player's characters of a heroine.</summary>
public sealed class HeroineProfileCharaList : HeroineProfileUnitListBase
{
    /// <summary>Lists only characters that were available for a limited time.</summary>
    public bool IsLimitedOnly { get; set; }

    protected override void UpdateList() => Show(
        MasterData.GetMCharacterAll().Where(row => row.BookId >= 1 && IsWanted(row.HeroineId) && IsOwned(row)
            && (!IsLimitedOnly || row.IsLimited == 1)),
        static row => row.Id, IsOwned, static (cell, row) => cell.SetData(row));

    // A character of whom the player only has pieces has a record too, but no date at which she joined.
    static bool IsOwned(MCharacter row) => LocalUser.Instance.GetTUserCharacterInventoryByCharaId(row.Id) is { GetAt: not "" };

    void Hint() => Dialog.Instance.AddHintDialog(HintType.Chara).Subscribe().AddTo(this);
}

/// <summary>A heroine's cards that have stories, also those that the player lacks.</summary>
public sealed class HeroineProfileCardList : HeroineProfileUnitListBase
{
    protected override void UpdateList() => Show(
        MasterData.GetMCardAll()
            .Where(row => row.BookId >= 1 && HeroineProfileUtility.IsHaveCardScenario(row) && IsWanted(row.HeroineId)),
        static row => row.Id, static row => LocalUser.Instance.GetTUserCardInventoryByCardId(row.Id) is not null,
        static (cell, row) => cell.SetData(row));
}
