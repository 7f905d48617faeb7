/*
 * Draws figures in rows and grids, saves the pictures and checks that they differ. Most tests pass
 * a list and an arranging action to Sheet, which shoots one cell per entry, refuses a cell equal
 * to an earlier one and saves the grid. Within the action, Look sets up camera and sun, and Stand
 * places a figure frozen at one moment of a clip. Tests that need a measure other than exact
 * equality, such as those of small faces and of sorrow, shoot their cells themselves and collect
 * what fails in a list.
 */
using System.Numerics;
using Nerith.Makers.Figures;
using Nerith.Makers.Monsters;
using SkiaSharp;

namespace Nerith.Game.Tests;

/// <summary>Draws all figures for people to judge, and makes sure that every face and every clip shows something of its own.</summary>
public sealed partial class FigureSheets
{
    /// <summary>
    /// Read once and shared by the tests, which pick from it by Number, the costume; the first
    /// entry also serves as the model for single-figure sheets.
    /// </summary>
    static readonly List<Character> cast = Character.ReadAll(ContentFolder.Path);

    /// <summary>
    /// The camera looks along +Z, so a turn of 180 faces it: 170 is nearly the front, 125 rather
    /// the side and 10 nearly the back.
    /// </summary>
    [Theory]
    [InlineData("front", 1, "idle", 170, 3.6f)]
    [InlineData("far", 1, "idle", 170, 3.8f)]
    [InlineData("side", 2, "walk", 125, 3.6f)]
    [InlineData("back", 1, "idle", 10, 3.6f)]
    [InlineData("battle", 3, "battle", 145, 3.8f)]
    public async Task All_eight_stand_in_a_row(string name, int costume, string clip, float turn, float span)
    {
        using var picture = await Studio.Shoot($"figures/row-{name}", () =>
        {
            Look(height: 0.9f, span);
            // Subtracting 3.5 centres eight figures on the origin: the first stands at X -2.73,
            // the last at 2.73.
            foreach (var (index, character) in cast.Where(character => character.Number == costume).Index())
                Stand(Load(character.Model), new((index - 3.5f) * 0.78f, 0, 0), turn, clip, 0);
        }, frames: 12);
        // The background has a single colour, so more than 500 colours in a strip show that a
        // figure was drawn there.
        Assert.All(Columns(picture, 8), cell => Assert.True(cell.Distinct().Count() > 500));
    }

    [Fact]
    public async Task No_two_faces_are_alike()
    {
        string?[] expressions =
        [
            null, "smile", "joy", "worry", "sad", "angry", "surprised", "shy", "closed", "content", "wink", "ponder", "curious", "doubt",
            "annoyed", "scorn", "sly", "shout", "shocked", "gloomy", "cry", "pain", "halfLeft", "halfRight", "hush",
            "mourn", "dawning", "breathless", "tearful", "overjoyed", "afraid", "proud", "relieved", "caught"
        ];
        Vowel[] vowels = [Vowel.A, Vowel.I, Vowel.U, Vowel.E, Vowel.O, Vowel.N];
        // Expressions and vowels are joined, not multiplied: 34 expressions with a closed mouth
        // and 6 vowels on a null expression make 40 cells. Vowel.Closed is not among the vowels
        // because null with a closed mouth is already the first cell, and a repeat would fail.
        var faces = expressions.Select(name => (name, Vowel.Closed)).Concat(vowels.Select(vowel => ((string?)null, vowel))).ToList();
        var model = Load(cast[0].Model);
        await Sheet("faces", faces, 6, 300, face =>
        {
            var figure = Stand(model, default, 180, "posePray", 0);
            // Stand has already applied the pose, so the position read here is that of the posed
            // head.
            Look(figure.FindBelow("Face")!.Transform.Position.Y, span: 0.34f);
            var features = figure.Get<FigureFace>()!;
            features.Express(face.Item1);
            features.Says = face.Item2;
        });
    }

    [Theory]
    [InlineData("calm", 0.30f, null)]
    [InlineData("worry", 0.30f, "worry")]
    [InlineData("sad", 0.30f, "sad")]
    [InlineData("shy", 0.30f, "shy")]
    [InlineData("joy", 0.30f, "joy")]
    [InlineData("angry", 0.30f, "angry")]
    [InlineData("gloomy", 0.30f, "gloomy")]
    [InlineData("tearful", 0.30f, "tearful")]
    [InlineData("mourn", 0.30f, "mourn")]
    [InlineData("cry", 0.30f, "cry")]
    [InlineData("shocked", 0.30f, "shocked")]
    [InlineData("busts", 0.9f, null)]
    public Task Each_heroine_has_her_own_look(string name, float span, string? expression) =>
        Sheet($"eight-{name}", cast.Where(character => character.Number == 1).ToList(), 4, 400, character =>
        {
            var figure = Stand(Load(character.Model), default, 180, "idle", 0);
            // A wider view is aimed lower, which keeps the face in its upper part. At a span of
            // 0.3 nothing changes; at 0.9 the camera drops by 0.24.
            Look(figure.FindBelow("Face")!.Transform.Position.Y - (span - 0.3f) * 0.4f, span);
            figure.Get<FigureFace>()!.Express(expression);
        });

    [Theory]
    [InlineData("people", 0.34f, 170)]
    [InlineData("people-whole", 1.9f, 170)]
    [InlineData("people-behind", 1.9f, 10)]
    public Task People_of_the_stories_have_looks_of_their_own(string name, float span, float turn) =>
        Sheet(name, Character.People(ContentFolder.Path), 4, 400, person =>
        {
            var figure = Stand(Load(person.Model), default, turn, "idle", 0);
            // At a span of 1.9 the camera aims 0.64 below the face, which leaves 0.31 above it and
            // the rest of the view for the body.
            Look(figure.FindBelow("Face")!.Transform.Position.Y - (span - 0.3f) * 0.4f, span);
        });

    /// <summary>A mouth is thinner than a pixel there; the lines of a face that is seen small are drawn bolder.</summary>
    [Fact]
    public async Task Faces_across_a_stage_keep_their_mouths()
    {
        // With a span of 0.6, one of these 96 pixels covers about 6 mm.
        const int Size = 96;
        using var sheet = new PictureGrid(8, 4, Size, Size);
        List<string> blurred = [];
        foreach (var heroine in cast.Where(character => character.Number == 1))
        {
            using var picture = await Studio.Shoot("figures/cell", () =>
            {
                var figure = Stand(Load(heroine.Model), default, 180, "posePray", 0);
                Look(figure.FindBelow("Face")!.Transform.Position.Y, span: 0.6f);
            }, frames: 6, Size, Size);
            sheet.Add(picture);
            // The window spans X 44 to 52 and Y 56 to 62, just below the middle of the cell, at
            // which the camera aims. If even its darkest spot is above 0.85, no line of a mouth
            // stands out.
            if (Darkest(picture, SKRectI.Create(44, 56, 9, 7)) is > 0.85f and var darkest)
                blurred.Add($"{heroine.Name}: {darkest:0.00}");
        }
        // Saved before the assertion, so that the pictures can be looked at when it fails.
        sheet.Save("figures/small");
        Assert.Empty(blurred);
    }

    [Theory]
    [InlineData("daily", "talk1 talk2 talk3 wave bow think sit walk run", 0.4f)]
    [InlineData("attack", "attack1", 0.25f, 0.42f)]
    [InlineData("fight", "skill guard hit down victory", 0.6f)]
    public async Task No_two_movements_are_alike(string name, string clips, params float[] shares)
    {
        var models = cast.Where(character => character.Number == 1).Select(character => Load(character.Model)).ToList();
        // Models are the innermost loop, so with eight columns a row shows one clip at one share
        // for all eight heroines. Two shares, as for "attack", give two rows per clip.
        var moments = (from clip in clips.Split(' ') from share in shares from model in models select (model, clip, share)).ToList();
        await Sheet(name, moments, 8, 220, moment =>
        {
            Look(height: 1, span: 2.1f);
            Stand(moment.model, new(-0.1f, 0, 0), 135, moment.clip, moment.share);
        });
    }

    /// <summary>
    /// Turn is the outer loop: the eight heroines fill two rows of four at 180, then two at 150 and
    /// two at 90.
    /// </summary>
    [Fact]
    public Task Every_skirt_falls_its_own_way_when_she_sits() =>
        Sheet("seated", [.. from turn in (int[])[180, 150, 90] from one in cast where one.Number == 1 select (one, turn)], 4, 360, seat =>
        {
            Look(height: 0.65f, span: 1.5f);
            Stand(Load(seat.one.Model), new(-0.1f, 0, 0), seat.turn, "sit", 0);
        });

    [Fact]
    public async Task Monsters_differ_by_element_and_deed()
    {
        // Zip pairs each colour with one clip instead of crossing them, so a monster gets at most
        // four cells.
        var deeds = MonsterColors.All.Zip(["idle", "attack1", "hit", "death"]);
        var monsters = from monster in (ValueTuple<string, float>[])[("em001", 2.8f), ("em002", 3.6f),
            ("em003", 7)] from deed in deeds select (monster, deed);
        await Sheet("monsters", monsters.ToList(), 4, 380, one =>
        {
            var ((name, span), (colours, clip)) = one;
            // Aiming at 0.3 of the span leaves 0.2 of it below the ground: for em003 the view runs
            // from -1.4 to 5.6.
            Look(height: span * 0.3f, span);
            // Death is shown at its end, the other clips a quarter of the way in. The element's
            // texture goes on the first material of the renderer that is found.
            Stand(Load(MonsterMaker.PathOf(name)), default, 140, clip, clip == "death" ? 1 : 0.25f)
                .Below<MeshRenderer>()!.OwnMaterials()[0].MainTexture =
                Texture.Decode(File.ReadAllBytes(Path.Combine(ContentFolder.Built, MonsterColors.PathOf(name, colours.Letter))));
        });
    }

    /// <summary>In most pictures of a story a face is some 120 pixels high.</summary>
    [Fact]
    public async Task Kinds_of_sorrow_are_told_apart_in_the_face_of_each_heroine()
    {
        // Two kinds must differ clearly in at least 300 of 22,500 pixels, about 1.3 percent. A
        // difference of 96 is, for example, 32 in each of three channels.
        const int Size = 150, Clear = 96, Least = 300;
        string[] kinds = ["worry", "gloomy", "sad", "tearful", "mourn", "cry"];
        using var sheet = new PictureGrid(8 * kinds.Length, kinds.Length, Size, Size);
        List<string> alike = [];
        foreach (var heroine in cast.Where(character => character.Number == 1))
        {
            var model = Load(heroine.Model);
            // Begun afresh for each heroine, so her kinds are compared only with each other, in 15
            // pairs.
            var seen = new List<(string Kind, SKColor[] Pixels)>();
            foreach (var kind in kinds)
            {
                using var picture = await Studio.Shoot("figures/cell", () =>
                {
                    var figure = Stand(model, default, 180, "idle", 0);
                    Look(figure.FindBelow("Face")!.Transform.Position.Y, span: 0.3f);
                    figure.Get<FigureFace>()!.Express(kind);
                }, frames: 6, Size, Size);
                sheet.Add(picture);
                // An array of its own, which stays usable after the picture is disposed at the end
                // of this round.
                var pixels = picture.Pixels;
                alike.AddRange(from other in seen
                               let different = pixels.Zip(other.Pixels).Count(pair => Difference(pair.First, pair.Second) > Clear)
                               where different < Least
                               select $"{heroine.Name}: {other.Kind} and {kind}, {different}");
                // Added only after the query has run: a kind compared with itself would differ in
                // no pixel and be reported.
                seen.Add((kind, pixels));
            }
        }
        sheet.Save("figures/sorrow");
        Assert.Empty(alike);
    }

    /// <summary>
    /// Sums the three channels and leaves out alpha, so the result runs from 0 for equal colours to
    /// 765 for black against white.
    /// </summary>
    static int Difference(SKColor one, SKColor other) =>
        Math.Abs(one.Red - other.Red) + Math.Abs(one.Green - other.Green) + Math.Abs(one.Blue - other.Blue);

    /// <summary>
    /// Shoots the items in list order and compares each cell with all earlier ones. One differing
    /// byte is enough to pass, and a repeated item fails. Saving comes last, so a failed comparison
    /// ends the test before the sheet is written.
    /// </summary>
    static async Task Sheet<T>(string name, List<T> items, int columns, int size, Action<T> arrange)
    {
        using var sheet = new PictureGrid(items.Count, columns, size, size);
        var seen = new List<byte[]>();
        foreach (var item in items)
        {
            using var cell = await Studio.Shoot("figures/cell", () => arrange(item), frames: 6, size, size);
            Assert.DoesNotContain(seen, other => other.AsSpan().SequenceEqual(cell.GetPixelSpan()));
            // Bytes is a copy that outlives the cell, which is disposed at the end of each round.
            seen.Add(cell.Bytes);
            sheet.Add(cell);
        }
        sheet.Save($"figures/{name}");
    }

    /// <summary>
    /// Cuts a picture into upright strips of full height. The remainder gives X, and the integer
    /// division gives the strip: with a width of 800 and 8 columns, X 99 falls into strip 0 and X
    /// 100 into strip 1.
    /// </summary>
    static IEnumerable<IEnumerable<SKColor>> Columns(SKBitmap picture, int columns) =>
        picture.Pixels.Index().GroupBy(pixel => pixel.Index % picture.Width * columns / picture.Width, pixel => pixel.Item);

    static Model Load(string model) => Model.Load(Path.Combine(ContentFolder.Built, model));

    /// <summary>
    /// Height is that of the camera, which looks level; span is the height of the view at Z 0, so
    /// figures belong near there.
    /// </summary>
    static void Look(float height, float span, float fieldOfView = 20)
    {
        var camera = new Scenode("Camera").Add<Camera>();
        (camera.FieldOfView, camera.Clear, camera.Background) = (fieldOfView, ClearMode.Color, Color.Parse("#B4C6D8"));
        // Half the span over the tangent of half the angle: a span of 0.34 at 20 degrees gives a
        // distance of 0.96, at 2 degrees 9.74, with much less perspective.
        camera.Transform.LocalPosition = new(0, height, -span / 2 / MathF.Tan(float.DegreesToRadians(fieldOfView / 2)));
        new Scenode("Sun").Add<Light>().Transform.LocalAngles = new(30, 28, 0);
    }

    /// <summary>
    /// Share is the part of the clip that has passed, from 0 for its start to 1 for its end.
    /// </summary>
    static Scenode Stand(Model model, Vector3 position, float turn, string clip, float share)
    {
        var figure = model.Template.Instantiate();
        (figure.Transform.LocalPosition, figure.Transform.LocalAngles) = (position, new(0, turn, 0));
        var animator = figure.Get<Animator>()!;
        // A clip that the controller lacks stops the test before anything is drawn.
        Assert.NotNull(animator.Controller![clip]);
        animator.Play(clip, normalizedTime: share);
        // Applies the pose at once without moving time on, since callers read bone positions right
        // after this method. A speed of 0 then holds the pose through the frames of the shoot.
        animator.Update(0);
        animator.Speed = 0;
        // Comes after place and pose are set, so that the springs settle from these.
        figure.Get<SpringBones>()?.Reset();
        // Fighting clips bring a weapon. The bearer is the first character whose model path
        // contains the template's name; a figure that matches nobody stays unarmed.
        if (clip is "battle" or "attack1" or "skill" or "guard" or "hit" or "down" or "victory"
            && cast.Find(character => character.Model.Contains(model.Template.Name)) is { } bearer)
            Arm(figure, bearer.Heroine.Weapon);
        return figure;
    }
}
