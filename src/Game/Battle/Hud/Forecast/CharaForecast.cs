using Nerith.Battle.UI;
using Nerith.UI;

namespace Nerith.Battle;

/// <summary>The icon of one unit in the order of turns.</summary>
public sealed class CharaForecast : Component
{
    const float ActingScale = 1.22f;

    /// <summary>The scale of a heroine's picture, of which only the face is to be seen.</summary>
    const float BustScale = 1.55f;

    /// <summary>The offset of an icon while it fades in or out.</summary>
    static readonly Vector2 drift = new(48, 0);

    [Authored] readonly ItemIcon charaIcon = null!;
    [Authored] readonly Text orderNum = null!, enemyID = null!;
    [Authored] readonly UISwitch switcher = null!;
    [Authored] readonly CanvasGroup canvasGroup = null!;
    [Authored] readonly Scenode acting = null!, breakObj = null!, enemyFrame = null!;

    ICharacterStatus? status;
    int? index;
    Tween? movement;

    /// <summary>The duration of a movement in seconds.</summary>
    [Authored] public float Seconds { get; } = 0.3f;

    public bool IsFree => status is null;

    Quadnode Quad => (Quadnode)Transform;

    public bool Match(ICharacterStatus unit) => status == unit;

    public void Set(ICharacterStatus unit, BattleContext context)
    {
        status = unit;
        var isEnemy = unit.Team == Team.Enemy;
        var isMonster = isEnemy && !context.IsAgainstParty;
        Node.ActiveSelf = true;
        switcher.SetMode(isEnemy ? SwitchMode.PatternB : SwitchMode.PatternA);
        charaIcon.Transform.LocalScale = new(isMonster ? 1 : BustScale);
        charaIcon.Show(isMonster ? ItemIconType.EnemyBattle : ItemIconType.CharacterBattle, HudLooks.FaceOf(unit.Data, isMonster));
        breakObj.ActiveSelf = unit.LosesTurn();
        enemyFrame.ActiveSelf = isEnemy;
        enemyID.Value = HudLooks.Numeral(unit.Order - 1);
    }

    /// <summary>
    /// Moves the icon to a position. That of a unit which has just acted fades out at the first one, and fades in at its new
    /// one.
    /// </summary>
    public void MoveTo(int next, Vector2 position, bool animate)
    {
        if (animate && next == index)
            return;
        var from = index;
        index = next;
        Stop();
        if (!animate)
        {
            Stand(position, alpha: 1);
            return;
        }
        var sequence = new Sequence();
        if (from == 0)
            sequence.Append(Fade(Seconds / 2));
        if (from is 0 or null)
            sequence.Call(() => Stand(position - drift, alpha: 0));
        else
            Number();
        movement = sequence.Append(Quad.SlideTo(position, Seconds).Ease(Ease.CubicOut))
            .Join(Quad.ScaleTo(ScaleAt(next), Seconds).Ease(Ease.CubicOut)).Join(canvasGroup.FadeTo(1, Seconds));
    }

    public void Clear(bool animate)
    {
        if (animate && IsFree)
            return;
        status = null;
        index = null;
        Stop();
        if (animate)
            movement = Fade(Seconds).OnComplete(() => Node.ActiveSelf = false);
        else
            Node.ActiveSelf = false;
    }

    static float ScaleAt(int? index) => index == 0 ? ActingScale : 1;

    void Stop() => movement?.Kill();

    Sequence Fade(float seconds) =>
        new Sequence().Append(Quad.SlideTo(Quad.AnchoredPosition + drift, seconds).Ease(Ease.CubicIn)).Join(canvasGroup.FadeTo(0, seconds));

    void Stand(Vector2 position, float alpha)
    {
        Quad.AnchoredPosition = position;
        Quad.LocalScale = new(ScaleAt(index));
        canvasGroup.Alpha = alpha;
        Number();
    }

    void Number()
    {
        orderNum.Value = $"{index + 1}";
        acting.ActiveSelf = index == 0;
    }
}
