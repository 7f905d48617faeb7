/*
 * Gives the tutorial's dialogs their entry points on Dialog and defines the data they take: pages,
 * speech lines and guide lines. Each method ends in NotBuilt.Yet, which is handed a description
 * and Observable.ReturnUnit(), a stream that emits one value and completes.
 */
namespace Nerith.General;

public sealed partial class Dialog
{
    public Observable<Unit> AddTutorialDialogs(IReadOnlyList<TutorialPage> contents, Action? closed = null) =>
        NotBuilt.Yet("the tutorial's pages", Observable.ReturnUnit());
    /// <summary>
    /// Forwards to AddTutorialDialogs, so both names give the same stream.
    /// </summary>
    public Observable<Unit> AddTutorialDialogsWithWait(IReadOnlyList<TutorialPage> contents, Action? closed = null) =>
        AddTutorialDialogs(contents, closed);
    public Observable<Unit> AddTutorialSpeechDialogs(IReadOnlyList<TutorialSpeechDialogPresenter.Context> contexts, bool isUpper) =>
        NotBuilt.Yet("the tutorial's speech", Observable.ReturnUnit());
    public Observable<Unit> AddTutorialSpeechDialogs(IReadOnlyList<TutorialSpeechDialogPresenter.Context> contexts, ref Action? onClose,
        bool isUpper) => AddTutorialSpeechDialogs(contexts, isUpper);
    public Observable<Unit> AddTutorialGuideCharaDialogs(IReadOnlyList<TutorialGuideCharaDialogPresenter.Context> lines) =>
        NotBuilt.Yet("the tutorial's guide", Observable.ReturnUnit());
    public Observable<Unit> AddTutorialGuideCharaDialogsWithWait(IReadOnlyList<TutorialGuideCharaDialogPresenter.Context> lines) =>
        AddTutorialGuideCharaDialogs(lines);
}

/// <summary>
/// MAX is 2, the number of real characters, and None stays outside the range 0 to 1.
/// </summary>
public sealed class TutorialSpeechDialogInfo { public enum TutorialTalkCharacter { None = -1, GuideA, GuideB, MAX } }

public sealed class TutorialSpeechDialogPresenter { public sealed record Context(TutorialSpeechDialogInfo.TutorialTalkCharacter Chara, string Text); }

public sealed class TutorialGuideCharaSkeletalManager
{
    /// <summary>
    /// Default is 0 here but −1 in Mouth, so a zero-initialised Mouth is Think; don't convert
    /// between the two by number.
    /// </summary>
    public enum Emote { None = -1, Default, Talk, Think, Happy, MAX }
    public enum Mouth { Default = -1, Think, HappyA, HappyB, HappyC, MAX }
}

public sealed class TutorialGuideCharaDialogPresenter
{
    public sealed record Context(MSoundData SoundData, Context.Preset Face, bool ShowEffect = true)
    {
        /// <summary>
        /// Both eye and brow flags are off unless given, so a plain face needs just an emote and a
        /// mouth.
        /// </summary>
        public sealed record Preset(TutorialGuideCharaSkeletalManager.Emote Emote, TutorialGuideCharaSkeletalManager.Mouth Mouth,
            bool IsThinkBrow = false, bool IsHalfEye = false);
    }
}
