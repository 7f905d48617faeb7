/*
 * Offers the acting heroine's attack, skills and friend assist as buttons, and reports the tapped
 * one through a signal. Init has to come first, since it stores the context, the heroine and her
 * skills, which the render methods and Show read. A tap then passes through Listen to Choose,
 * which emits the command, marks its button and keeps its description open. TakeBack undoes such a
 * choice, while Hide only takes the parts off the screen. The tutorial half of the class sends
 * copies of the buttons through the same Listen and render methods.
 */
using Nerith.Tutorial;
using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>The commands of the acting heroine. The view also shows and hides the party's cards and the order of turns.</summary>
public sealed partial class SkillMenuView : Component
{
    [Authored] readonly SkillIcon btnAttack = null!, btnAssist = null!;
    [Authored] readonly SkillIcon[] btnSkills = [];
    [Authored] readonly BattleSkillDetail battleSkillDetail = null!;
    [Authored] readonly Reveal footerRight = null!;
    [Authored] readonly StatusView statusView = null!;
    [Authored] readonly NextMoveCharaForecast nextMoveCharaForecast = null!;

    readonly Subject<ICharacterSkill> chosen = new();
    readonly Signal<ICharacterSkill> onActionSelected;
    BattleContext context = null!;
    ICharacterStatus activeCharacter = null!;
    IReadOnlyList<ICharacterSkill> skills = [];

    public SkillMenuView() => onActionSelected = chosen.AsSignal();

    /// <summary>The command that was tapped last since <see cref="Init"/> or <see cref="Reset"/>.</summary>
    public ISignal<ICharacterSkill> OnActionSelected => onActionSelected;

    public NextMoveCharaForecast Forecast => nextMoveCharaForecast;

    /// <summary>
    /// The tutorial's copy isn't among these, so a tap on the copy marks the real button that holds
    /// the same command.
    /// </summary>
    IEnumerable<SkillIcon> Buttons => [btnAttack, .. btnSkills, btnAssist];

    /// <summary>
    /// While this holds, the attack and the usable skills carry a hint; the assist doesn't.
    /// </summary>
    static bool IsLearning => TutorialFlag.Instance.IsNotFlag(TutorialDefine.eTutorialIds.FIRST_BATTLE_CLEAR_2);

    public void Init(BattleContext context, ICharacterStatus activeCharacter, IReadOnlyList<ICharacterSkill> skills)
    {
        // Drops the tutorial's copy from an earlier call, so that ShowCommands no longer switches
        // it.
        EndButtonEmphasis();
        this.context = context;
        this.activeCharacter = activeCharacter;
        this.skills = skills;
        Reset();
        RenderAttack(btnAttack);
        foreach (var (index, button) in btnSkills.Index())
            RenderSkill(button, index);
        RenderAssist(btnAssist);
        battleSkillDetail.Rsp = activeCharacter.Params.RSP.Value;
        // Otherwise, releasing a held button would bring back the description of the command
        // chosen before this call.
        battleSkillDetail.ResetSelectSkill();
        nextMoveCharaForecast.Set(context);
    }

    /// <summary>Forgets the last choice, so that the signal tells of a new one.</summary>
    public void Reset() => onActionSelected.Reset();

    /// <summary>Shows everything and marks the acting heroine. In automatic play, the commands stay hidden.</summary>
    public void Show()
    {
        StatusShow();
        statusView.RenderCharacters(activeCharacter, isChangeActiveChara: true);
        ShowCommands(!context.IsAuto);
        if (!context.IsAuto)
            SelectAttack();
    }

    /// <summary>Has keys begin at the attack.</summary>
    public void SelectAttack() => btnAttack.Select();

    /// <summary>Has keys go to the chosen command, or else to the attack.</summary>
    public void SelectCommand() => (Buttons.FirstOrDefault(static button => button.Selected) ?? btnAttack).Select();

    /// <summary>Takes the choice of a command back. Keys go to where it was made.</summary>
    public void TakeBack()
    {
        // Must run before the marks are cleared, because it finds the chosen button by its mark.
        SelectCommand();
        foreach (var button in Buttons)
            button.Selected = false;
        battleSkillDetail.ResetSelectSkill();
        HideDetail();
        Reset();
    }

    /// <summary>Shows all but the commands.</summary>
    public void StatusShow()
    {
        ShowCommands(false);
        nextMoveCharaForecast.SetActive(true);
        statusView.SetActive(true);
    }

    /// <summary>Shows or hides the commands and the party's cards.</summary>
    public void Prepare(bool isSet)
    {
        ShowCommands(isSet);
        statusView.SetActive(isSet);
    }

    /// <summary>
    /// With false, the cards are switched on, not merely left alone. The chosen command stays
    /// remembered, unlike in TakeBack.
    /// </summary>
    public void Hide(bool isStatusViewHide)
    {
        ShowCommands(false);
        HideDetail();
        nextMoveCharaForecast.SetActive(false);
        statusView.SetActive(!isStatusViewHide);
    }

    public void ShowDetail(ICharacterSkill skill, bool isSelect) => battleSkillDetail.Set(skill.Data, isSelect);

    public void HideDetail() => battleSkillDetail.Hide();

    public void SkipForecast(BattleContext context) => nextMoveCharaForecast.Skip(context);

    protected override void OnCreate()
    {
        // Done once here and not in Init, where a second call would make one tap count twice.
        foreach (var button in Buttons)
            Listen(button);
    }

    protected override void OnDestroy() => onActionSelected.Dispose();

    void Listen(SkillIcon button)
    {
        // Tapped also fires for a button that can't be used. The icon itself then tells the
        // refusal, and nothing is chosen.
        button.Tapped.Where(_ => button.Interactable).Subscribe(_ => Choose(button.Command!)).AddTo(button);
        button.Held.Subscribe(isHeld =>
        {
            if (isHeld)
                ShowDetail(button.Command!, isSelect: false);
            else
                battleSkillDetail.ShowSelectSkill();
        }).AddTo(button);
    }

    /// <summary>
    /// Subscribers hear of the command before its button is marked and its description is shown.
    /// </summary>
    void Choose(ICharacterSkill command)
    {
        chosen.OnNext(command);
        foreach (var button in Buttons)
            button.Selected = button.Command == command;
        ShowDetail(command, isSelect: true);
    }

    void ShowCommands(bool isShown)
    {
        footerRight.Show(isShown);
        tutorialButton.Alive()?.Node.ActiveSelf = isShown;
    }

    void RenderAttack(SkillIcon button)
    {
        button.Offer(skills.FirstOrDefault(static skill => skill.Data.Type == SkillType.Normal), refusal: "", IsLearning);
        button.RenderGain(activeCharacter.Params.RSP.Value);
    }

    /// <summary>
    /// The index counts only commands of type Skill. With an attack followed by skills A and B,
    /// index 1 gives B; index 2 gives null, which hides the button.
    /// </summary>
    void RenderSkill(SkillIcon button, int index)
    {
        var skill = skills.Where(static skill => skill.Data.Type == SkillType.Skill).ElementAtOrDefault(index);
        button.Offer(skill, skill is null ? "" : RefusalOf(skill), IsLearning);
        if (skill is null)
            return;
        button.RenderSp(skill.SP, skill.Data.SP);
        button.RenderIcon(skill.Data);
    }

    void RenderAssist(SkillIcon button)
    {
        var assist = context.Status.Assist;
        // The assist's second skill is the one offered. Without an assist or a second skill, the
        // button is hidden.
        var skill = assist?.Skills.ElementAtOrDefault(1);
        var isAvailable = assist?.AssistType == FriendAssistType.Available;
        button.Offer(skill, isAvailable ? "" : "アシストはバトル中に1回だけです");
        if (skill is null)
            return;
        // The assist has no SP here, so its gauge shows availability: 1/1 is full, 0/1 is empty.
        button.RenderSp(isAvailable ? 1 : 0, 1);
        button.RenderIcon(skill.Data);
    }

    /// <summary>The reason why the acting heroine can't use a skill, or empty.</summary>
    string RefusalOf(ICharacterSkill skill)
    {
        // The checks run in order and only the first obstacle is told: a sealed skill that also
        // lacks SP is reported as sealed.
        if (skill.Seal)
            return "封印されています";
        var missing = activeCharacter.InsufficientSPNum(skill);
        if (missing > 0)
            return $"SPがあと{missing}必要です";
        if (!activeCharacter.HasExpiredCoolTime(skill))
            return $"あと{skill.CoolTime.RemainingTurn}ターンで使えます";
        // A skill that isn't selectable gets the same refusal as one whose condition no friend
        // meets.
        var hasTarget = skill.Selectable
            && context.Status.Friends.Statuses.Any(ally => ally.IsMatchCondition(skill.Data.TargetCondition));
        return hasTarget ? "" : "対象がいません";
    }
}
