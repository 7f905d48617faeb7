/*
 * Gives the developer menu its battle options, of three kinds: ids kept in the resume settings for
 * the next test battle, switches that act directly on the objects of the running one, and rules
 * that are passed on to ForcedRules. The visibility switches keep no state; they search the scenes
 * at each read and write. Without a running battle the unit switches therefore read false, and
 * setting them does nothing.
 */
using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using Nerith.Battle;
using Nerith.Battle.UI;
using Component = Nerith.Engine.Component;

namespace Nerith;

/// <summary>Starts a battle directly, and shows or hides the parts of a running one.</summary>
[Category(BATTLE_INFO_CATEGORY)]
public sealed class BattleDevopts
{
    public const string BATTLE_INFO_CATEGORY = "BattleInfo", BATTLE_CATEGORY = "Battle";

    const int HideDelay = 3;

    static readonly PerGame<BattleDevopts> instance = new(static () => new BattleDevopts());

    readonly ForcedRules rules = new();

    public static BattleDevopts Instance => instance.Value;

    /// <summary>The quest that ends in the battle; there has to be just one.</summary>
    [DisplayName("バトル名")]
    public string BattleName =>
        MasterData.GetMMainStoryQuestAll().Single(static quest => quest.BattleId == Resume.BattleId.Value).Name;

    [DisplayName("バトルID")]
    public int BattleId
    {
        get => Resume.BattleId.Value;
        set => Store(Resume.BattleId, value);
    }

    /// <summary>
    /// The range limits the editor on the page; the setter itself stores any number.
    /// </summary>
    [DisplayName("デバッグデッキID"), Range(1, 10)]
    public int DebugDeckId
    {
        get => Resume.DebugDeckId.Value;
        set => Store(Resume.DebugDeckId, value);
    }

    [DisplayName("背景")]
    public bool BackgroundEnabled
    {
        // One enabled renderer is enough to read as on, whereas the setter changes all that are
        // found. Switching off and on again thus also enables those that were disabled before.
        get => OnStage<MeshRenderer>().Any(static renderer => renderer.Enabled);
        set => Enable(OnStage<MeshRenderer>(), value);
    }

    [DisplayName("ライト")]
    public bool LightEnabled
    {
        get => OnStage<Light>().Any(static light => light.Enabled);
        set => Enable(OnStage<Light>(), value);
    }

    /// <summary>
    /// The number is the unit's Index within its team, counted from 0; friends and enemies are
    /// counted separately.
    /// </summary>
    [DisplayName("PC0")] public bool Player0Enabled { get => IsSeen(Friends, 0); set => Show(Friends, 0, value); }
    [DisplayName("PC1")] public bool Player1Enabled { get => IsSeen(Friends, 1); set => Show(Friends, 1, value); }
    [DisplayName("PC2")] public bool Player2Enabled { get => IsSeen(Friends, 2); set => Show(Friends, 2, value); }
    [DisplayName("PC3")] public bool Player3Enabled { get => IsSeen(Friends, 3); set => Show(Friends, 3, value); }
    [DisplayName("MOB0")] public bool Enemy0Enabled { get => IsSeen(Enemies, 0); set => Show(Enemies, 0, value); }
    [DisplayName("MOB1")] public bool Enemy1Enabled { get => IsSeen(Enemies, 1); set => Show(Enemies, 1, value); }
    [DisplayName("MOB2")] public bool Enemy2Enabled { get => IsSeen(Enemies, 2); set => Show(Enemies, 2, value); }
    [DisplayName("MOB3")] public bool Enemy3Enabled { get => IsSeen(Enemies, 3); set => Show(Enemies, 3, value); }

    /// <summary>Enemies whose model has a graph (content/AssetBundle/AI) take their commands from that.</summary>
    [DisplayName("敵AIグラフ")]
    public bool FollowsGraphs
    {
        get;
        // Switching on also loads the graphs of characters already in the battle. Switching off
        // changes the flag alone.
        set
        {
            field = value;
            if (value && Scenes.FindFirst<BattleManager>() is { Context: { } context })
                foreach (var unit in Scenes.FindAll<BattleCharacter>())
                    unit.LoadGraph(context);
        }
    }

    [DisplayName("敵AI")]
    public bool EnemyAIEnabled
    {
        // The option is the reverse of the rule, so it reads true until it has been switched off.
        get => !rules.HoldsEnemies;
        set
        {
            rules.HoldsEnemies = !value;
            Resume.AI.Value = value ? 1 : 0;
        }
    }

    [Category(BATTLE_CATEGORY), DisplayName("無敵")]
    public bool PlayerInvincible
    {
        get => rules.SparesFriends;
        set => rules.SparesFriends = value;
    }

    [Category(BATTLE_CATEGORY), DisplayName("敵無敵")]
    public bool EnemyInvincible
    {
        get => rules.SparesEnemies;
        set => rules.SparesEnemies = value;
    }

    [Category(BATTLE_CATEGORY), DisplayName("ダメージ10倍")]
    public bool Tenfold
    {
        get => rules.IsTenfold;
        set => rules.IsTenfold = value;
    }

    [Category(BATTLE_CATEGORY), DisplayName("UI隠す")]
    public bool HideUI
    {
        // Reads false when there is no HUD, and the setter then does nothing.
        get => Hud is { Node.ActiveSelf: false };
        set => Hud?.Node.ActiveSelf = !value;
    }

    static ResumeSettings Resume => ResumeSettings.Instance;

    /// <summary>
    /// Inactive objects have to be included, or a HUD hidden by HideUI could not be found again to
    /// be shown.
    /// </summary>
    static BattleHud? Hud => Scenes.FindFirst<BattleHud>(inactive: true);

    static TeamLocator? Friends => Scenes.FindFirst<BattleManager>()?.Context?.FriendTeamLocator;

    static TeamLocator? Enemies => Scenes.FindFirst<BattleManager>()?.Context?.EnemyTeamLocator;

    /// <summary>Fights the chosen battle as a test, so that no quest has to be open for it.</summary>
    [DisplayName("再戦")]
    public void DoBattleScene() => LevelManager.Instance.ChangeTo(LevelManager.SceneType.Test,
        new Dictionary<string, object?> { [DebugBattleSceneManager.BattleKey] = BattleId });

    /// <summary>
    /// The HUD is looked up when the time has passed, so this hides the one that is there then.
    /// </summary>
    [Category(BATTLE_CATEGORY), DisplayName("UI隠す(3秒後)")]
    public void HideUIAsync() => Observable.Timer(TimeSpan.FromSeconds(HideDelay)).Subscribe(_ => HideUI = true);

    /// <summary>
    /// Saves at once, so that a chosen id does not depend on a later save.
    /// </summary>
    static void Store(ReactiveProperty<int> field, int value)
    {
        field.Value = value;
        Resume.SaveToPlayerPrefs();
    }

    /// <summary>The stage stands in a scene of its own beside the battle's.</summary>
    static IEnumerable<T> OnStage<T>() where T : Component => Scenes.List
        .Where(static scene => scene.Name != nameof(LevelManager.SceneType.Battle))
        .SelectMany(static scene => scene.Roots)
        .SelectMany(static root => root.AllBelow<T>());

    static void Enable(IEnumerable<Component> parts, bool isEnabled)
    {
        // The list completes the lazy search before the first part is changed, so the changes
        // can't affect what is still to be found.
        foreach (var part in parts.ToList())
            part.Enabled = isEnabled;
    }

    /// <summary>
    /// Null without a battle or without a unit of that index; IsSeen turns that into false, and
    /// Show into no action.
    /// </summary>
    static CharacterCommon? Find(TeamLocator? team, int index) =>
        team?.Node.AllBelow<CharacterCommon>(inactive: true).FirstOrDefault(unit => unit.Index == index);

    /// <summary>
    /// A unit counts as seen as soon as one of its renderers is enabled.
    /// </summary>
    static bool IsSeen(TeamLocator? team, int index) =>
        Find(team, index)?.Node.AllBelow<MeshRenderer>().Any(static renderer => renderer.Enabled) == true;

    static void Show(TeamLocator? team, int index, bool isSeen) => Find(team, index)?.SetRendererEnabled(isSeen);
}
