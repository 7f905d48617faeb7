using Nerith.UI;
using static Nerith.Tutorial.Utility;

namespace Nerith.Battle.UI;

/// <summary>The plate over an enemy: hit points, break gauge, element, and icons for its buffs and states.</summary>
public class StatusBarPlate : Component
{
    // Seconds for which the plate of a defeated enemy stays, so that its bar is seen to become empty.
    const float LastSeconds = 1;

    [Authored] readonly Button body = null!;
    [Authored] readonly HpGauge sldGaugeHp = null!;
    [Authored] readonly SliderGauge breakGauge = null!;
    [Authored] readonly Scenode breakIcon = null!;
    [Authored] readonly UISwitch attributeObject = null!;
    [Authored] readonly BuffRow buffRow = null!;
    [Authored] readonly Text? enemyID = null;
    [Authored] readonly TutorialEmphasis? breakLesson = null;

    /// <summary>Says that the enemy's next action is a special one.</summary>
    [Authored] readonly Scenode? warning = null;

    Tween? leaving;

    public Button Button => body;

    /// <summary>The unit that the plate shows in this wave.</summary>
    public ICharacterStatus? Unit { get; private set; }

    public bool IsShow => Node.ActiveSelf;

    /// <summary>Whether the unit has been defeated, so that the plate will soon be hidden.</summary>
    public bool IsLeaving => leaving is { IsAlive: true };

    /// <summary>Sets the unit that the plate shows, and draws all of it anew.</summary>
    public void Assign(ICharacterLocator locator)
    {
        locator.TGaugePlate = Transform;
        Unit = locator.Character.Status;
        enemyID?.Value = HudLooks.Numeral(locator.Index);
        Render(Unit, animate: false);
    }

    public void SetActive(bool isShown) => Node.ActiveSelf = isShown;

    public void Render(ICharacterStatus unit, bool animate)
    {
        RenderHP(unit.HP, unit.Params.MaxHP.Value, animate);
        RenderBreakGauge(unit.BreakPoint, unit.CurrentMaxBreakPoint, animate);
        RenderBuff(unit);
        attributeObject.SetElement(unit.ELM);
        warning?.ActiveSelf = TrickLine.IsDue(unit);
    }

    public void RenderHP(int hp, int maxHp, bool animate)
    {
        sldGaugeHp.Show(hp, maxHp, animate);
        if (hp > 0)
            leaving?.Kill();
        else if (animate && !IsLeaving)
            leaving = Tween.Value(0, 0, LastSeconds, static _ => { }).For(this).OnComplete(() => SetActive(false));
    }

    /// <summary>
    /// Shows the break gauge; it is hidden if its maximum is 0. The word "BREAK" appears or disappears when the gauge has
    /// reached its new value.
    /// </summary>
    public void RenderBreakGauge(int points, int maximum, bool animate)
    {
        var isBroken = maximum > 0 && points <= 0;
        breakGauge.Node.ActiveSelf = maximum > 0;
        var share = maximum > 0 ? (float)points / maximum : 0;
        if (animate && breakGauge.GetValue != share)
            breakGauge.SetOnComplete(() => ShowBreakIcon(isBroken)).ChangeGauge(points, maximum, animate: true);
        else if (!animate || breakGauge.GetGaugeValue == breakGauge.GetValue)
        {
            breakGauge.ChangeGauge(points, maximum, animate: false);
            ShowBreakIcon(isBroken);
        }
    }

    public void RenderBuff(ICharacterStatus unit) => buffRow.Render(unit);

    public void ShowAttributeIcon(bool isShown) => attributeObject.Node.ActiveSelf = isShown;

    public void ShowBreakIcon(bool isShown) => breakIcon.ActiveSelf = isShown;

    /// <summary>Points at the break gauge until a tap or a key, and then lets the guide explain it.</summary>
    public IEnumerator<Wait> EmphasisBreakGauge(Action? then)
    {
        breakLesson?.Emphasize<TutorialEmphasis>();
        yield return Wait.Seconds(1);
        yield return Wait.Until(static () => HudLooks.IsAnythingPressed);
        HudLooks.EndEmphasis();
        TutorialGuideCharaDialogs(TUTORIAL_GCSET_002_4,
            () => TutorialDialogs(TUTORIAL_IPU_BATTLE_000,
                () => TutorialGuideCharaDialogs(TUTORIAL_GCSET_002_5, then)));
    }
}
