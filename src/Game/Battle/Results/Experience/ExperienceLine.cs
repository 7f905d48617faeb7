using Nerith.UI;
using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>
/// Shows a gain of experience: the level, a bar that runs through every level gained, and numbers that count up with it.
/// </summary>
public sealed class ExperienceLine : Component, IUpdate
{
    /// <summary>Seconds in which the bar runs through all levels.</summary>
    const float ANIMATION_TIME = 5;

    [Authored] readonly Text currentLevel = null!, exp = null!, nextExp = null!;
    [Authored] readonly AnimationSliderEx expProgressSlider = null!;
    [Authored] readonly Scenode? levelUpObj = null;
    [Authored] readonly SpecifySoundID levelUpSound = new(eSoundIDs.se_0330_sys_levelup01);

    ExperienceGain gain;
    bool isAnimating;

    public int NowLevel { get; private set; }
    public bool IsAnimationEnd { get; private set; }

    /// <summary>The experience between the shown level and the next.</summary>
    int BaseExp => NowLevel < gain.MaxLevel ? MasterData.GetExp(NowLevel + 1, gain.Curve) - MasterData.GetExp(NowLevel, gain.Curve) : 0;

    public void Set(ExperienceGain value)
    {
        var isMax = value.AfterLevel >= value.MaxLevel;
        gain = value with
        {
            BeforeGauge = value.BeforeLevel >= value.MaxLevel ? 1 : value.BeforeGauge,
            AfterGauge = isMax ? 1 : value.AfterGauge
        };
        NowLevel = gain.BeforeLevel;
        IsAnimationEnd = false;
        expProgressSlider.SetUpdateValue(gain.BeforeGauge, gain.AfterGauge, ANIMATION_TIME, isPlus: true, gain.AfterLevel - NowLevel, isMax)
            .Subscribe(_ => LevelUp()).AddTo(this);
        Render(gain.BeforeGauge, gained: 0);
    }

    public void StartAnimation()
    {
        if (IsAnimationEnd)
            return;
        isAnimating = true;
        expProgressSlider.StartAnimation();
    }

    /// <summary>Shows the final values at once. Returns false if they were already shown.</summary>
    public bool Skip()
    {
        if (IsAnimationEnd)
            return false;
        expProgressSlider.Skip();
        FinishAnimation();
        return true;
    }

    public void Update()
    {
        if (!isAnimating)
            return;
        if (expProgressSlider.Progress >= 1)
            FinishAnimation();
        else
            Render(expProgressSlider.Value, (int)(gain.Exp * expProgressSlider.Progress));
    }

    void LevelUp()
    {
        NowLevel++;
        levelUpSound.Play();
    }

    void FinishAnimation()
    {
        isAnimating = false;
        IsAnimationEnd = true;
        NowLevel = gain.AfterLevel;
        Render(gain.AfterGauge, gain.Exp);
    }

    void Render(float gauge, int gained)
    {
        currentLevel.Value = $"{NowLevel}";
        exp.Value = $"+{gained}";
        nextExp.Value = string.Format(Word.NEXT_EXP, (1 - gauge) * BaseExp);
        levelUpObj?.ActiveSelf = NowLevel > gain.BeforeLevel;
    }
}

/// <summary>A gain of experience on a curve. The gauge values are the progress within a level, from 0 to 1.</summary>
public readonly record struct ExperienceGain(
    eExpType Curve, int MaxLevel, int BeforeLevel, int AfterLevel, float BeforeGauge, float AfterGauge, int Exp);
