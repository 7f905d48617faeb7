using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>A command's button with its charge; on a unit's card, only the charge.</summary>
public sealed class SkillIcon : Component
{
    [Authored] readonly HudButton? btn = null;
    [Authored] readonly ItemIcon? skillIcon = null;
    [Authored] readonly UISwitch? uiSwitch = null;
    [Authored] readonly Text? txtSp = null;
    [Authored] readonly SliderEx? sldGaugeSp = null;
    [Authored] readonly Scenode? ready = null, flash = null, selected = null, sealMark = null, hint = null;

    string refusal = "";

    /// <summary>What a tap chooses.</summary>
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

    /// <summary>A short press or its key, whether or not the command can be used.</summary>
    public Observable<Unit> Tapped => BtnTrigger.OnPointerUpInsideAsObservable().Merge(btn!.PressedByKey);

    /// <summary>True when a press has become long, false when it ends.</summary>
    public Observable<bool> Held => BtnTrigger.OnLongPointerDownAsObservable();

    ObservableLongPointerDownTrigger BtnTrigger => btn!.Node.GetOrAdd<ObservableLongPointerDownTrigger>();

    /// <summary>Stands for a command from now on; without one it is hidden.</summary>
    /// <param name="refusal">Why it cannot be used; empty for one that can.</param>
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

    /// <summary>What the plain attack shows in place of a charge.</summary>
    public void RenderGain(int sp) => txtSp?.Value = $"SP+{sp}";

    /// <summary>The skills of the first battle have no rows, and take the look of one with the same effect.</summary>
    public void RenderIcon(ISkillData skill)
    {
        var row = MasterData.GetMSkill(skill.SkillID) ?? Likeness(skill.Effects[0]);
        skillIcon?.SetClear(true);
        skillIcon?.Show(ItemIconType.Skill, row.Id);
        uiSwitch?.SetElement((eElementType)row.Attribute);
    }

    /// <summary>The tutorial's copy. Without an action, a tap on it lets the player touch everything again.</summary>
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
            && (first.EffectType, first.RangeType) == ((int)effect.Type, (int)effect.Range))!;

    void TellRefusal()
    {
        if (Command is { Seal: true })
            UIManager.CreateToast(Word.NOW_SEAL_TOAST);
        else if (!Interactable)
            UIManager.CreateToast($"{Word.NOW_UNAVAILABLE_TOAST}（{refusal}）");
    }
}
