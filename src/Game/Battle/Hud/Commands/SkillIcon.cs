using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>The button of a command with its charge. On a unit's card it only shows the charge.</summary>
public sealed class SkillIcon : Component
{
    [Authored] readonly HudButton? btn = null;
    [Authored] readonly ItemIcon? skillIcon = null;
    [Authored] readonly UISwitch? uiSwitch = null;
    [Authored] readonly Text? txtSp = null;
    [Authored] readonly SliderEx? sldGaugeSp = null;
    [Authored] readonly Scenode? ready = null, flash = null, selected = null, sealMark = null, hint = null;

    string refusal = "";

    /// <summary>The command that the button stands for.</summary>
    public ICharacterSkill? Command { get; private set; }

    public bool Interactable => btn is { Interactable: true };

    public bool Selected
    {
        get => selected is { ActiveSelf: true };
        set
        {
            selected?.ActiveSelf = value;
            btn?.LooksSelected = value;
        }
    }

    /// <summary>Emits when the button is tapped or its key is pressed, also if the command can't be used.</summary>
    public Observable<Unit> Tapped => BtnTrigger.OnPointerUpInsideAsObservable().Merge(btn!.PressedByKey);

    /// <summary>Emits true when the button has been held for a while, and false when it is released.</summary>
    public Observable<bool> Held => BtnTrigger.OnLongPointerDownAsObservable();

    ObservableLongPointerDownTrigger BtnTrigger => btn!.Node.GetOrAdd<ObservableLongPointerDownTrigger>();

    /// <summary>Has keys begin at the button.</summary>
    public void Select() => Selection.Select(btn);

    /// <summary>Sets the command of the button. Without a command the button is hidden.</summary>
    /// <param name="refusal">The reason why the command can't be used, or empty.</param>
    public void Offer(ICharacterSkill? command, string refusal, bool isHinted = false)
    {
        var isUsable = refusal == "";
        Command = command;
        this.refusal = refusal;
        Node.ActiveSelf = command is not null;
        Selected = false;
        btn!.Interactable = isUsable;
        hint?.ActiveSelf = isHinted && isUsable;
        sealMark?.ActiveSelf = command is { Seal: true };
    }

    public void RenderSp(int sp, int maxSp)
    {
        ready?.ActiveSelf = sp >= maxSp;
        flash?.ActiveSelf = sp >= maxSp;
        sldGaugeSp?.Value = sp >= maxSp ? 1 : (float)sp / maxSp;
        txtSp?.Value = $"{Math.Min(sp, maxSp)}/{maxSp}";
    }

    /// <summary>Shows the SP that a normal attack brings, in place of a charge.</summary>
    public void RenderGain(int sp) => txtSp?.Value = $"SP+{sp}";

    /// <summary>
    /// Shows the icon of a skill. The skills of the first battle have no row, and get the icon of a similar one.
    /// </summary>
    public void RenderIcon(ISkillData skill)
    {
        var row = MasterData.GetMSkill(skill.SkillID) ?? Likeness(skill.Effects[0]);
        skillIcon?.SetClear(true);
        skillIcon?.Show(ItemIconType.Skill, row.Id);
        uiSwitch?.SetElement((eElementType)row.Attribute);
    }

    /// <summary>
    /// Makes a copy at which the tutorial points. A tap on it runs the action; without an action, it makes everything
    /// touchable again.
    /// </summary>
    public SkillIcon EmphasisClone(Action? action)
    {
        var copy = Node.Get<TutorialEmphasisButton>()!.Emphasize<SkillIcon>();
        copy.Tapped.Subscribe(_ => (action ?? OpenGuard)()).AddTo(copy);
        return copy;

        static void OpenGuard()
        {
            Header.Instance.EmphasisGuardActive(true, false);
            Header.Instance.EmphasisTouchGuard(false);
        }
    }

    protected override void OnCreate()
    {
        if (btn is not null)
            Tapped.Subscribe(_ => TellRefusal()).AddTo(this);
    }

    static MSkill Likeness(ISkillEffect effect) => MasterData.GetMSkillAll().Where(row => row.Attribute == (int)effect.Element)
        .MaxBy(row => MasterData.GetMSkillEffect(row.SkillEffectId1) is { } first
            && first.EffectType == (int)effect.Type && first.RangeType == (int)effect.Range)!;

    void TellRefusal()
    {
        if (Command is { Seal: true })
            UIManager.CreateToast(Word.NOW_SEAL_TOAST);
        else if (!Interactable)
            UIManager.CreateToast($"{Word.NOW_UNAVAILABLE_TOAST}（{refusal}）");
    }
}
