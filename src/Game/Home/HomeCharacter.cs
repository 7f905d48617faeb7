using Nerith.Stages;
using static Nerith.General.SoundDefine;

namespace Nerith.Home;

/// <summary>A heroine at her place in the home. She looks at the player, and answers a tap.</summary>
public sealed class HomeCharacter : CharacterController
{
    const float AnswerSeconds = 2.6f, VowelSeconds = 0.13f;

    static readonly Vector3 Wind = new(0.8f, 0.1f, -0.2f);

    // A gesture and a face for each of her six greetings.
    static readonly (string Gesture, string Face)[] answers =
        [("wave", "smile"), ("talk1", "smile"), ("talk2", "worry"), ("talk3", "joy"), ("talk1", "smile"), ("talk2", "shy")];

    static readonly Vowel[] syllables = [Vowel.A, Vowel.I, Vowel.O, Vowel.N, Vowel.E, Vowel.A, Vowel.U];

    /// <summary>What she does while nobody speaks to her. Only one who stands idle makes gestures.</summary>
    [Authored] readonly string motion = "idle";

    Routine? answer;
    int greetings;

    /// <summary>Tells the heroine and her line.</summary>
    public event Action<int, MSoundData>? Spoke;

    public bool IsTaken => Figure is not null;

    public override Observable<Unit> Change(int characterId) => base.Change(characterId).Do(_ =>
    {
        Figure?.RestIn(motion);
        Figure?.Node.GetOrAdd<Breeze>().Force = Wind;
        FallSilent();
    });

    public override void Clear()
    {
        base.Clear();
        Spoke = null;
        answer?.Stop();
    }

    /// <summary>Says the next of her greetings.</summary>
    public void Greet()
    {
        var kind = greetings++ % answers.Length;
        if (Figure is not { } figure
            || SoundUtility.RandomSoundData(SoundKinds.Home, eSoundTags.HOME_TOUCH_1 + kind, figure.HeroineId) is not { } line)
            return;
        SoundUtility.PlayVoice(line);
        Spoke?.Invoke(figure.HeroineId, line);
        if (IsFree)
            figure.Play(answers[kind].Gesture);
        answer?.Stop();
        answer = Run(Speak(figure.Face, answers[kind].Face));
    }

    protected override void OnCreate() => SetOnClick(Greet);

    protected override void OnDisable() => FallSilent();

    bool IsFree => motion == "idle";

    IEnumerator<Wait> Speak(FigureFace face, string expression)
    {
        face.Express(expression);
        for (var spoken = 0; spoken * VowelSeconds < AnswerSeconds; spoken++)
        {
            face.Says = syllables[spoken % syllables.Length];
            yield return Wait.Seconds(VowelSeconds);
        }
        FallSilent();
    }

    void FallSilent() => Figure?.Face.Express("smile");
}
