using Nerith.UI;
using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

// How the player commands a heroine: a skill from the menu, then a target on the stage.
public sealed partial class BattleManager
{
    /// <summary>
    /// Seconds without a choice or a stir of the pointer after which the waiting shots begin. They hide the enemies, which the
    /// player may still read, and end when the pointer moves.
    /// </summary>
    const float IdleSeconds = 30;

    /// <summary>Takes back the command for which the player is choosing a target; null while there is none.</summary>
    Action? takeBack;

    /// <summary>Whether the battle waits for the player to choose.</summary>
    public bool IsUserInput { get; private set; }

    /// <summary>Asks the player for a heroine's command. Without an answer, she takes the automatic one.</summary>
    IEnumerator<Wait> GetFriendsInput(CommandWanted wanted)
    {
        if (wanted.Actor.IsDead())
            yield break;
        SkillMenu.Prepare(true);
        SkillMenu.Init(Context, wanted.Actor, wanted.Actor.Skills);
        SkillMenu.Show();
        // A command that was given before the game was closed is not asked for again.
        if (!wanted.CanChoose || wanted.IsAnswered)
            yield break;
        var (skill, target) = (new Out<ICharacterSkill>(), new Out<IBattleCharacter>());
        yield return Wait.For(SelectSkillFriendAction(wanted, skill, target));
        SkillMenu.HideDetail();
        Selector.Hide();
        if (target.HasValue)
            wanted.Answer(skill.Value, target.Value.Status);
        if (!loop.IsRetire)
            SkillMenu.StatusShow();
    }

    /// <summary>
    /// Waits until the player has chosen a skill and a target. Without a target, the player has switched to automatic play
    /// or given up.
    /// </summary>
    IEnumerator<Wait> SelectSkillFriendAction(CommandWanted wanted, Out<ICharacterSkill> skill, Out<IBattleCharacter> target)
    {
        var heroine = Context.GetCharacter(wanted.Actor)!;
        LookOverShoulder(heroine);
        Selector.CreateTutorialEmphasisPlate(false);
        yield return Wait.For(tutorials.BattleTutorial(heroine.Status));

        var (idleFrom, pointerAt) = (Time.UnscaledNow + IdleSeconds, Input.Primary.Position);
        Selector.ToCommands = SkillMenu.SelectCommand;
        for (IsUserInput = true; !Context.IsAuto && !loop.IsRetire;)
        {
            if (SkillMenu.OnActionSelected is { IsSignaled: true, Result: var picked })
            {
                SkillMenu.Reset();
                Aim(wanted, picked, skill.HasValue ? skill.Value : null);
                skill.Value = heroine.SelectedSkill = picked;
                takeBack = TakeBack;
            }
            if (skill.HasValue && Selector.OnActionSelected is { IsSignaled: true, Result: var aimedAt })
            {
                target.Value = aimedAt;
                break;
            }
            if (isMenuOpen || tutorials.IsGuarding || Dialog.Instance.DialogCount > 0)
                idleFrom = Time.UnscaledNow + IdleSeconds;
            if (Input.Primary.Position != pointerAt)
            {
                (idleFrom, pointerAt) = (Time.UnscaledNow + IdleSeconds, Input.Primary.Position);
                if (!skill.HasValue && waiting.IsPlaying)
                    LookOverShoulder(heroine);
            }
            if (!skill.HasValue && Time.UnscaledNow >= idleFrom && waiting.IsNeedCreateWaitObject)
                WaitFor(heroine);
            yield return Wait.Frame;
        }
        IsUserInput = false;
        takeBack = null;

        void TakeBack()
        {
            takeBack = null;
            if (skill.Value.Data.Target.GetTeam() == TargetTeam.Proponent)
                LookOverShoulder(heroine);
            skill.Value = null;
            Selector.Hide();
            SkillMenu.TakeBack();
            idleFrom = Time.UnscaledNow + IdleSeconds;
        }
    }

    void WaitFor(IBattleCharacter heroine)
    {
        waiting.CreateWaitObject(heroine);
        EnemyBars.Hide();
        foreach (var friend in Context.Friends)
            friendTeamLocator.SetActiveCursor(friend.Locator.Index, friend == heroine && waiting.IsParty);
    }

    /// <summary>Turns the camera to the side at which a skill is aimed, and marks the possible targets.</summary>
    void Aim(CommandWanted wanted, ICharacterSkill skill, ICharacterSkill? former)
    {
        // Chosen twice, it hits what is marked, which keys may have moved since.
        if (Context.IsDouble && skill == former)
        {
            Selector.SelectLikeliest();
            return;
        }
        var side = skill.Data.Target.GetTeam();
        var isOtherSide = side != former?.Data.Target.GetTeam();
        if (isOtherSide && side == TargetTeam.Proponent)
            LookAtParty();
        else if (isOtherSide && (former is not null || waiting.IsPlaying))
            LookOverShoulder(Context.GetCharacter(wanted.Actor)!);
        SelectTargetFriend(wanted, skill, isOtherSide);
    }

    void LookAtParty()
    {
        EndWaiting();
        Context.Enemies.Show(false);
        Context.Friends.Show();
        EnemyBars.Hide();
        battleCamera.BirdEye(Team.Friend, Data.FoughtWave.IsBoss);
    }

    void LookOverShoulder(IBattleCharacter heroine)
    {
        EndWaiting();
        Context.Enemies.Show();
        Context.Friends.ShowOnly(heroine);
        friendTeamLocator.SetActiveCursor(heroine.Locator.Index, true);
        ShowEnemyBars();
        battleCamera.FocusCharacter(heroine.Locator.Index, Data.FoughtWave.enemies.Any(static foe => foe.Data.SizeType == 3));
    }

    void EndWaiting()
    {
        waiting.Stop();
        battleEffects.AreMarksShown = true;
        friendTeamLocator.SetActiveCursorAll(false);
        Context.Characters.Reseat();
    }

    void SelectTargetFriend(CommandWanted wanted, ICharacterSkill skill, bool isPlay)
    {
        var damage = Array.Find(skill.Data.Effects,
            static effect => effect.Type is SkillEffectType.ApplyDamage or SkillEffectType.PursuitBreak);
        hud.Binding.Locator = [.. wanted.Candidates(skill).Select(unit => Context.GetCharacter(unit)!.Locator)];
        Selector.Show(damage?.Element ?? eElementType.Normal, skill.Data.Target.IsSelectable(), isPlay,
            blow: damage is null ? null : skill.Data.Type);
    }

    /// <summary>
    /// Answers a touch of a body. While a target is asked for, a tap takes it; while a command is, it tells of the enemy, as a long
    /// press always does. A tap during an action is one too many.
    /// </summary>
    void TouchStage(bool isHeld)
    {
        if (!isHeld && !IsUserInput)
            return;
        var marked = Selector.Marked.ToList();
        var isAimed = !isHeld && marked.Count > 0;
        var told = Context.Enemies.Where(foe => hud.PlateOf(foe.Status) is { IsShow: true }).Select(static foe => foe.Locator);
        if (Touched(isAimed ? marked : told) is not { Character.Status: var unit })
            return;
        if (isAimed)
            Selector.Take(unit);
        else if (UI.StatusChangeView.IsUnlocked)
            hud.Binding.StatusChangeView.Open(unit, Context);
    }

    /// <summary>Whose body lies under the pointer; where several do, the one nearest to whose middle it is.</summary>
    ICharacterLocator? Touched(IEnumerable<ICharacterLocator> bodies)
    {
        var near = from body in bodies
                   let side = Context.LocatorOf(body.Character.Status.Team)
                   let distance = side.DistanceTo(body, Input.Primary.Position, Context.Camera)
                   where distance <= 1
                   orderby distance
                   select body;
        return near.FirstOrDefault();
    }

    /// <summary>
    /// The back key during the whole battle. While the player is choosing a target, it leads back to the commands, and from
    /// there it asks whether to give up. Otherwise it does nothing.
    /// </summary>
    void SkillSelectBackButton()
    {
        if (!IsUserInput || tutorials.IsGuarding)
            SoundUtility.PlaySE(eSoundIDs.se_0267_sys_tap_disable);
        else if (takeBack is not null)
            takeBack();
        else
            Dialog.Instance.AddRetireYesNoDialog(Data.GetTotalBoxNums(Data.currentWaveNum - 1), Context.BattleType)
                .Where(static isYes => isYes).Subscribe(_ => Retire()).AddTo(this);
    }
}
