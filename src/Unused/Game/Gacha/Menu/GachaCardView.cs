using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>
/// A tile with a featured card, character or item. Taps are off until <see cref="SetOnClickInteractable"/>.
/// </summary>
public sealed class GachaCardView : Component
{
    [Authored] readonly ImageIcon image = null!;
    [Authored] readonly Shape rare = null!, frame = null!;
    [Authored] readonly Text num = null!;
    [Authored] readonly Button btn = null!;

    Action? onClick;

    public void Show(GachaItemType type, int id)
    {
        if (type == GachaItemType.Card)
            SetCard(id);
        else if (type == GachaItemType.Character)
            SetArmor(id);
        else
            SetItem(eRewardTypes.Item, id, 1);
    }

    public void SetCard(int cardId, Action? clicked = null)
    {
        HideAll();
        if (MasterData.GetMCard(cardId) is not { } row)
            return;
        Fill(AssetPath.ToEditCardTexturePath(cardId, cardId), clicked);
        rare.Style = $"stars{row.Rare}";
        frame.Style = $"frame{row.Rare}";
        rare.Node.ActiveSelf = frame.Node.ActiveSelf = true;
    }

    public void SetArmor(int characterId, Action? clicked = null) =>
        Fill(AssetPath.ToEditCharacterTexturePath(characterId, characterId), clicked);

    public void SetItem(eRewardTypes type, int id, int quantity, Action? clicked = null)
    {
        var path = AssetPath.ToRewardTexturePath(type, id);
        Fill(path, clicked);
        num.Value = path.Length > 0 ? $"{quantity}" : "";
    }

    public void SetOnClickInteractable(bool isOn) => btn.Interactable = isOn;

    public void HideAll()
    {
        image.Clear();
        rare.Node.ActiveSelf = frame.Node.ActiveSelf = btn.Interactable = false;
        num.Value = "";
        onClick = null;
    }

    protected override void OnCreate() => btn.Clicked.Subscribe(_ => onClick?.Invoke()).AddTo(this);

    void Fill(string picture, Action? clicked)
    {
        HideAll();
        if (picture.Length == 0)
            return;
        image.Show(picture);
        onClick = clicked;
    }
}
