/*
 * Checks how a text or a voice moves a heroine's lips, from the order of vowels to the closing of
 * the mouth. The first test looks at the order alone; the next two let a live figure speak and
 * follow her face, mostly through Listen, which notes each change of mouth shape. The last
 * subscribes to the stream of vowels directly.
 */
using Nerith.Auralis;
using Nerith.Figures;
using Nerith.Motion;
using static Nerith.General.FacialDefine;

namespace Nerith.Game.Tests;

public sealed class SpeechTests
{
    /// <summary>
    /// The numbers 2 to 6 stand for a, i, u, e and o, as the first row shows. Kanji add nothing
    /// beside kana, but a text with kanji alone runs through all five vowels.
    /// </summary>
    [Theory]
    [InlineData("かきくけこ。", "2 3 4 5 6 54")]
    [InlineData("晶獣", "2 3 4 5 6 54")]
    [InlineData("ん", "54 2 3 4 5 6 54")]
    [InlineData("空を見た", "6 2")]
    public void The_mouth_goes_through_the_vowels_of_the_kana(string text, string order) =>
        Assert.Equal(order, string.Join(' ', EventMacroAutoMouth.MouthOrder(text)));

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task She_speaks_a_text_for_its_time_and_keeps_her_smile(bool isAtHome)
    {
        await using var player = await Session.LoggedIn();
        var figure = await player.WaitFor(LiveFigure.Load(1));
        var controller = isAtHome ? figure.Animator.Node.Add<HomeAnimatorController>() : figure.Motion;
        controller.Initialize(figure.Animator);
        figure.Face.Express("smile");
        controller.SetText("<b>あいうえお</b>");

        var said = await Listen(player, figure, seconds: 2.2f);
        // The sixth shape is A again: the text starts over while its time lasts. The tags around
        // it add no vowels.
        Assert.Equal([Vowel.A, Vowel.I, Vowel.U, Vowel.E, Vowel.O, Vowel.A], said.Take(6));
        Assert.True(controller.IsAutoMouth);
        await player.Wait(0.3);
        Assert.Equal((false, Vowel.Closed, "smile"), (controller.IsAutoMouth, figure.Face.Says, figure.Face.Mouth));
    }

    [Fact]
    public async Task A_voice_moves_her_lips_for_as_long_as_it_is_heard()
    {
        await using var player = await Session.LoggedIn();
        var figure = await player.WaitFor(LiveFigure.Load(2));
        var voice = SoundManager.Instance.VoicePlayer.Play(Nerith.ADV.Utility.ParseVoice("Voice_02/laugh"))!;
        // The text is far longer than the voice, so it must be the end of the voice that closes
        // her mouth.
        figure.Motion.SetText(new string('あ', 200));
        figure.Motion.SetSound(voice);
        await player.WaitFor(voice.IsPlaying, "the voice");
        Assert.Equal([Vowel.A], await Listen(player, figure, seconds: 0.1f));
        await player.WaitFor(() => !voice.IsPlaying(), "its end");
        await player.Frames(4);
        Assert.Equal((false, Vowel.Closed), (figure.Motion.IsAutoMouth, figure.Face.Says));
    }

    [Fact]
    public async Task The_stream_of_vowels_ends_with_its_time_or_with_the_next_subscriber()
    {
        await using var player = await Session.LoggedIn();
        var mouth = new AutoMouthObservable(new(null, 2, "あお"));
        using var first = mouth.ToLiveList();
        await player.Wait(0.3);
        // The second subscription completes the first, which keeps the two vowels it had received.
        using var second = mouth.ToLiveList();
        Assert.Equal([eFacialTags.MouseA, eFacialTags.MouseO], first);
        Assert.Equal((true, false), (first.IsCompleted, second.IsCompleted));
        await player.Wait(2.3);
        Assert.Equal((true, 11), (second.IsCompleted, second.Count));
    }

    /// <summary>The shapes that the heroine's mouth takes, one after the other.</summary>
    static async Task<List<Vowel>> Listen(TestPlayer player, LiveFigure figure, float seconds)
    {
        var said = new List<Vowel>();
        for (var frame = 0; frame < seconds * 30; frame++)
        {
            await player.Frames(1);
            // On an empty list LastOrDefault gives the enum's zero value, so a mouth that begins
            // in that shape is not noted until it changes.
            if (said.LastOrDefault() != figure.Face.Says)
                said.Add(figure.Face.Says);
        }
        return said;
    }
}
