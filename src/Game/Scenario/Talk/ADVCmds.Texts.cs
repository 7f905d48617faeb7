using System.Globalization;
using Nerith.Scenario;

namespace Nerith.ADV;

// Subtitles, captions, dialogs and choices. Each holds the script until the player has read or answered it.
public sealed partial class ADVCmds
{
    const int UncoverFrames = 15;

    /// <summary>The readings of speakers' names; null before the first script has started.</summary>
    public CharaNameReplacer? CharaNameReplacer { get; private set; }

    public void LoadCharaNameReplacer()
    {
        if (CharaNameReplacer is not null)
            return;
        var loaded = Hold(WaitKind.ByLoad);
        LoadObjects.Load<Scenode>(CharaNameReplacer.Address)
            .Subscribe(template => CharaNameReplacer = template.Get<CharaNameReplacer>(), _ => loaded()).AddTo(this);
    }

    public void ActSubtitle(EventTextUIArgument line, string font, FontStyle style, int fadeFrames)
    {
        var read = Hold(WaitKind.ByTalk);
        if (IsCatchingUp)
        {
            PassOver(line, read);
            return;
        }
        Uncover();
        CommonUI.SubtitlePresenter.Message(line, font, style, PlayVoice(line), Utility.ConvertFrameToSec(fadeFrames))
            .Subscribe(_ => read());
    }

    public void ActTelop(string text, Vector2 position, Color color, int fadeFrames, Alignment alignment, int fontSize)
    {
        if (IsCatchingUp)
            return;
        Uncover();
        CommonUI.Telop.OpenTelop(text, position, color, Utility.ConvertFrameToSec(fadeFrames), alignment, fontSize,
            Hold(WaitKind.ByTalk));
    }

    public void ActDialog(string kind, string message)
    {
        const string response = FlashVariable.SYS_VARIABLE_NAME_DIALOG_RESPONSE;
        FlashVariable.InitSysVariable(response);
        if (Bookmark.Recall() is { } known)
        {
            FlashVariable.Set(response, $"{known}");
            return;
        }
        var answered = Hold(WaitKind.ByDialog);
        ADVScenarioDialog.PopUp(kind, message, this)
            .Subscribe(answer => FlashVariable.Set(response, $"{answer}"), _ =>
            {
                Bookmark.Decide(int.Parse(FlashVariable.Get(response), CultureInfo.InvariantCulture));
                answered();
            })
            .AddTo(this);
    }

    public void ActSetTextMode(TextMode.Mode mode, TextMode.DurationMode duration, int frames)
    {
        TextMode.SettingMode = mode;
        TextMode.SettingDurationMode = duration;
        TextMode.DurationFrame = frames;
    }

    /// <summary>
    /// Offers a choice, holds the script until the player has answered, and emits the index of the answer.
    /// </summary>
    public Observable<int> ActSelect(IReadOnlyList<string> answers)
    {
        if (Bookmark.Recall() is { } known)
        {
            Note(known);
            return Observable.Return(known);
        }
        Uncover(isAwaited: true);
        ScenarioExecutor.StartSelectWait();
        return CommonUI.Presenter.Select(answers).Do(index =>
        {
            Bookmark.Decide(index);
            Note(index);
            ScenarioExecutor.EndSelectWait();
        });

        void Note(int index) => CommonUI.LogManager.AddChoice("", FacialDefine.eFacialTags.Default, answers[index]);
    }

    /// <summary>
    /// Removes whatever covers the screen before a text appears that waits for the player, in case the script has not
    /// faded in.
    /// </summary>
    /// <param name="isAwaited">Whether the text waits for the player even if lines advance automatically.</param>
    void Uncover(bool isAwaited = false)
    {
        EndLoading();
        ShowSystemUI(Dialog.Instance.DialogCount > 0);
        if ((isAwaited || TakesTaps) && CommonUI.FadeAll is { Opacity: > 0, IsChanging: false })
            CommonUI.Uncover(UncoverFrames);
    }

    iSound? PlayVoice(EventTextUIArgument line) =>
        FlashVariable.EnableVoice && line.MSoundData is { } voice ? SoundUtility.PlayVoice(voice) : null;
}
