using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>Shows the skill of a featured unit with its description and its movie.</summary>
public sealed class GachaSkillMovieView : UIView
{
    [Authored] readonly SkillInfo skillInfo = null!;
    [Authored] readonly ImageIcon poster = null!;
    [Authored] readonly LoopingMovie movie = null!;

    int skillId;

    /// <param name="posterPath">The picture that is shown until the movie plays, or if there is none.</param>
    public void InitializeSkillData(SkillData skill, string posterPath)
    {
        skillId = skill.Skill_ID;
        skillInfo.SetSkillInfo(skill);
        poster.Show(posterPath);
    }

    public void InitializeMovie() => movie.Play(AssetPath.ToSkillMoviePath(skillId));

    public override void OnAwake() => movie.OnErrorReceived += static () => Log.Error("SkillMovie Play Error.");
}

public sealed class GachaSkillMoviePresenter : UIPresenter<int>
{
    protected override void OnAwake(int skillId) => baseView.OnAwake();
}
