using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>The plate of a boss at the top of the picture, with its name and a counter for its special action.</summary>
public sealed class RaidStatusBarPlate : StatusBarPlate
{
    [Authored] readonly Text textLv = null!, textName = null!;
    [Authored] readonly ChargeIcons chargeIcons = null!;
    [Authored] readonly Scenode trickHint = null!;
    [Authored] readonly TrickLine trick = null!, wallLine = null!;

    /// <summary>The marks on the bar of hit points.</summary>
    [Authored] readonly Quadnode[] stages = [];

    /// <summary>Shows level and name. Only the boss of a raid has a level; for others it is 0 and hidden.</summary>
    public void RenderText(int level, string name)
    {
        textLv.Node.ActiveSelf = level > 0;
        textLv.Value = $"LV{level}";
        textName.Value = name;
    }

    public void RenderCharge(int period, int counter, eElementType element)
    {
        chargeIcons.Node.ActiveSelf = true;
        chargeIcons.SetIcons(period, counter);
        chargeIcons.SetElement(element);
    }

    /// <summary>Tells of the boss in the line below the plate, and marks on its life bar where its special actions come.</summary>
    public void RenderTrick(ICharacterStatus boss, IBattleStatus status)
    {
        var passive = boss.EnemyPassive;
        trickHint.ActiveSelf = passive.id > 0 && StatusChangeView.IsUnlocked;
        trick.Tell(boss, status);
        wallLine.TellWall(boss, status, above: trick);
        foreach (var (index, mark) in stages.Index())
        {
            var share = passive.StagesAhead.ElementAtOrDefault(index) / 1000f;
            mark.Node.ActiveSelf = share > 0;
            mark.AnchorMin = mark.AnchorMax = new(share, 0.5f);
        }
    }

    public void DisableCharge() => chargeIcons.Node.ActiveSelf = false;
}

/// <summary>
/// The counter for a boss's special action. It has one pip for each action before that, and is full when the special action
/// is next.
/// </summary>
public sealed class ChargeIcons : Component
{
    [Authored] readonly ChargeIcon[] icons = [];
    [Authored] readonly UISwitch look = null!;

    public void SetIcons(int period, int counter)
    {
        foreach (var (i, icon) in icons.Index())
            icon.SetIcon(i >= period - 1 ? ChargeIconType.Inactive : i < counter ? ChargeIconType.On : ChargeIconType.Off);
    }

    public void SetElement(eElementType element) => look.SetElement(element);
}

/// <summary>One pip of the counter for a boss's special action.</summary>
public sealed class ChargeIcon : Component
{
    [Authored] readonly Scenode objOff = null!, objOn = null!;

    public void SetIcon(ChargeIconType type)
    {
        Node.ActiveSelf = type != ChargeIconType.Inactive;
        objOn.ActiveSelf = type == ChargeIconType.On;
        objOff.ActiveSelf = type == ChargeIconType.Off;
    }
}

/// <summary>The looks of a <see cref="ChargeIcon"/>.</summary>
public enum ChargeIconType { Inactive, Off, On }
