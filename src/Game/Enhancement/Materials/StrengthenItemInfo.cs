namespace Nerith.UI;

/// <summary>
/// One material with the buttons that choose it. A material that is not held has a button to where it is found.
/// </summary>
public sealed class StrengthenItemInfo : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly Text itemName = null!, expValue = null!, amount = null!, stock = null!;
    [Authored] readonly Button increment10 = null!, decrement = null!, decrement10 = null!;
    [Authored] readonly Scenode notSelectable = null!, counter = null!, effective = null!, chosen = null!;

    MaterialChoice choice = null!;

    [Authored] public Button Increment { get; } = null!;

    public MaterialChoice.Stack Stack { get; private set; } = null!;

    public Action? OnClick { get; set; }

    public void SetItem(MaterialChoice within, MaterialChoice.Stack stack)
    {
        choice = within;
        Stack = stack;
        icon.ShowBare(ItemIconType.Item, stack.Item.Id);
        icon.LongClick = _ => OpenNavigate();
        itemName.Value = stack.Item.Name;
        expValue.Value = $"+{stack.Item.EffectValue:N0}";
        stock.Value = $"/ {stack.Held:N0}";
        effective.ActiveSelf = choice.Target.IsEffective(stack.Item);
        notSelectable.ActiveSelf = stack.Held == 0;
        counter.ActiveSelf = stack.Held > 0;
        UpdateButton();
    }

    public void UpdateButton()
    {
        amount.Value = $"{Stack.Amount:N0}";
        chosen.ActiveSelf = decrement.Interactable = decrement10.Interactable = Stack.Amount > 0;
        Increment.Interactable = increment10.Interactable = choice.CanAdd(Stack);
    }

    void Change(int step)
    {
        choice.Set(Stack, Stack.Amount + step);
        OnClick?.Invoke();
    }

    void OpenNavigate() => ItemNavigation.OpenNavigate(this, ItemIconType.Item, Stack.Item.Id);
}
