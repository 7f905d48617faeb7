using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>
/// The card of a unit, with face, element, hit points, the charge of its skills, and icons for its buffs and states.
/// </summary>
public sealed class CharacterIcon : Component
{
    [Authored] readonly UISwitch card = null!, elementUiSwitch = null!;
    [Authored] readonly ItemIcon charaIcon = null!;
    [Authored] readonly SkillIcon[] iconSkills = [];
    [Authored] readonly Text txtHp = null!, txtMaxHp = null!;
    [Authored] readonly HpGauge sldGaugeHp = null!;
    [Authored] readonly BuffRow buffRow = null!;
    [Authored] readonly Scenode imgTurn = null!;
    [Authored] readonly NumberPlate? plateSp = null;

    /// <summary>The tint of the face while the unit is not acting.</summary>
    [Authored] readonly Color disabledColor = Color.White;

    /// <summary>The height by which the card of the acting unit is raised.</summary>
    [Authored] readonly float lift = 0;

    Tween? rising;

    [Authored] public Button Button { get; } = null!;

    public ICharacterStatus? Unit { get; private set; }

    /// <summary>The number of skills that are fully charged.</summary>
    public int ReadySkills { get; private set; }

    /// <param name="isHeroine">Whether the unit is a heroine, as the enemies in a match are too.</param>
    public void Render(ICharacterStatus unit, bool isHeroine, bool animate)
    {
        Unit = unit;
        charaIcon.Show(isHeroine ? ItemIconType.Character : ItemIconType.Enemy, HudLooks.FaceOf(unit.Data, isMonster: !isHeroine));
        elementUiSwitch.SetElement(unit.ELM);
        RenderHp(unit, animate);
        // A monster's skills need no charge.
        RenderSkill(isHeroine ? unit.TakeBySkills() : []);
        plateSp?.Render();
        buffRow.Render(unit);
    }

    /// <summary>Highlights the card if its unit is acting, and dims it otherwise.</summary>
    public void SetActive(bool isActing)
    {
        charaIcon.Image.Color = charaIcon.IconColor = isActing ? Color.White : disabledColor;
        buffRow.SetBright(isActing);
        if (imgTurn.ActiveSelf == isActing)
            return;
        imgTurn.ActiveSelf = isActing;
        rising?.Kill();
        rising = ((Quadnode)card.Transform).SlideTo(new(0, isActing ? lift : 0), 0.2f).Ease(Ease.CubicOut).Unscaled();
    }

    public void InitSp(int amount) => plateSp?.Init(amount);

    void RenderHp(ICharacterStatus unit, bool animate)
    {
        var (hp, maxHp) = (unit.HP, unit.Params.MaxHP.Value);
        var isLow = HpGauge.IsLow(hp, maxHp);
        txtHp.Value = $"{hp}";
        txtMaxHp.Value = $"/{maxHp}";
        sldGaugeHp.Show(hp, maxHp, animate);
        sldGaugeHp.Tint(unit.Team, isLow);
        card.SetMode(hp == 0 ? SwitchMode.PatternC : isLow ? SwitchMode.PatternB : SwitchMode.PatternA);
    }

    void RenderSkill(ICharacterSkill[] skills)
    {
        ReadySkills = skills.Count(static skill => skill.SP >= skill.Data.SP);
        for (var i = 0; i < iconSkills.Length; i++)
        {
            iconSkills[i].Node.ActiveSelf = i < skills.Length;
            if (i < skills.Length)
                iconSkills[i].RenderSp(skills[i].SP, skills[i].Data.SP);
        }
    }
}
