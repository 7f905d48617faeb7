using Nerith.Api.DataUserDeck;
using static Nerith.Tutorial.TutorialFlag;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI;

/// <summary>
/// One row of a deck with all its slots. A tap on a slot changes its unit, a long press enhances it. The screens that
/// change a unit also save the deck.
/// </summary>
public sealed class FormationEditUnitPresenter : UIPresenter<FormationEditUnitPresenter.Context>
{
    /// <param name="ChangeFlagAction">Runs after each change of the deck.</param>
    public sealed record Context(int DeckNum, int UnitIndex, int SelectedEventId, Action? ChangeFlagAction = null);

    [Authored] readonly FormationEditUnitView view = null!;

    Context context = null!;
    List<Deck> beforeDeck = [];
    int unitIndex;
    bool isTutorialPlaying;

    IReadOnlyList<Deck> Rows => LocalUser.Instance.GetDeckCharactersByNumber(context.DeckNum);

    Deck Row => Rows[unitIndex];

    public override void ReturnUpdated()
    {
        if (!isTutorialPlaying && FormationTutorial.IsRunning)
            Run(ShowTutorial());
    }

    protected override void OnAwake(Context data)
    {
        context = data;
        unitIndex = data.UnitIndex;
        beforeDeck = [.. Rows.Select(static row => row.Clone())];
        ChosenParty.LeaveNobodyOut();

        var main = view.DeckCharacterStausInfo.CharaInfo;
        var eventId = data.SelectedEventId;
        main.SetPushAction(() => CharaMenuUtility.TapMainChara(Row, eventId, Notice));
        main.SetHoldAction(() => Strengthen(main.InventoryData));
        foreach (var (index, icon) in view.SubCharas.Index())
            Bind(icon, DeckSlot.Subs[index], () => CharaMenuUtility.TapSubChara(Row, index, eventId, Notice));
        foreach (var (index, icon) in view.SupportCards.Index())
            Bind(icon, DeckSlot.Cards[index], () => CharaMenuUtility.TapSupportCard(Row, index, eventId, Notice));
        Bind(view.Weapon, DeckSlot.Weapon, () => CharaMenuUtility.TapWeapon(Row, eventId, Notice));
        SetAllData();
        if (FormationTutorial.IsBeginning)
            Run(ShowCharacterChangeTutorial());
        else if (FormationTutorial.IsRunning)
            Run(ResumeTutorial());
    }

    static string GetLockEquipAreaMessage(int rarity) => string.Format(null, Word.LOCK_EQUIP_AREA, Word.STAR[rarity - 1]);

    void Bind(DeckSlotIcon icon, DeckSlot slot, Action change)
    {
        icon.Button.Clicked.Subscribe(_ =>
        {
            if (icon.IsLocked)
                UIManager.CreateToast(GetLockEquipAreaMessage(slot.OpeningRarity));
            else
                change();
        }).AddTo(this);
        icon.Icon.LongClick = _ => Strengthen(icon.IsLocked ? null : icon.Data);
    }

    void Strengthen(InventoryData? unit) => Strengthening.OpenAny(unit)?.BeforeClose += () => Notice(EditType.All);

    void ShowNeighbour(int by)
    {
        unitIndex = (unitIndex + by + Rows.Count) % Rows.Count;
        SetAllData();
    }

    void SetAllData() => view.Show(Row, unitIndex, context.SelectedEventId);

    /// <summary>
    /// Shows the row again after an edit, and reports a change. All slots are shown anew, whichever was edited: units
    /// change places with those of other slots and rows.
    /// </summary>
    void Notice(EditType edited)
    {
        SetAllData();
        if (Rows.SequenceEqual(beforeDeck))
            return;
        beforeDeck = [.. Rows.Select(static row => row.Clone())];
        context.ChangeFlagAction?.Invoke();
    }

    IEnumerator<Wait> ShowCharacterChangeTutorial()
    {
        yield return Wait.For(Pointing.GuardOpening(view));
        yield return Wait.For(Pointing.PointAt(view.DeckCharacterStausInfo.CharaInfo.Icon!.Button!));
    }

    /// <summary>Goes on with a tutorial that the end of the game has interrupted.</summary>
    IEnumerator<Wait> ResumeTutorial()
    {
        yield return Wait.For(Pointing.GuardOpening(view));
        yield return Wait.For(ShowTutorial());
    }

    IEnumerator<Wait> ShowTutorial()
    {
        isTutorialPlaying = true;
        if (!FormationTutorial.IsDone(Local_Flag.FORMATION_SUPPORT_CHANGED))
        {
            yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogs(TUTORIAL_GCSET_005_1));
            yield return Wait.For(Pointing.PointAt(view.SupportCards[0].Button, () => isTutorialPlaying = false));
        }
        else if (!FormationTutorial.IsDone(Local_Flag.FORMATION_AUTO_CHANGED))
        {
            yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogsWithWait(TUTORIAL_GCSET_005_2));
            view.BeforeClose += static () => Header.Instance.EmphasisButton(null);
            Header.Instance.EmphasisBackButton();
        }
    }
}
