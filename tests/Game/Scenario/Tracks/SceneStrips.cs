/*
 * Plays each built scene file from start to end as a reader would, tapping at pauses and choosing
 * an answer, and saves a sheet of pictures for each reading. Readings supplies the scene names and
 * answers, RowsOf writes a script that gives the scene the lines it waits for, and the main loop
 * runs from one notable moment to the next. Along the way it checks that the faces in a shot can
 * be seen. Two further tests look at the dissolve between pictures and at whether the tour scenes
 * cover the kinds of track.
 */
using System.Xml.Linq;
using Nerith.Makers.Scenes;
using Nerith.Scenario;
using Nerith.Timeline;

namespace Nerith.Game.Tests;

/// <summary>Reads every timeline scene to its end, and draws its shots and lines into build/pictures/scenes.</summary>
public sealed class SceneStrips
{
    const double SecondsBetweenPictures = 1.2;

    static string Folder => Path.Combine(ContentFolder.Built, SceneMaker.Folder);

    /// <summary>
    /// A scene that mentions "Choice2" is read twice, once for each answer, and others once. The
    /// folder is searched when the test cases are listed, so the scenes have to be built before
    /// that.
    /// </summary>
    public static IEnumerable<object[]> Readings =>
        from file in Directory.GetFiles(Folder, "*.xml")
        from answer in Enumerable.Range(1, File.ReadAllText(file).Contains("\"Choice2\"") ? 2 : 1)
        select new object[] { Path.GetFileNameWithoutExtension(file), answer };

    [Theory, MemberData(nameof(Readings))]
    public async Task A_scene_is_read_to_its_end_with_every_speaker_clear_of_the_window(string name, int answer)
    {
        await using var player = await Story.Play(RowsOf(name));
        await player.WaitFor(static () => Scenes.FindFirst<Presenter>() is { IsInitialized: true }, "the scene");
        var presenter = Scenes.FindFirst<Presenter>()!;
        var director = presenter.Director;
        var shots = director.Asset!.Outputs.OfType<CameraTrack>().Single().Clips;
        var pictures = new List<(SkiaSharp.SKImage Picture, string Label)>();
        // The second reading shows only what the first has not.
        var isNew = answer == 1;

        // Starting at -1 lets the first picture without a pause come as soon as the time is past
        // 0.2, since 0.2 - (-1) is the distance of 1.2.
        for (var last = -1.0; ;)
        {
            await player.WaitFor(() => IsOver() || presenter.IsPause || IsWorthAPicture(last) || IsAboutToDissolve(), "the next moment");
            if (IsOver())
                break;
            // A pause goes first, because only the branch below taps, and without a tap the scene
            // would not go on. The loop continues without touching last, so this extra look does
            // not delay the next picture.
            if (IsAboutToDissolve() && !presenter.IsPause)
            {
                // A dissolve fades from the last drawn picture, and frames are only drawn when the robot looks.
                using var kept = await player.Look();
                continue;
            }
            // The time is noted before the waits and the tap, so that the last wait of the loop
            // can tell whether the timeline has moved on.
            last = director.Time;
            // While the line is still being written a tap would only complete it, and the scene
            // would stay at this pause.
            if (presenter.IsPause)
                await player.WaitFor(() => !presenter.TextEscapementer.IsWorking, "the line");
            if (presenter.CurrentState == Presenter.State.Choice)
                await player.Wait(0.5);
            if (isNew)
                pictures.Add((await player.Look(), $"{last:0.0}"));
            if (presenter.CurrentState == Presenter.State.Choice)
            {
                // Buttons are numbered from 0 and answers from 1. From here on the second reading
                // leaves what the first has shown, so its pictures are kept.
                await player.Tap($"choice{answer - 1}");
                isNew = true;
            }
            else if (presenter.IsPause)
            {
                Assert.All(shots.OfType<StoryShotClip>().Where(shot => shot.IsActive), shot => AssertFacesAreSeen(shot, presenter));
                await player.TapPicture();
            }
            // The next pause may be reached before this wait looks again, so a changed time counts
            // as going on even if the scene is paused.
            await player.WaitFor(() => IsOver() || !presenter.IsPause || director.Time != last, "the scene to go on");
        }
        await player.WaitFor(static () => Story.HasEnded, "the story's end");

        using var sheet = new PictureGrid(pictures.Count, 4, 500, 281);
        // The list owns its pictures until now; each is released as soon as the sheet has taken
        // it.
        foreach (var (picture, label) in pictures)
            using (picture)
                sheet.Add(picture, label);
        sheet.Save($"scenes/{name}_{answer}");

        // IsAlive is asked first, since the presenter may already be gone when the scene has
        // ended.
        bool IsOver() => !presenter.IsAlive || presenter.IsFinished;

        bool IsAboutToDissolve() => director.Asset!.Find("Dissolve") is StillFadeTrack { HoldsStill: true, IsAnyActive: false };

        // Moments with text on the screen are left to the pauses, where the line is complete.
        bool IsWorthAPicture(double last) => director.Time - last > SecondsBetweenPictures && presenter.TextEscapementer.Text == "";
    }

    [Fact]
    public async Task A_dissolve_begins_with_the_last_picture_of_whichever_branch_was_read()
    {
        await using var player = await Story.Play(RowsOf("letter"));
        await player.ReadTo("まだ会った");
        await player.TapPicture();
        await player.ChooseAnswer("聞こえて");
        await player.ReadTo("気のせい");
        await player.TapPicture();
        var director = Reader.Timeline!.Director;
        var dissolves = director.Asset!.Outputs.OfType<StillFadeTrack>().Single();
        await player.WaitFor(() => dissolves.HoldsStill, "the end of the branch");
        var before = await Brightness("before");
        await player.WaitFor(() => dissolves.IsAnyActive, "the dissolve");
        var during = await Brightness("during");
        await player.WaitFor(() => !dissolves.IsAnyActive, "its end");
        var after = await Brightness("after");

        // The dissolve must start out from the night picture, so the pixel may hardly change at
        // first, and be at least 60 brighter at the end. A start from another picture would show
        // as a jump here.
        Assert.InRange(during - before, -20, 30);
        Assert.InRange(after - before, 60, 255);

        // Here is the night before the cut, and a lit column after it.
        async Task<int> Brightness(string when) => (await player.Picture($"scenes/dissolve/{when}")).GetPixel(120, 200).Red;
    }

    [Fact]
    public void The_tours_use_every_kind_of_track_that_scenes_have()
    {
        var used = Directory.GetFiles(Folder, "tour_*.xml").SelectMany(file => XElement.Load(file).Descendants())
            .Select(static element => element.Name.LocalName);

        // The "or" belongs to the pattern after "is", so both namespaces are subject to the other
        // conditions. A new sealed track in either of them fails this test until a tour scene uses
        // it.
        var kinds = typeof(Presenter).Assembly.GetTypes().Where(static type => type.IsAssignableTo(typeof(Track)) && !type.IsAbstract
            && type.Namespace is "Nerith.Scenario.Timeline" or "Nerith.Auralis.Timeline" && type.IsSealed);

        Assert.Empty(kinds.Select(static kind => kind.Name).Except(used));
    }

    /// <summary>A block that hands over a line for each place that the scene leaves for one.</summary>
    static string RowsOf(string name)
    {
        var frames = SceneMaker.LineFrames(ContentFolder.Path, ContentFolder.Built, name);
        // LineFrames counts from the start of the scene but WAIT counts from the row before, hence
        // the differences: frames 30 and 75 would give waits of 30 and 45.
        var talk = frames.Zip(frames.Prepend(0), static (frame, before) => $"WAIT | {frame - before}\nTALK name=1 | | | | 来ます！");
        return $"SCENARIO | START\nSCENE | {SceneMaker.Folder}/{name} | TRUE\n{string.Join('\n', talk)}\nEND | SCENE\nSCENARIO | END";
    }

    static void AssertFacesAreSeen(StoryShotClip shot, Presenter presenter) => Assert.All(shot.Subjects, subject =>
    {
        // The viewport runs from 0 to 1. The larger margin of 0.33 in height keeps faces above the
        // text window, and a subject that is not found fails the test as well.
        var seen = presenter.MainCamera.WorldToViewport(subject.Who.In(presenter.Director)!.FaceOrSelf().Position);
        Assert.InRange(seen.X, 0.05, 0.95);
        Assert.InRange(seen.Y, 0.33, 0.95);
    });
}
