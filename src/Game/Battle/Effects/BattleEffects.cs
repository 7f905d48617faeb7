using Nerith.Effect;

namespace Nerith.Battle;

/// <summary>
/// Loads and plays the effects of a battle. The effects of blows are loaded while the battle opens, because one that had to
/// be loaded first would appear too late.
/// </summary>
public sealed class BattleEffects : Component
{
    /// <summary>
    /// The frame of a spark's effect at which it has burst. Sparks begin there, because the stage stands still at a blow.
    /// </summary>
    public const int SparkFrame = 3;

    static readonly VFXID[] common =
        [VFXID.NumberText, VFXID.SkillTitle, EffectSign.Id, VFXID.Disappear, PlayVFXView.Shatter,
        VFXID.RecoveryHP, VFXID.Buff, VFXID.Debuff, VFXID.Barrier];

    readonly HashSet<string> kept = [];
    BattleContext context = null!;

    [Authored] public BattleImpact Impact { get; } = null!;
    [Authored] public PopUpLayer PopUps { get; } = null!;
    [Authored] public Scenode Titles { get; } = null!;
    [Authored] public SkillCutIn SkillCutIn { get; } = null!;
    [Authored] public BossFall BossFall { get; } = null!;

    /// <summary>
    /// Whether the marks of states are visible. They are hidden in shots of a single unit, which they would cover.
    /// </summary>
    public bool AreMarksShown
    {
        get;
        set
        {
            field = value;
            foreach (var body in context.Characters)
                body.Marks.Show();
        }
    } = true;

    public static string SparkOf(eElementType element, Blow blow) => $"CMN_0000_Hit_{element}_Lv{BattleImpact.LevelOf(blow) + 1}";

    public void Init(BattleContext context)
    {
        this.context = context;
        foreach (var id in common)
            Run(Fetch(context.Path.ToVFXPrefab(id)));
        var sparks = from element in Enum.GetValues<eElementType>()
                     where element != eElementType.MAX
                     from blow in new[] { Blow.Resist, Blow.Normal, Blow.Weak }
                     select SparkOf(element, blow);
        foreach (var name in sparks.Concat(Impact.Accents))
            Run(Fetch(PathOf(name)));
    }

    /// <summary>Shows the present states of all units by the marks on their bodies.</summary>
    public void RefreshMarks()
    {
        foreach (var body in context.Characters)
            body.Marks.Refresh();
    }

    public void ClearTitles()
    {
        foreach (var title in Titles.Children)
            title.Destroy();
    }

    /// <summary>Plays a cut-in, which also shows the skill's name and therefore replaces the title.</summary>
    /// <param name="actor">The acting heroine if the picture is that of a card; null if the picture shows the heroine
    /// herself.</param>
    public IEnumerator<Wait> CutIn(Texture? picture, ISkillData skill, ICharacterData? actor = null, MCard? card = null)
    {
        ClearTitles();
        SkillCutIn.ShowSupport(actor, card);
        return SkillCutIn.Play(picture, skill.Effects.FirstOrDefault()?.Element ?? default, skill.Name);
    }

    /// <summary>The address of an effect that is described in content/Effects/Battle.</summary>
    public AssetPath PathOf(string effect) => context.Path.ToInstancePrefab($"Battle/{effect}");

    /// <summary>
    /// Loads a template and the files of its particles, and keeps them until the battle ends. The next call takes no time.
    /// </summary>
    public IEnumerator<Wait> Fetch(AssetPath path, Action<Scenode>? then = null)
    {
        yield return context.Load<Scenode>(path);
        if (context.Loaded<Scenode>(path) is not { } template)
        {
            Log.Warn($"There is no effect at {path}.");
            yield break;
        }
        var resources = EffectResourcesManager.Instance;
        foreach (var name in template.AllBelow<ParticleEffect>(inactive: true).Select(NameOf).Where(name => !kept.Contains(name)))
            if (EffectPathManager.Instance.GetAddress(name) != "")
            {
                yield return Wait.For(resources.PreloadBin(name));
                if (kept.Add(name))
                    resources.ReferenceWhileAlive(name, Node);
            }
        then?.Invoke(template);
    }

    /// <summary>Plays an effect once around the point where blows land on a body.</summary>
    public void Burst(BattleCharacter body, string effect, int startFrame = 0, float size = 1) => Run(Fetch(PathOf(effect), template =>
        Play(body, template, copy =>
        {
            copy.Get<ParticleEffect>()!.StartFrame = startFrame;
            // No two blows of a combination look the same.
            copy.Get<ParticleEffect>()!.Seed = Time.Frame;
            copy.Transform.LocalScale *= MathF.Sqrt(body.Size) * size;
            // Effects are authored around a point one metre above their feet.
            copy.Transform.Position = body.Middle - Vector3.UnitY * copy.Transform.LocalScale.Y;
            return copy.Add<FyrexInstance>();
        })));

    /// <summary>Plays an effect once on the ground on which a body stands.</summary>
    public void Surround(BattleCharacter body, string effect) => Run(Fetch(PathOf(effect), template =>
        Play(body, template, copy =>
        {
            copy.Transform.LocalScale *= body.Size;
            copy.Transform.Position = (body.Locator.TALL ?? body.Transform).Position;
            return copy.Add<FyrexInstance>();
        })));

    /// <summary>Plays a copy of a template on a body. It is hidden together with the body.</summary>
    public IVFXPlayHandle Play(BattleCharacter body, Scenode template, Func<Scenode, IVFXObject> prepare, Scenode? layer = null) =>
        body.Playground.PlayIsolated(context, template, original => prepare(original.Instantiate(layer ?? Node)));

    static string NameOf(ParticleEffect effect) => Path.GetFileName(effect.Path).Split('.')[0];
}

/// <summary>What effects use of the battle in which they play.</summary>
public interface IVFXContext
{
    Camera Camera { get; }
    PopUpLayer PopUps { get; }

    /// <summary>
    /// The height of what the HUD shows at the upper edge: the order of turns, and the bar of a boss or a match.
    /// </summary>
    float HeaderHeight { get; }
}
