using Nerith.UI;
using static Nerith.General.SoundDefine;

namespace Nerith.Battle.UI;

/// <summary>
/// The cards of the party at the lower edge. A tap on one aims the chosen command at the heroine. Without a command for her,
/// it opens the popup that describes her buffs and states.
/// </summary>
public sealed class StatusView : Component
{
    [Authored] readonly CharacterIcon[] characterIcons = [];
    [Authored] readonly StatusChangeView statusChangeView = null!;
    [Authored] readonly Reveal reveal = null!;

    readonly CompositeDisposable disposables = [];
    BattleContext? context;
    bool isPopUpOpenable = true;

    /// <summary>Takes a heroine as the target of the chosen command; false if it isn't for her.</summary>
    public Func<ICharacterStatus, bool>? Aim { get; set; }

    public void Init(BattleContext context, ICharacterStatus? active)
    {
        this.context = context;
        disposables.Clear();
        foreach (var (icon, character) in characterIcons.Zip(context.Friends))
        {
            character.Common.RecoverSPObservable.Subscribe(icon.InitSp).AddTo(disposables);
            icon.Button.Clicked.Subscribe(_ => Explain(character.Status, context)).AddTo(disposables);
        }
        RenderCharacters(active, isChangeActiveChara: true);
    }

    /// <summary>Shows the present state of the party. The gauges are animated from their last values.</summary>
    public void RenderCharacters(ICharacterStatus? active, bool isChangeActiveChara)
    {
        if (context is null)
            return;
        var readyBefore = characterIcons.Sum(static icon => icon.ReadySkills);
        Render(context.Status.Friends.Statuses, animate: true);
        if (isChangeActiveChara)
            foreach (var icon in characterIcons)
                icon.SetActive(active is not null && icon.Unit == active);
        if (reveal.IsShown && characterIcons.Sum(static icon => icon.ReadySkills) > readyBefore)
            SoundUtility.PlaySE(eSoundIDs.se_0298_btl_skiilcharge_full);
    }

    /// <summary>Fills the tutorial's copy of the strip.</summary>
    public void SetTutorialStatus(IReadOnlyList<ICharacterStatus> party) => Render(party, animate: false);

    public void SetActive(bool isShown) => reveal.Show(isShown);

    /// <summary>Closes the popup and keeps it closed for the rest of the battle.</summary>
    public void PopupClose()
    {
        isPopUpOpenable = false;
        statusChangeView.Close();
    }

    protected override void OnDestroy() => disposables.Dispose();

    void Render(IReadOnlyList<ICharacterStatus> party, bool animate)
    {
        for (var i = 0; i < characterIcons.Length; i++)
        {
            characterIcons[i].Node.ActiveSelf = i < party.Count;
            if (i < party.Count)
                characterIcons[i].Render(party[i], isHeroine: true, animate);
        }
    }

    void Explain(ICharacterStatus unit, BattleContext battle)
    {
        if (Aim?.Invoke(unit) != true && isPopUpOpenable && StatusChangeView.IsUnlocked)
            statusChangeView.Open(unit, battle);
    }
}
