namespace Nerith.UI;

/// <summary>What stands over the dress room: the costumes at the right, and the heroine's words below her.</summary>
public sealed class DressRoomSelectView : UIView
{
    const float TextFadeSeconds = 0.15f;

    [Authored] readonly ButtonEx decideButton = null!;
    [Authored] readonly TextEx heroineName = null!, nameTextMesh = null!, commentText = null!;
    [Authored] readonly CanvasGroup textParentObject = null!;
    [Authored] readonly UISwitch uiSwitch = null!;

    [Authored] public DressRoomCharacterPage CharacterPage { get; } = null!;

    /// <summary>The part of the screen beside the costumes.</summary>
    [Authored] public Quadnode TextBoxSpacer { get; } = null!;

    public void SetHeroine(int heroineId) => heroineName.Value = $"{HeroineUtility.GetPersonalName(heroineId)}の衣装";

    public void SetInteractable(bool isInteractable) => decideButton.Interactable = isInteractable;

    public void SetMode(DressRoomSelect mode) => uiSwitch.SetMode((SwitchMode)mode);

    public void ChangeTab(DressRoomSelectTab tab) => SetMode(tab.Type);

    public void ShowTextBox(string speaker, string text)
    {
        nameTextMesh.Value = speaker;
        commentText.Value = text;
        textParentObject.Alpha = 0;
        textParentObject.Node.ActiveSelf = true;
        textParentObject.FadeTo(1, TextFadeSeconds);
    }

    public void HideTextBox() => textParentObject.Node.ActiveSelf = false;
}

/// <summary>What the screen lets the player choose; the numbers are those of its switch.</summary>
public enum DressRoomSelect { None = 0, Dress = 4, Pose, Background }

/// <summary>A tab that stands for one mode of the screen; its toggle calls <see cref="Click"/>.</summary>
public sealed class DressRoomSelectTab : Component
{
    [Authored] public DressRoomSelect Type { get; }

    public Action<DressRoomSelectTab>? OnClick { get; set; }

    public void Click() => OnClick?.Invoke(this);
}
