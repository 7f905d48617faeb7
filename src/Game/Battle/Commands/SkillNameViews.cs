namespace Nerith.Battle;

/// <summary>Shows a skill's name for as long as it takes to read it.</summary>
sealed class ShowSkillTitleView : CommandView<ShowSkillTitle>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        var context = state.Context;
        // At a higher speed the title would be gone before anybody could read it.
        var speed = (SpeedType)GamePlayerPrefs.Instance.GetInt(GamePlayerPrefs.ePlayerPrefsType.BattleSpeed);
        if (speed != SpeedType.Normal || context.GetCharacter(Command.Target) is not { } body)
            yield break;
        yield return Wait.For(context.Effects.Fetch(context.Path.ToVFXPrefab(VFXID.SkillTitle), template =>
        {
            // A cut-in that has begun meanwhile shows the skill's name too.
            if (context.Effects.SkillCutIn.IsActive)
                return;
            context.Effects.ClearTitles();
            context.Effects.Play(body, template, copy =>
            {
                var title = copy.Get<SkillTitle>()!;
                title.Init(Command.ElementType, Command.Title, context.IsAuto);
                return title;
            }, context.Effects.Titles);
        }));
    }
}

/// <summary>Slides the picture of a card across the screen as its skill begins.</summary>
sealed class ShowSkillCutInView : CommandView<ShowSkillCutIn>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        var context = state.Context;
        Texture? picture = null;
        yield return context.Load<Texture>(context.Path.ToCutinCardTexture(Command.CardId), loaded => picture = loaded);
        var actor = context.Characters.FirstOrDefault(HasSkill)?.Status.Data;
        yield return Wait.For(context.Effects.CutIn(picture, Command.SkillData, actor, MasterData.GetMCard(Command.CardId)));
        context.BattleCamera.WhiteOut();
    }

    /// <summary>Each unit has skill data of its own, also where two have the same skill.</summary>
    bool HasSkill(BattleCharacter character) =>
        Array.Exists(character.Status.Skills, skill => ReferenceEquals(skill.Data, Command.SkillData));
}
