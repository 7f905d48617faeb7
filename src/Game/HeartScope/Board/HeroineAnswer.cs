using Nerith.UI;

namespace Nerith.HeartScope;

/// <summary>The heroine beside her board, who says a line when a facet of her heart lights up.</summary>
public sealed class HeroineAnswer : Component
{
    const float FadeSeconds = 0.2f, ReadingSeconds = 3.5f;

    [Authored] readonly LivePortrait portrait = null!;
    [Authored] readonly CanvasGroup speech = null!;
    [Authored] readonly Text line = null!;

    int heroineId;
    Tween? talk;

    public void Show(int characterId)
    {
        heroineId = MasterData.GetMCharacter(characterId)?.HeroineId ?? 0;
        portrait.Show(characterId);
    }

    public void Answer()
    {
        const SoundDefine.eSoundTags occasion = SoundDefine.eSoundTags.HEARTSCOPE_NODEOPAN;
        if (SoundUtility.RandomSoundData(MasterData.GetMHeartScopeVoiceAll(), occasion, heroineId) is not { } voice)
            return;
        SoundUtility.PlayVoice(voice);
        line.Value = voice.Name;
        talk?.Kill(complete: true);
        portrait.Expect(true);
        talk = new Sequence().Append(speech.FadeTo(1, FadeSeconds)).Wait(ReadingSeconds).Append(speech.FadeTo(0, FadeSeconds))
            .OnComplete(() => portrait.Expect(false)).For(this);
    }
}
