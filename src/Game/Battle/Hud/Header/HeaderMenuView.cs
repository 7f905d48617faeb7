using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.GamePlayerPrefs;
using static Nerith.General.SoundDefine;

namespace Nerith.Battle.UI;

/// <summary>The top of the HUD: wave, turn and treasure, and the buttons for auto play, speed and the menu.</summary>
public sealed class HeaderMenuView : Component
{
    const int AssistTutorialBattle = GameDefine.BATTLE_ID_MAIN_QUEST_0_2;
    const float CountSeconds = 0.3f;

    [Authored] readonly Reveal panel = null!;
    [Authored] readonly Button btnMenu = null!;
    [Authored] readonly ToggleSpeed tglX2 = null!;
    [Authored] readonly ToggleAuto tglAuto = null!;
    [Authored] readonly Text txtNowWave = null!, txtWaveNum = null!, txtTurn = null!;
    [Authored] readonly Scenode drop = null!, attCircle = null!;
    [Authored] readonly Reveal autoNote = null!;
    [Authored] readonly Text autoNoteText = null!;
    [Authored] readonly MenuView menuView = null!;
    [Authored] readonly PvPStatusBarView pvpStatusBarView = null!;

    /// <summary>The numbers of boxes: bronze, silver, gold.</summary>
    [Authored] readonly Text[] boxNums = [];

    BattleContext context = null!;
    Action<bool>? onSwitchAuto, onSwitchMenu;
    bool hasWaveBegun;

    /// <summary>The number of waves.</summary>
    public int WaveNum { get; set; }

    static GamePlayerPrefs Prefs => GamePlayerPrefs.Instance;

    /// <param name="actionAuto">Called when auto play changes, with whether it only uses normal attacks now.</param>
    /// <param name="actionMenu">Called with true when the menu opens, and with false when it closes.</param>
    public void Init(BattleContext context, Action<bool>? actionAuto, Action<bool>? actionMenu)
    {
        this.context = context;
        onSwitchAuto = actionAuto;
        onSwitchMenu = actionMenu;
        var isRepeating = QuestUtility.IsRepeating;
        SetSpeed(isRepeating ? SpeedType.Quad : (SpeedType)Prefs.GetInt(ePlayerPrefsType.BattleSpeed));
        SetAuto(isRepeating ? AutoType.On_SkillOn : (AutoType)Prefs.GetInt(ePlayerPrefsType.BattleAuto));
        menuView.Init(context, UpdateAttCircle);
        drop.ActiveSelf = !context.IsAgainstParty;
        var tutorials = TutorialFlag.Instance;
        var isFirstBattle = tutorials.IsNotFlag(TutorialDefine.eTutorialIds.FIRST_BATTLE_CLEAR_2);
        var isAssistTutorial =
            tutorials.IsFlag(TutorialFlag.CustomFlag.NonForced_SelectAssist) && context.BattleId == AssistTutorialBattle;
        SetButtonInteractable(!isFirstBattle && !isAssistTutorial);
    }

    public void Wave(int value)
    {
        hasWaveBegun = true;
        txtNowWave.Value = $"{value}";
        txtWaveNum.Value = $"/{WaveNum}";
    }

    /// <summary>
    /// Shows the turn's number. Auto play goes on from battle to battle, so the first turn of each wave also tells how it fights.
    /// </summary>
    public void Turn(int value)
    {
        txtTurn.Value = $"{value}";
        autoNoteText.Value = tglAuto.State == AutoType.On_SkillOff ? "オート中：攻撃のみ" : "オート中：スキルあり";
        autoNote.Show(hasWaveBegun && tglAuto.State != AutoType.Off);
        hasWaveBegun = false;
    }

    /// <summary>Sets the game's speed to the one that the player has chosen.</summary>
    public void ApplySpeed() => Time.Scale = tglX2.State switch { SpeedType.Quad => 4, SpeedType.Double => 2, _ => 1 };

    /// <summary>Sets normal speed and ends auto play, for a tutorial.</summary>
    public void SetDefault()
    {
        SetSpeed(SpeedType.Normal);
        SetAuto(AutoType.Off);
    }

    /// <summary>Shows the numbers of boxes found so far. With an animation, they appear one after another.</summary>
    public IEnumerator<Wait> SetBoxNum(IReadOnlyList<int> nums, bool anim)
    {
        foreach (var (text, count) in boxNums.Zip(nums))
        {
            var hasGrown = text.Value != $"{count}";
            text.Value = $"{count}";
            if (!anim)
                continue;
            if (hasGrown)
                SoundUtility.PlaySE(eSoundIDs.se_0322_btl_treasurebox01);
            yield return Wait.For(Tween.Value(0, 1, CountSeconds, share =>
            {
                text.Alpha = share;
                text.Transform.LocalScale = new(float.Lerp(3, 1, share));
            }).For(text));
        }
    }

    public void Show()
    {
        panel.Show(true);
        pvpStatusBarView.SetActive(context.IsAgainstParty);
        UpdatePvPStatusView();
    }

    public void Hide(bool isIncludePvPGauge)
    {
        panel.Show(false);
        if (isIncludePvPGauge)
            pvpStatusBarView.SetActive(false);
    }

    /// <summary>Disables all buttons and closes the menu, because the battle has been decided.</summary>
    public void ForceHide()
    {
        SetButtonInteractable(false);
        menuView.Close();
    }

    public void SetButtonInteractable(bool isUsable) => btnMenu.Interactable = tglX2.Interactable = tglAuto.Interactable = isUsable;

    /// <summary>Prepares the bars of a match. They appear together with the header.</summary>
    public void SetPvPStatusView() => pvpStatusBarView.Initialize(context.Status.Friends, context.Status.Enemies);

    public void UpdatePvPStatusView()
    {
        if (context.IsAgainstParty)
            pvpStatusBarView.RenderHP(context.Status.Friends, context.Status.Enemies);
    }

    public void UpdateMenuView(ICharacterStatus? activeChara) => menuView.SetActiveCharacter(activeChara);

    protected override void OnCreate()
    {
        btnMenu.Clicked.Subscribe(_ => ClickMenu()).AddTo(this);
        tglX2.ToggleEvent.Subscribe(SetSpeed).AddTo(this);
        tglAuto.ToggleEvent.Subscribe(SetAuto).AddTo(this);
    }

    protected override void OnDestroy() => Time.Scale = 1;

    void SetSpeed(SpeedType speed)
    {
        tglX2.State = speed;
        Prefs.SetInt(ePlayerPrefsType.BattleSpeed, (int)tglX2.State);
        ApplySpeed();
    }

    void SetAuto(AutoType auto)
    {
        tglAuto.State = auto;
        autoNote.Show(false);
        context.AutoType = tglAuto.State;
        Prefs.SetInt(ePlayerPrefsType.BattleAuto, (int)tglAuto.State);
        onSwitchAuto?.Invoke(tglAuto.State == AutoType.On_SkillOff);
    }

    /// <summary>Opens the menu, in which the player decides at leisure. Closing it brings auto play back.</summary>
    void ClickMenu()
    {
        UIManager.DestroyToast();
        var auto = tglAuto.State;
        menuView.Show(isOpen =>
        {
            onSwitchMenu?.Invoke(isOpen);
            if (auto != AutoType.Off)
                SetAuto(auto);
        });
        onSwitchMenu?.Invoke(true);
        SetAuto(AutoType.Off);
    }

    void UpdateAttCircle(bool isShow)
    {
        ResumeSettings.Instance.IsShowAttCircle.Value = isShow ? 1 : 0;
        ResumeSettings.Instance.SaveToPlayerPrefs();
        attCircle.ActiveSelf = isShow;
    }
}
