using Nerith.Auralis;

namespace Nerith.Battle;

/// <summary>
/// Loads the body of each unit with its motions and weapons, places it in the unit's slot, and loads the heroines' voices.
/// </summary>
/// <param name="owner">The component whose routines load several things at the same time.</param>
sealed class BodyLoader(BattleContext context, Component owner) : IDisposable
{
    readonly List<string> voiceBanks = [];

    /// <summary>Whether a model or its motions could not be loaded. The battle cannot be fought then.</summary>
    public bool IsResourceLoadError { get; private set; }

    /// <summary>The templates of all bodies that have been loaded.</summary>
    public HashSet<Scenode> Models { get; } = [];

    public IEnumerator<Wait> PlayerLoad()
    {
        var friends = context.BattleData.friends;
        var assist = context.BattleData.assist;
        yield return Wait.For(Fetch(assist is null ? friends : [.. friends, assist]));
        if (IsResourceLoadError)
            yield break;
        var side = context.FriendTeamLocator;
        if (assist is not null)
            context.Assist = Create(assist, side.Assist!, TeamLocator.AssistIndex);
        context.Friends.AddRange(CreateBattleCharacters(friends, side));
        yield return LoadWeapons(context.Assist is { } helper ? [.. context.Friends, helper] : context.Friends);
        side.Assist!.Node.ActiveSelf = false;
    }

    /// <summary>Replaces the last wave's enemies by those of the present wave.</summary>
    public IEnumerator<Wait> EnemyLoad()
    {
        var foes = context.Status.Enemies.Statuses;
        yield return Wait.For(Fetch(foes));
        if (IsResourceLoadError)
            yield break;
        foreach (var former in context.Enemies)
            former.Node.DestroyNow();
        context.Enemies.Clear();
        context.Enemies.AddRange(CreateBattleCharacters(foes, context.EnemyTeamLocator));
        var painting = 0;
        foreach (var foe in context.Enemies)
            foreach (var changer in foe.Node.AllBelow<EnemyColorChanger>().Where(changer => changer.Element != foe.Status.ELM))
            {
                painting++;
                changer.ChangeElement(foe.Status.Data.PrefabName, foe.Status.ELM, () => painting--);
            }
        yield return LoadWeapons(context.Enemies);
        yield return Wait.Until(() => painting == 0);
    }

    /// <summary>Loads the models and motions of units, so that their bodies can be made without a delay later.</summary>
    public IEnumerator<Wait> Fetch(IReadOnlyList<ICharacterStatus> units)
    {
        yield return Wait.For(All<Scenode>(units.Select(ModelOf)).Merge(All<AnimatorController>(units.Select(ControllerOf))));
        IsResourceLoadError |= units.Any(unit =>
            context.Loaded<Scenode>(ModelOf(unit)) is null || context.Loaded<AnimatorController>(ControllerOf(unit)) is null);
        Models.UnionWith(units.Select(unit => context.Loaded<Scenode>(ModelOf(unit))).OfType<Scenode>());

        Observable<Unit> All<T>(IEnumerable<AssetPath> paths) where T : class =>
            paths.Distinct().Select(path => context.Loading<T>(path)).Merge().AsUnitObservable();
    }

    public IEnumerator<Wait> LoadVoiceBank()
    {
        var heroines = context.BattleData.friends.Select(static friend => friend.Data.HeroineID).ToHashSet();
        voiceBanks.AddRange(MasterData.GetMBattleVoiceAll().Where(row => heroines.Contains(row.HeroineId))
            .Select(static row => row.CueSheet).Distinct());
        yield return Wait.For([.. voiceBanks.Select(bank => owner.Run(SoundManager.Instance.LoadBank(bank)))]);
    }

    /// <summary>Stops the heroines' voices and unloads their sounds.</summary>
    public void Dispose()
    {
        if (!SoundManager.IsExist)
            return;
        SoundManager.Instance.VoicePlayer.Stop();
        voiceBanks.ForEach(static bank => Routine.Start(SoundManager.Instance.UnloadBank(bank)));
    }

    AssetPath ModelOf(ICharacterStatus unit) => context.Path.ToCharacterPrefab(unit.Data.PrefabName);

    /// <summary>A monster's model is named "MOBs/kind/look", and all looks of a kind move alike.</summary>
    AssetPath ControllerOf(ICharacterStatus unit)
    {
        var model = unit.Data.PrefabName;
        return model.Contains("MOB")
            ? context.Path.ToMonsterAnimatorController(string.Join('/', model.Split('/').Skip(1).SkipLast(1)))
            : context.Path.ToCharacterAnimatorController(unit.Data.CharacterID);
    }

    List<BattleCharacter> CreateBattleCharacters(ICharacterStatus[] units, TeamLocator side)
    {
        var characters = units.Select((unit, slot) => Create(unit, side.GetChild(slot), slot)).ToList();
        side.CharacterCommons = characters.ConvertAll(static character => character.Common);
        side.LayOut();
        return characters;
    }

    BattleCharacter Create(ICharacterStatus unit, Transform anchor, int index)
    {
        anchor.Node.ActiveSelf = true;
        var character = context.Loaded<Scenode>(ModelOf(unit))!.Instantiate(anchor.Node).Add<BattleCharacter>();
        character.Initialize(context, unit, context.LocatorOf(unit.Team), index);
        character.Locator.CharacterAnimator.Animator!.Controller = context.Loaded<AnimatorController>(ControllerOf(unit));
        return character;
    }

    Wait LoadWeapons(IEnumerable<BattleCharacter> characters) =>
        Wait.For([.. characters.Select(character => owner.Run(character.LoadWeapon(context)))]);
}
