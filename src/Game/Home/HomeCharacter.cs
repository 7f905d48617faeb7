using Nerith.Stages;
using static Nerith.General.SoundDefine;

namespace Nerith.Home;

/// <summary>A heroine at her place in the home. She looks at the player, and answers a tap.</summary>
public sealed class HomeCharacter : Component, IClick
{
    const float BlendSeconds = 0.3f, AnswerSeconds = 2.6f, VowelSeconds = 0.13f, HeadTurn = 32;

    static readonly Vector3 Wind = new(0.8f, 0.1f, -0.2f);

    // A gesture and a face for each of her six greetings.
    static readonly (string Gesture, string Face)[] answers =
        [("wave", "smile"), ("talk1", "smile"), ("talk2", "worry"), ("talk3", "joy"), ("talk1", "smile"), ("talk2", "shy")];

    static readonly Vowel[] syllables = [Vowel.A, Vowel.I, Vowel.O, Vowel.N, Vowel.E, Vowel.A, Vowel.U];

    /// <summary>What she does while nobody speaks to her. Only one who stands idle makes gestures.</summary>
    [Authored] readonly string motion = "idle";

    Animator animator = null!;
    FigureFace face = null!;
    Routine? answer;
    int heroineId, greetings;

    public event Action<MSoundData>? Spoke;

    public bool IsTaken => heroineId != 0;

    public void Show(int heroine, Scenode model, Camera camera)
    {
        var figure = model.Instantiate(Node);
        (heroineId, animator, face) = (heroine, figure.Get<Animator>()!, figure.Get<FigureFace>()!);
        figure.Add<Unarmed>();
        figure.Add<Breeze>().Force = Wind;
        var gaze = figure.FindBelow("head")!.Add<AimConstraint>();
        (gaze.Sources, gaze.Weight, gaze.Limit) = ([new(camera.Transform)], 0.55f, HeadTurn);
        face.LooksAt = camera.Transform;
        Rest();
    }

    public void OnPointerClick(Pointer pointer) => Greet();

    /// <summary>Says the next of her greetings.</summary>
    public void Greet()
    {
        var kind = greetings++ % answers.Length;
        if (!IsTaken || SoundUtility.RandomSoundData(SoundKinds.Home, eSoundTags.HOME_TOUCH_1 + kind, heroineId) is not { } line)
            return;
        SoundUtility.PlayVoice(line);
        Spoke?.Invoke(line);
        answer?.Stop();
        answer = Run(Answer(answers[kind].Gesture, answers[kind].Face));
    }

    protected override void OnEnable()
    {
        if (IsTaken)
            Rest();
    }

    void Rest()
    {
        // No two breathe in step.
        animator.Play(motion, normalizedTime: heroineId * 0.37f % 1);
        face.Says = Vowel.Closed;
        face.Express("smile");
    }

    IEnumerator<Wait> Answer(string gesture, string expression)
    {
        var isFree = motion == "idle";
        if (isFree)
            animator.CrossFade(gesture, BlendSeconds);
        face.Express(expression);
        for (var spoken = 0; spoken * VowelSeconds < AnswerSeconds; spoken++)
        {
            face.Says = syllables[spoken % syllables.Length];
            yield return Wait.Seconds(VowelSeconds);
        }
        face.Says = Vowel.Closed;
        face.Express("smile");
        if (isFree)
            animator.CrossFade(motion, BlendSeconds * 2);
    }
}
