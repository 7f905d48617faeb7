using static Nerith.General.SoundDefine;

namespace Nerith.Motion;

/// <summary>Chooses a line when its state begins, for <see cref="CommunicateAnimatorController"/> to speak.</summary>
public sealed class SelectVoice : StateBehaviour
{
    /// <summary>The parameters that receive the line's id and its table.</summary>
    [Authored] public string Parameter { get; set; } = "VoiceID";
    [Authored] public string KindParameter { get; set; } = "VoiceKind";

    /// <summary>The parameter that holds whose line it is to be.</summary>
    [Authored] public string HeroineParameter { get; set; } = "Heroine";

    /// <summary>The figure says nothing while this parameter fulfils the comparison below. Empty if it always speaks.</summary>
    [Authored] public string ConditionParameter { get; set; } = "";
    [Authored] public StateUtility.CompareRule CompareRule { get; set; } = StateUtility.CompareRule.Less;
    [Authored] public int ConditionValue { get; set; }

    /// <summary>The occasion for which a line is drawn. Without one, a line of the list is drawn.</summary>
    [Authored] public eSoundTags? Tag { get; set; }
    [Authored] public SoundKinds Kind { get; set; } = SoundKinds.Home;
    [Authored] public List<int> List { get; set; } = [];

    protected override void OnEnter(Animator animator, StateInfo state, int layer)
    {
        if (ConditionParameter != "" && StateUtility.IsCondition(animator, ConditionParameter, CompareRule, ConditionValue))
            return;
        var line = Tag is { } tag ? LineFor(tag, animator.GetInt(HeroineParameter)) : SoundUtility.GetRandom(List);
        animator.SetInt(Parameter, line);
        animator.SetInt(KindParameter, (int)Kind);
    }

    int LineFor(eSoundTags tag, int heroineId) =>
        SoundUtility.RandomSoundData(Kind, tag, heroineId >= 1 ? heroineId : null)?.Id ?? 0;
}

/// <summary>Compares a parameter of an animator, for the behaviours of its states.</summary>
public static class StateUtility
{
    public enum CompareRule { Greater, Less, Equals, NotEqual, OrLess, OrGreater }

    /// <param name="fallback">What counts without an animator.</param>
    public static bool IsCondition(Animator? animator, string parameter, CompareRule rule, int value, int fallback = 0)
    {
        var held = animator?.GetInt(parameter) ?? fallback;
        return rule switch
        {
            CompareRule.Greater => held > value,
            CompareRule.Less => held < value,
            CompareRule.Equals => held == value,
            CompareRule.NotEqual => held != value,
            CompareRule.OrLess => held <= value,
            CompareRule.OrGreater => held >= value,
            _ => false
        };
    }
}
