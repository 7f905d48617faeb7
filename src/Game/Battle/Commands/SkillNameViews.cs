namespace Nerith.Battle;

sealed class ShowSkillTitleView : CommandView<ShowSkillTitle>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        var context = state.Context;
        // In a faster battle it would be gone before it was read.
        var speed = (SpeedType)GamePlayerPrefs.Instance.GetInt(GamePlayerPrefs.ePlayerPrefsType.BattleSpeed);
        if (speed != SpeedType.Normal || context.CharacterOf(Command.Target) is not { } body)
            yield break;
        yield return Wait.For(context.Effects.Fetch(context.Path.ToVFXPrefab(VFXID.SkillTitle), template =>
        {
            foreach (var earlier in context.Effects.Titles.Children)
                earlier.Destroy();
            context.Effects.Play(body, template, copy =>
            {
                var title = copy.Get<SkillTitle>()!;
                title.Init(Command.ElementType, Command.Title, context.IsAuto);
                return title;
            }, context.Effects.Titles);
        }));
    }
}

sealed class ShowSkillCutInView : CommandView<ShowSkillCutIn>
{
    public override IEnumerator<Wait> Play(ViewCommandPlayState state, IEventContext? eventContext)
    {
        var (context, skill) = (state.Context, Command.SkillData);
        Texture? picture = null;
        yield return context.Load<Texture>(context.Path.ToCutinCardTexture(Command.CardId), loaded => picture = loaded);
        yield return Wait.For(context.Effects.SkillCutIn.Play(picture, skill.Effects.FirstOrDefault()?.Element ?? default, skill.Name));
        context.BattleCamera.WhiteOut();
    }
}
