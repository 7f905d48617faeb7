using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>
/// The menu of a battle, with the quest's missions, both teams, two options, the help and the button to give up.
/// </summary>
public sealed class MenuView : Component
{
    /// <summary>The id of the mission that is shown as the aim in battles other than quests.</summary>
    const int PlainVictory = 1;

    /// <summary>The options. They are kept for further battles until the game is closed.</summary>
    static readonly PerGame<bool> isDouble = new(static () => true), isShowAttCircle = new(static () => true);

    [Authored] readonly Reveal reveal = null!;
    [Authored] readonly Button btnRetire = null!, guideButton = null!;
    [Authored] readonly Text txtQuestNo = null!, txtTitle = null!, winConditionText = null!;
    [Authored] readonly MenuMission[] missionList = [];
    [Authored] readonly MenuMission missionComplete = null!;
    [Authored] readonly Scenode noMission = null!;
    [Authored] readonly CharacterIcon[] characterIcons = [], enemyIcons = [];
    [Authored] readonly Toggle toggleDouble = null!, toggleShowCircle = null!;

    BattleContext context = null!;
    ICharacterStatus? activeCharacter;
    Action<bool>? onSwitchMenu, onValueChangedShowAttCircle;
    IDisposable? handle, retireDialog;

    public bool IsShow => reveal.IsShown;

    public void Init(BattleContext context, Action<bool> action)
    {
        this.context = context;
        onValueChangedShowAttCircle = action;
        toggleDouble.SetQuietly(isDouble.Value);
        toggleShowCircle.SetQuietly(isShowAttCircle.Value);
        ApplyOptions();
    }

    public void SetActiveCharacter(ICharacterStatus? character)
    {
        activeCharacter = character;
        if (IsShow)
            RenderCharacters();
    }

    /// <param name="onClose">Called with false when the menu closes.</param>
    public void Show(Action<bool>? onClose)
    {
        handle?.Dispose();
        handle = BackButtonManager.RegisterBackAction(Close);
        onSwitchMenu = onClose;
        reveal.Show(true);
        FrontWindow.Show(Node, true);
        RenderQuest();
        RenderMissions(context.BattleType == BattleType.Normal ? context.BattleData.missionDatas : []);
        RenderCharacters();
    }

    /// <summary>Closes the menu, together with the dialog that asks whether to give up.</summary>
    public void Close()
    {
        if (IsShow)
            onSwitchMenu?.Invoke(false);
        reveal.Show(false);
        FrontWindow.Show(Node, false);
        handle?.Dispose();
        retireDialog?.Dispose();
    }

    protected override void OnCreate()
    {
        // Here they only show who fights.
        foreach (var icon in characterIcons.Concat(enemyIcons))
            icon.Button.IsTouchable = false;
        btnRetire.Clicked.Subscribe(_ => AskRetire()).AddTo(this);
        guideButton.Clicked.Subscribe(static _ => Tutorial.Utility.TutorialDialogs(Tutorial.Utility.TUTORIAL_TIPS_BATTLE_TOP)).AddTo(this);
        toggleDouble.Changed.Merge(toggleShowCircle.Changed).Subscribe(_ => ApplyOptions()).AddTo(this);
    }

    protected override void OnDestroy()
    {
        handle?.Dispose();
        retireDialog?.Dispose();
    }

    void ApplyOptions()
    {
        context.IsDouble = isDouble.Value = toggleDouble.IsOn;
        context.IsShowAttCircle = isShowAttCircle.Value = toggleShowCircle.IsOn;
        onValueChangedShowAttCircle?.Invoke(toggleShowCircle.IsOn);
    }

    void AskRetire()
    {
        var found = context.BattleData.GetTotalBoxNums(context.BattleData.currentWaveNum - 1);
        retireDialog?.Dispose();
        retireDialog = Dialog.Instance.AddRetireYesNoDialog(found, context.BattleType).Where(static isYes => isYes).Subscribe(_ =>
        {
            Close();
            context.Retire?.Invoke();
        });
    }

    void RenderQuest()
    {
        var quest = context.BattleData.questData;
        var isQuest = context.BattleType == BattleType.Normal;
        txtQuestNo.Value = context.Kind.HeadingOf(quest);
        txtTitle.Value = isQuest ? quest.Title ?? "" : "";
        var aim = isQuest ? MasterData.GetMBattle(context.BattleId)?.WinBattleConditionId ?? 0 : PlainVictory;
        winConditionText.Value = MasterData.GetMBattleMission(aim)?.Name ?? "";
    }

    void RenderMissions(IReadOnlyList<MissionData> missions)
    {
        noMission.ActiveSelf = missions.Count == 0;
        foreach (var (i, row) in missionList.Index())
        {
            row.Node.ActiveSelf = i < missions.Count;
            if (i < missions.Count)
                row.Render(missions[i].Title, missions[i].IsCleared);
        }
        missionComplete.Node.ActiveSelf = missions.Count > 0;
        missionComplete.Render("すべてのミッションを達成する", missions.All(static mission => mission.IsCleared));
    }

    void RenderCharacters()
    {
        RenderTeam(characterIcons, context.Status.Friends.Statuses, areHeroines: true);
        RenderTeam(enemyIcons, context.Status.Enemies.Statuses, context.IsAgainstParty);
    }

    void RenderTeam(CharacterIcon[] icons, IReadOnlyList<ICharacterStatus> units, bool areHeroines)
    {
        foreach (var (i, icon) in icons.Index())
        {
            icon.Node.ActiveSelf = i < units.Count;
            if (i >= units.Count)
                continue;
            icon.Render(units[i], areHeroines, animate: false);
            icon.SetActive(units[i] == activeCharacter);
        }
    }
}

/// <summary>A mission in the menu, with a gem if it has been cleared before.</summary>
public sealed class MenuMission : Component
{
    [Authored] readonly Text txtTitle = null!;
    [Authored] readonly UISwitch uiSwitch = null!;

    public void Render(string title, bool isCleared)
    {
        txtTitle.Value = title;
        uiSwitch.SetMode(isCleared ? SwitchMode.PatternB : SwitchMode.PatternA);
    }
}
