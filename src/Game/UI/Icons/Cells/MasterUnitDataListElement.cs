using Nerith.UI;

namespace Nerith.General;

/// <summary>
/// A cell in a list of all units of a kind. Units that the player does not own are greyed out, and cards then have a
/// hint how to get them.
/// </summary>
public sealed class MasterUnitDataListElement : Component
{
    public enum FixedDataType { MCahracter, MCard, MItem, MWeapon }

    [Authored] readonly ItemIcon icon = null!;

    /// <summary>Shows the large picture of a character or card; null in cells without room for it.</summary>
    [Authored] readonly ItemIcon? portrait = null;

    [Authored] readonly ButtonEx? elementButton = null, hintButton = null;
    [Authored] readonly TextEx? unitName = null;

    public FixedDataType DataType { get; private set; }

    public int SelectId { get; private set; }

    public Action<int, Scenode>? OnClick { get; set; }

    public void SetData(MItem row) => Show(FixedDataType.MItem, ItemIconType.Item, row.Id, row.Name);

    public void SetData(MWeapon row) => Show(FixedDataType.MWeapon, ItemIconType.Weapon, row.Id, row.Name);

    public void SetData(MCharacter row)
    {
        Show(FixedDataType.MCahracter, ItemIconType.Character, row.Id, row.Name);
        icon.DisableAttribute();
    }

    public void SetData(MCard row)
    {
        Show(FixedDataType.MCard, ItemIconType.Card, row.Id, row.Name);
        icon.DisableLimitBreak();
        icon.DisableAttribute();
    }

    public void SetGrayout(bool key, string? message = null)
    {
        elementButton?.Interactable = !key;
        icon.SetDisable(key, message);
        hintButton?.Node.ActiveSelf = key;
    }

    public void SetGlow(bool key) => icon.SetSelected(key);

    protected override void OnCreate()
    {
        elementButton?.Clicked.Subscribe(_ => OnClick?.Invoke(SelectId, Node)).AddTo(this);
        hintButton?.Clicked.Where(_ => DataType == FixedDataType.MCard)
            .SelectMany(static _ => Dialog.Instance.AddHintDialog(HintType.Card,
                static () => MissionUtility.GoToGacha(), true))
            .Subscribe().AddTo(this);
    }

    void Show(FixedDataType table, ItemIconType kind, int id, string name)
    {
        unitName?.Value = name;
        DataType = table;
        SelectId = id;
        icon.ShowAlone(kind, id);
        portrait?.ShowBare(table == FixedDataType.MCard ? ItemIconType.CardView : ItemIconType.CharacterView, id);
    }
}
