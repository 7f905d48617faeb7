namespace Nerith.UI;

/// <summary>One character in full, owned or not.</summary>
public sealed class CharacterDetailPresenter : UIPresenter<CharacterDetailPresenter.Argument>
{
    public sealed record Argument(CharacterData charaData, bool IsShowButton = true,
        HeaderMode BackViewHeaderMode = HeaderMode.UI)
    {
        /// <summary>A character whom the player need not own, as she is when she joins.</summary>
        public Argument(MCharacter row)
            : this(new CharacterData(row.Id, level: 1, skillLevel: 1, row.Rare), IsShowButton: false) { }
    }

    [Authored] readonly CharacterDetailView view = null!;

    protected override void OnAwake(Argument argument)
    {
        view.SetCharaData(argument.charaData, argument.BackViewHeaderMode);
        view.OfferStrengthening(argument.IsShowButton, () => Strengthening.Open(argument.charaData));
    }
}

public sealed class CharacterDetailView : UnitDetailView
{
    [Authored] readonly CharaStarManager starInfo = null!;
    [Authored] readonly StatusInfo statusInfo = null!;
    [Authored] readonly SkillInfo skillInfo = null!;
    [Authored] readonly CharacterPassiveInfo passiveInfo = null!;
    [Authored] readonly SkeletalTransition still = null!;

    public void SetCharaData(CharacterData character, HeaderMode backViewHeaderMode)
    {
        ShowSummary(character);
        starInfo.SetRarity(character.Rare);
        statusInfo.Set(character);
        skillInfo.SetSkillInfo(character.MainSkill);
        passiveInfo.SetInfo(character);
        still.InitStill(character, backViewHeaderMode);
    }
}
