using Nerith.UI;

namespace Nerith.General;

public sealed partial class Dialog
{
    public const string PATH_DIALOG_HEROINE_SELECT = "Prefabs/SubView/Album/UI_SubWin_HeroineSelect";

    /// <summary>Lets the player choose a heroine: one tab for each character that is to be displayed.</summary>
    /// <param name="onClick">Called with the id of the chosen character.</param>
    public Observable<DialogResponse> AddHeroineSelectDialog(string message, Func<MCharacter, bool> isDisplay,
        Func<MCharacter, bool> isSelectable, Action<int>? onClick) =>
        Ask<HeroineSelectPresenter>(
            PATH_DIALOG_HEROINE_SELECT, dialog => dialog.OnAwake(message, isDisplay, isSelectable, onClick));

    public Observable<DialogResponse> AddHeroineSelectDialog(
        Func<MCharacter, bool> isDisplay, Func<MCharacter, bool> isSelectable, Action<int>? onClick) =>
        AddHeroineSelectDialog("", isDisplay, isSelectable, onClick);
}

public sealed class HeroineSelectPresenter : DialogPresenter
{
    [Authored] readonly Text message = null!;
    [Authored] readonly HeroineSelectTab tab = null!;

    public void OnAwake(string text, Func<MCharacter, bool> isDisplay, Func<MCharacter, bool> isSelectable, Action<int>? onClick)
    {
        message.Value = text;
        message.Node.ActiveSelf = text.Length > 0;
        foreach (var row in MasterData.GetMCharacterAll().Where(isDisplay))
        {
            var copy = tab.Another();
            copy.Set(row.HeroineId, isSelectable(row));
            copy.Button.Clicked.Subscribe(_ => Answer(DialogResponse.Confirm, () => onClick?.Invoke(row.Id))).AddTo(this);
        }
    }
}

public sealed class HeroineSelectTab : Component
{
    [Authored] readonly HeroineIcon charaIcon = null!;
    [Authored] readonly Text charaName = null!;
    [Authored] readonly Scenode locked = null!;

    public Button Button => Node.Get<Button>()!;

    public void Set(int heroineId, bool isSelectable)
    {
        Node.Name = $"heroine-{heroineId}";
        charaIcon.SetHeroine(heroineId);
        charaName.Value = MasterData.GetMHeroine(heroineId)?.PersonalName ?? "";
        Button.Interactable = isSelectable;
        locked.ActiveSelf = !isSelectable;
    }
}
