using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>The skill of a featured unit: what it does, and its movie.</summary>
public sealed class GachaSkillMovieView : UIView
{
    [Authored] readonly SkillInfo skillInfo = null!;
    [Authored] readonly ImageIcon poster = null!;
    [Authored] readonly LoopingMovie movie = null!;

    int skillId;

    /// <param name="posterPath">Shown until the movie plays, and in place of one that is missing.</param>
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
