using System.Numerics;
using System.Text;
using SkiaSharp;

namespace Nerith.Engine.Tests;

public sealed class SkeletonTests
{
    /// <summary>A stalk 160 high that bends in its middle, with a lamp on top.</summary>
    const string Lamp = """
        <SkeletonData>
          <bones>
            <SkeletonBone name="foot"/><SkeletonBone name="knee" parent="foot" at="0 80"/>
            <SkeletonBone name="tip" parent="knee" at="0 160"/>
          </bones>
          <slots>
            <SkeletonSlot name="stalk" bone="foot" at="0 80" size="24 160" pictures="teal">
              <bends><SkeletonBend bone="knee" from="0 30" to="0 130"/></bends>
            </SkeletonSlot>
            <SkeletonSlot name="lamp" bone="tip" at="0 160" size="40" pictures="gold, red"/>
          </slots>
          <animations>
            <SkeletonAnimation name="bow" duration="1"><keys><BoneKeys bone="knee" turn="0 0, 1 90"/></keys></SkeletonAnimation>
            <SkeletonAnimation name="right" duration="1"><keys><BoneKeys bone="knee" turn="0 -90"/></keys></SkeletonAnimation>
            <SkeletonAnimation name="alarm" duration="1">
              <keys><SlotKeys slot="lamp" shows="0 red, 0.5 none"/><BoneKeys bone="tip" scale="0 1.5"/></keys>
            </SkeletonAnimation>
          </animations>
        </SkeletonData>
        """;

    static readonly Dictionary<string, SKColor> paints =
        new() { ["teal"] = new(0xFF129AA2), ["gold"] = new(0xFFD8B066), ["red"] = SKColors.Red };

    /// <summary>What is done in the first frame, how many seconds then pass, and where which lamp must be.</summary>
    static readonly (Action<SkeletalPicture> Begin, float Seconds, Vector2 Place, string Paint)[] cases =
    [
        (static _ => { }, 0, new(0, 160), "gold"),
        (static lamp => lamp.Play(0, "bow", loops: false), 3, new(-80, 80), "gold"),
        (static lamp => lamp.Play(0, "bow", loops: true), 2.5f, new(-57, 137), "gold"),
        (static lamp => Play(lamp, "right", "alarm"), 1.2f, new(80, 80), "red"),
        (static lamp => Play(lamp, "right", "alarm"), 0.7f, new(80, 80), "none"),
        (static lamp => Play(lamp, "right", "bow"), 0.5f, new(-57, 137), "gold"),
        (static lamp => Play(lamp, "alarm", "right").Clear(1, mix: 0.8f), 0.4f, new(57, 137), "red"),
        (static lamp => Play(lamp, "right").Play(0, "alarm", loops: true, mix: 1), 0.3f, new(71, 116), "gold"),
    ];

    static SkeletalPicture Play(SkeletalPicture lamp, params string[] tracks)
    {
        foreach (var (track, animation) in tracks.Index())
            lamp.Play(track, animation, loops: true);
        return lamp;
    }

    [Fact]
    public Task Tracks_loop_hold_overrule_and_mix() => Sheet.Draw(4 * 240, 2 * 220, root =>
    {
        var skeleton = AuthoredFile.Read<SkeletonData>(new Drawing(Lamp));
        Sheet.Add<Image>(root, 0, 0, 4 * 240, 2 * 220).Color = Color.White;
        foreach (var (index, (begin, seconds, _, _)) in cases.Index())
        {
            var lamp = Sheet.Add<SkeletalPicture>(root, FootOf(index).X, FootOf(index).Y, 0, 0);
            lamp.Skeleton = skeleton;
            begin(lamp);
            lamp.Advance(seconds);
        }
        Time.Scale = 0;
        using var picture = Sheet.Show();
        Sheet.Save(picture, "skeleton");
        Assert.All(cases, (expected, index) => Assert.Equal(paints.GetValueOrDefault(expected.Paint, SKColors.White),
            picture.GetPixel((int)(FootOf(index).X + expected.Place.X * 1.06f),
                (int)(FootOf(index).Y - expected.Place.Y))));

        static Vector2 FootOf(int index) => new(120 + index % 4 * 240, 210 + index / 4 * 220);
    });

    [Theory]
    [InlineData("bone=\"tip\" scale", "bone=\"top\" scale", "no bone is called \"top\"")]
    [InlineData("0.5 none", "0.5 green", "no picture of lamp is called \"green\"")]
    [InlineData("parent=\"foot\"", "parent=\"tip\"", "must stand after its parent")]
    public void A_wrong_name_is_told_when_the_file_is_read(string right, string wrong, string told) => Assert.Contains(told,
        Assert.Throws<TemplateException>(() => AuthoredFile.Read<SkeletonData>(new Drawing(Lamp.Replace(right, wrong)))).Message);

    /// <summary>A skeleton's file, whose pictures are plain colours.</summary>
    sealed class Drawing(string xml) : AssetFile("lamp.xml")
    {
        public override Stream Open() => new MemoryStream(Encoding.UTF8.GetBytes(xml));

        public override object? Load(Type type, string path)
        {
            using var surface = SKSurface.Create(new SKImageInfo(4, 4));
            surface.Canvas.Clear(paints[path]);
            return new Texture(surface.Snapshot()) { Name = path };
        }
    }
}
