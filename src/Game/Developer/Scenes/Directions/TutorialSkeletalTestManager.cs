using Nerith.Developer;
using static Nerith.General.TutorialGuideCharaSkeletalManager;

namespace Nerith.Direction;

/// <summary>Shows the guide of the tutorial in each of her poses and with each of her mouths.</summary>
public sealed class TutorialSkeletalTestManager : TestSceneManager
{
    [Authored] readonly TutorialGuideCharaSkeletalManager guideCharaSkeletal = null!;
    [Authored] readonly PickList emotes = null!, mouths = null!;

    protected override void Begin()
    {
        guideCharaSkeletal.Init();
        emotes.Show(Enumerable.Range(0, (int)Emote.MAX).Cast<Emote>(), static emote => $"{emote}",
            guideCharaSkeletal.SetEmote);
        mouths.Show(Enumerable.Range((int)Mouth.Default, (int)Mouth.MAX + 1).Cast<Mouth>(), static mouth => $"{mouth}",
            guideCharaSkeletal.SetMouth);
    }
}
