namespace Nerith.Battle;

/// <summary>
/// Plays the show of a skill, which is its timeline with all that belongs to it, and publishes the events that the timeline
/// raises. At the end the stream completes and the stage is as before, also if the show was stopped or does not exist.
/// </summary>
sealed class PlaySkillView : CommandView<PlaySkill>, IEventDispatcher
{
    readonly Subject<IEventContext> onEvent = new();

    public Observable<IEventContext> OnEvent => onEvent;

    ISkillData Skill => Command.Skill.Data;

    bool IsFriend => Command.User.Team == Team.Friend;

    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        var context = state.Context;
        using var completion = Disposable.Create(() => onEvent.OnCompleted());
        var path = ShowPaths.Of(Command, context);
        Scenode? template = null;
        yield return context.Load<Scenode>(path, loaded => template = loaded);
        if (template?.Get<SkillObject>() is not { Director: not null, ReferenceBinder: not null }
            || context.GetCharacter(Command.User) is not { } user)
        {
            Log.Warn($"{Command} has no show at {path}.");
            yield break;
        }

        DebugLog.Log(LogMode.TimelineEvent, $"Show {path}");
        var show = template.Instantiate(context.BattleCamera.Node.Parent).Get<SkillObject>()!;
        // Loaded before the last show is destroyed, because both may use the same effects, which would otherwise be
        // unloaded.
        var preparing = Routine.Start(show.PrepareResources());
        context.SweepSkillObjects();
        context.SkillObject.Add(show.Node);
        if (show.Node.Get<CutInMarkerReceiver>() is { } receiver)
            yield return context.Load<Texture>(PictureOf(user), picture =>
                receiver.CutIn = () => context.Effects.CutIn(picture, Skill));
        yield return Wait.For(preparing);
        if (!show.IsAlive)
            yield break;

        using var restorers = new CompositeDisposable();
        TakeCamera(context, show);
        ClearStage(context, user, restorers);
        Bind(context, show, user);
        yield return Wait.For(show.Play(onEvent.OnNext));
    }

    static AssetPath PictureOf(BattleCharacter user)
    {
        var id = user.Status.Data.CharacterID;
        return new(AssetStorageID.AssetBundles, AssetPath.ToAssetBundlePath($"UI/Icons/Characters/{id}/{id}_F.png"));
    }

    void TakeCamera(BattleContext context, SkillObject show)
    {
        if (context.IsEveryday(Command.User, Command.Skill))
            RemoveCameras(show);
        else
            context.BattleCamera.SetSelectSR(false);
        context.BattleCamera.TimelineMode();
    }

    static void RemoveCameras(SkillObject show)
    {
        if (show.Node.Find("Cameras") is not { } cameras)
            return;
        // Clips still refer to the cameras by name. Without these references they would search all scenes in every frame.
        foreach (var camera in cameras.Children)
            show.Director!.SetReference($"{cameras.Name}/{camera.Name}", camera);
        cameras.DestroyNow();
    }

    void ClearStage(BattleContext context, BattleCharacter user, CompositeDisposable restorers)
    {
        if (user.Status is { AssistType: FriendAssistType.None, Data.Weapon.WeaponType: (int)eWeaponType.Bit })
        {
            user.Common.ReleaseWeaponSource();
            restorers.Add(Disposable.Create(() => user.Alive()?.Common.ResetWeaponSource()));
        }
        if (!IsFriend)
            return;
        context.FriendTeamLocator.SetActiveCursorAll(false);
        if (!Command.IsNormalAttack() && context.BackGround?.Below<SkillDisableObject>() is { } obstacles)
        {
            obstacles.SetActive(false);
            restorers.Add(Disposable.Create(() => obstacles.SetActive(true)));
        }
        if (!context.IsAuto || Skill.Type == SkillType.Normal || Skill.Target.GetTeam() != TargetTeam.Opponent)
            return;
        foreach (var friend in context.Friends.Where(friend => friend != user && friend.IsVisible))
        {
            friend.Show(false);
            restorers.Add(Disposable.Create(() => friend.Alive()?.Show(true)));
        }
    }

    void Bind(BattleContext context, SkillObject show, BattleCharacter user)
    {
        var parts = context.VirtualScenode;
        var target = context.GetCharacter(Command.Target);
        parts.Init();
        parts.SetProponent(user);
        parts.SetSides(context.LocatorOf(Command.User.Team), context.LocatorOf(IsFriend ? Team.Enemy : Team.Friend));
        if (target is not null)
            parts.SetOpponent(target);
        if (show.Node.Get<Staging>() is { } staging)
        {
            staging.Place(Cast.Of(context, user, target, Skill.Effects[0]));
            var bossPlate = context.Hud.Binding.RaidStatusBarPlate;
            staging.HasBossPlate = bossPlate.IsActive;
            staging.FoePlates.Add(bossPlate.Node.GetOrAdd<CanvasGroup>());
            staging.FoePlates.Add(context.Hud.Binding.EnemyStatusBarPlates[0].Node.Parent!.GetOrAdd<CanvasGroup>());
            staging.PopUps = context.Effects.PopUps.Node.GetOrAdd<CanvasGroup>();
        }
        show.ReferenceBinder!.ResolveDynamicReferences(parts);
        show.Node.Get<VoiceMarkerReceiver>()?.HeroineIds = IsFriend ? [user.Status.Data.HeroineID] : null;
        show.Node.Get<VanticGlitchMarkerReceiver>()?.StageResolutionCamera = context.Camera.Node.Get<StageResolutionCamera>();
    }
}
