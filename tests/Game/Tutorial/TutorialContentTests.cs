using System.Numerics;
using System.Security.Cryptography;
using Nerith.Tutorial;
using Nerith.UI;
using SkiaSharp;
using Line = Nerith.General.TutorialGuideCharaDialogPresenter.Context;

namespace Nerith.Game.Tests.Tutorial;

public sealed class TutorialContentTests
{
    const int Columns = 2, Rows = 4;

    static readonly Vector2 cell = new(792, 344);

    static Dictionary<string, IReadOnlyList<T>> Sets<T>() => typeof(Utility).GetProperties()
        .Where(static set => set.PropertyType == typeof(IReadOnlyList<T>))
        .ToDictionary(static set => set.Name, static set => (IReadOnlyList<T>)set.GetValue(null)!);

    [Fact]
    public async Task Every_set_has_its_pages_and_every_page_its_texts_and_picture()
    {
        await using var player = await Session.LoggedIn();
        var sets = Sets<TutorialPage>();
        Assert.Equal((51, 139), (sets.Count, sets.Values.Sum(static set => set.Count)));
        Assert.All(sets, static set => Assert.NotEmpty(set.Value));
        Assert.All(sets.Values.SelectMany(static set => set), static page =>
        {
            Assert.DoesNotContain("Invalid", page.Title + page.Text);
            Assert.InRange(page.Text.Split('\n').Length, 1, 2);
            Assert.Equal(page.Picture > 0, TutorialPicture.Find(page.Picture) is not null);
        });
        Assert.Equal([400, 401, 403, 402, 404], Utility.TUTORIAL_IPU_DATE_000.Select(static page => page.Picture));
        Assert.Equal(Utility.TUTORIAL_IPU_BATTLE_000[0], Utility.TUTORIAL_TIPS_BATTLE_TOP[2]);
    }

    [Fact]
    public async Task Texts_of_the_master_data_are_right_although_they_were_asked_for_before_it_came()
    {
        await using (await Session.Offline())
        {
            MasterData.Install(new Master.MasterData0(), new(), new());
            Assert.Contains("Invalid", Utility.TUTORIAL_DATE_000[0].Title);
        }
        await using (await Session.LoggedIn())
            Assert.Equal("おでかけ", Utility.TUTORIAL_DATE_000[0].Title);
    }

    [Fact]
    public void The_guide_says_each_of_her_lines_in_one_set()
    {
        var sets = Sets<Line>();
        Assert.Equal(62, sets.Count(static set => set.Value.Count > 0));
        Assert.Equal(124, sets.Values.SelectMany(static set => set).DistinctBy(static line => line.SoundData.Id).Count());
        Assert.Equal([24, 25, 26, 27, 28, 29, 31, 30], Utility.TUTORIAL_GCSET_003_2.Select(static line => line.SoundData.Id));
    }

    [Fact]
    public void The_guide_is_brief_and_never_silent()
    {
        Assert.All(Sets<Line>().Values, static lines => Assert.InRange(Said(lines), 1, 2));
        Assert.InRange(Said(Utility.TUTORIAL_GCSET_002_0) + Said(Utility.TUTORIAL_GCSET_002_1), 1, 5);

        static int Said(IReadOnlyList<Line> lines) => lines.Count(static line => line.SoundData.Name != "");
    }

    /// <summary>The pictures go to build/pictures/tutorial, eight on a sheet.</summary>
    [Fact]
    public async Task Every_picture_finds_its_art_and_keeps_its_parts_within_their_frames()
    {
        await using var player = await Session.LoggedIn();
        Display.Current!.Resize(Columns * (int)cell.X, Rows * (int)cell.Y);
        var pictures = Enumerable.Range(0, 21).SelectMany(static area => Enumerable.Range(area * 100, 10))
            .Select(TutorialPicture.Find).OfType<Scenode>().ToList();
        Assert.Equal(71, pictures.Count);
        var faults = new List<string>();
        foreach (var (index, sheet) in pictures.Chunk(Columns * Rows).Index())
        {
            var canvas = Canvas.Create("Sheet");
            canvas.Order = 1000;
            var shown = sheet.Select((picture, number) => Hang(picture.Instantiate(canvas.Node), number)).ToList();
            await player.Frames(2);
            await player.WaitFor(static () => !PendingWork.Any, "the art");
            await player.Frames(2);
            (await player.Picture($"tutorial/pictures-{index + 1}")).Dispose();
            faults.AddRange(shown.SelectMany(static picture => FaultsOf(picture).Select(fault => $"{picture.Name}: {fault}")));
            canvas.Node.DestroyNow();
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public async Task The_beginners_tutorial_shows_the_prize_that_the_first_missions_bring()
    {
        await using var player = await Session.LoggedIn();
        var prize = MasterData.GetMMissionAll().First(static mission => mission.Task == eMissionCategory.PanelComplete).Reward;
        Assert.Equal(eRewardTypes.Character, (eRewardTypes)prize.RewardType);
        Assert.Contains($"Icons/Characters/{prize.RewardId}/{prize.RewardId}",
            TutorialPicture.Find(1001)!.AllBelow<DownloadedArt>(inactive: true).Select(static art => art.Address));
    }

    /// <summary>On build/pictures/tutorial/guide, each over the default pose.</summary>
    [Fact]
    public async Task Each_of_the_guides_movements_shows()
    {
        const int columns = 5, width = 320, height = 400, top = 700;
        await using var player = await Session.Offline();
        var skeleton = ResourceLoader.Load<SkeletonData>("Tutorial/Guide")!;
        var figure = Snippet.Read($"""<SkeletalPicture at="top left" offset="{width / 2} {-top}" size="0"/>""")
            .Instantiate(Canvas.Create("Sheet").Node).Get<SkeletalPicture>()!;
        using var sheet = new PictureGrid(skeleton.Animations.Count, columns, width, height);
        var looks = new HashSet<string>();
        foreach (var animation in skeleton.Animations)
        {
            figure.Skeleton = skeleton;
            figure.Play(0, animation.Name.StartsWith("pose") ? animation.Name : "poseDefault", loops: true);
            figure.Play(1, animation.Name, loops: true);
            Time.Scale = 0;
            figure.Advance(0.08f);
            using var picture = await player.Picture("tutorial/guide");
            looks.Add(Convert.ToHexString(SHA256.HashData(picture.GetPixelSpan())));
            sheet.Add(picture, animation.Name, SKRect.Create(width, height));
        }
        sheet.Save("tutorial/guide");
        Assert.Equal(13, looks.Count);
    }

    static Scenode Hang(Scenode picture, int index)
    {
        var quad = (Quadnode)picture.Transform;
        var scale = quad.Root.Width / (Columns * cell.X);
        quad.LocalScale = new(scale);
        quad.AnchoredPosition = new Vector2(index % Columns - (Columns - 1) / 2f, (Rows - 1) / 2f - index / Columns) * cell * scale;
        return picture;
    }

    static IEnumerable<string> FaultsOf(Scenode picture) =>
    [
        .. from art in picture.AllBelow<DownloadedArt>() where art.Node.Get<RawImage>()!.Texture is null select $"lacks {art.Address}",
        .. from glass in picture.AllBelow<Shape>()
           where glass.Style == "diagramGlass"
           from part in glass.Node.Tree()
           where SticksOut((Quadnode)part.Transform, glass.Quad) || SticksOut(glass.Quad, (Quadnode)picture.Transform)
           select $"{part.Name} sticks out"
    ];

    static bool SticksOut(Quadnode part, Quadnode frame) => new[] { part.Corners.Item1, part.Corners.Item3 }
        .Select(corner => Vector2.Abs(frame.ToLocal(corner).AsVector2() - frame.Rect.Center) - frame.Rect.Size / 2)
        .Any(static beyond => beyond.X > 1 || beyond.Y > 1);
}
