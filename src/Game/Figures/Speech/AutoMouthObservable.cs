using Nerith.ADV;
using static Nerith.General.FacialDefine;

namespace Nerith.Motion;

/// <summary>
/// Emits the vowels of a text at the pace of <see cref="EventMacroAutoMouth"/>, for scenes that show the shapes
/// themselves, and opens and closes the mouth meanwhile. It ends with the text's time or its voice. A new subscription
/// ends the one before.
/// </summary>
public sealed class AutoMouthObservable(AutoMouthArgument argument) : Observable<eFacialTags>
{
    IDisposable? speech;

    public AutoMouthArgument Argument { get; private set; } = argument;

    /// <summary>Sets what is spoken from the next subscription on.</summary>
    public void SetArgument(AutoMouthArgument next) => Argument = next;

    protected override IDisposable SubscribeCore(Observer<eFacialTags> observer)
    {
        speech?.Dispose();
        var spoken = Argument;
        var routine = Routine.Start(Speak(spoken, observer));
        spoken.Sound?.OnStop += routine.Stop;
        routine.WhenEnded(() =>
        {
            spoken.Sound?.OnStop -= routine.Stop;
            Open(spoken, 1);
            observer.OnCompleted();
        });
        return speech = Disposable.Create(routine.Stop);
    }

    static IEnumerator<Wait> Speak(AutoMouthArgument spoken, Observer<eFacialTags> observer)
    {
        var orders = EventMacroAutoMouth.MouthOrderFacial(spoken.Text);
        var pace = EventMacroSettings.Instance.AUTO_MOUTH_TALK_SPEED;
        var order = 0;
        for (float time = 0, end = EventMacroAutoMouth.AnimationTime(spoken.Text); time <= end; time += Time.Delta)
        {
            if (time >= order * pace)
            {
                observer.OnNext(orders[order % orders.Count]);
                order++;
            }
            Open(spoken, EventMacroAutoMouth.SmoothRate(time % pace / pace));
            yield return Wait.Frame;
        }
    }

    static void Open(AutoMouthArgument spoken, float weight)
    {
        if (spoken.Animator.Alive() is not { } animator)
            return;
        animator.SetLayerWeight(spoken.LayerID, weight);
        animator.Node.Get<FigureFace>()?.Loudness = weight;
    }
}

/// <param name="LayerID">The animator's layer of the mouth.</param>
public sealed record AutoMouthArgument(Animator? Animator, int LayerID, string Text, iSound? Sound = null);
