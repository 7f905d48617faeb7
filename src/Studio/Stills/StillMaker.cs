using System.Xml.Linq;
using Nerith.Makers.Content;
using Nerith.Makers.Figures;
using Nerith.Makers.MasterData;
using Nerith.Studio.Pictures;
using SkiaSharp;
using static System.FormattableString;
using static Nerith.Master.MasterData2.Types;
using static Nerith.Studio.Pictures.Illustration;

namespace Nerith.Studio.Stills;

/// <summary>Makes the moving illustrations of the rarest cards: layers, and a skeleton that moves them.</summary>
sealed class StillMaker : IContentMaker
{
    /// <summary>Size in pixels of the square around the head that shows the closed eyes.</summary>
    const int FaceSize = 256;

    /// <summary>
    /// The figure's scale: larger than the screen, so that the picture's edges stay outside while the figure sways.
    /// </summary>
    const float Overscan = 1.04f;

    /// <summary>
    /// Metres from the middle of the head down to neck, chest and waist, and sideways to where hair and wings begin to
    /// flutter.
    /// </summary>
    const float Neck = 0.14f, Chest = 0.3f, Waist = 0.5f, Side = 0.17f;

    static readonly string[] layers = ["BG", "figure", "light", "eyes", "near", "motes"];

    public IReadOnlyList<string> Code => ["Stills", .. Photographer.Code];

    public BuildPhase Phase => BuildPhase.Pictures;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var folder = Path.Combine(content, "Figures", "Pictures");
        string[] tables =
            [Path.Combine(folder, "Shots.txt"), Path.Combine(folder, "Sceneries.json"), Path.Combine(folder, "Settings.json")];
        var shots = Shot.ReadAll(folder, build);
        var sceneries = Scenery.Read(tables[1]);
        var characters = Character.ReadAll(content);
        foreach (var card in MasterSet.Load(Path.Combine(build, "Public", "masterdata")).Rows<MCard>()
                     .Where(card => General.GameDefine.SHOW_SKELETAL_LIST.Contains(card.Id)))
        {
            var sitter = characters.Single(one => one.Heroine.Id == card.HeroineId && one.Number == PictureMaker.CostumeOn(card));
            var model = Path.Combine(build, sitter.Model);
            var address = $"AssetBundle/UI/Cards/{card.Id}/STL_{card.Id:D3}";
            var skeleton = Path.Combine(build, address + "_skeletal_SkeletonData.xml");
            string FileOf(string layer) => Path.Combine(build, $"{address}_{layer}.webp");
            var weapon = PictureMaker.WeaponOf(content, build, sitter);
            var shot = Shot.Of(shots, card.Id);
            string[] sources = [model, weapon.File, .. shot.Setting?.Files ?? [], .. tables];
            yield return new(sources, [skeleton, .. layers.Select(FileOf)], () =>
            {
                var armed = Model.Load(weapon.File);
                using var figure = Cut(model, shot with { Weapon = (armed, weapon.Style) }, sceneries[shot.Scenery], card.Id, FileOf);
                Photographer.Dismiss(armed);
                File.WriteAllText(skeleton, SkeletonOf(figure, address).ToString());
            });
        }
    }

    /// <summary>Saves the layers, and gives that of the figure.</summary>
    static Photo Cut(string modelFile, Shot shot, Scenery scenery, int seed, Func<string, string> fileOf)
    {
        var model = Model.Load(modelFile);
        var face = shot.Face.Split('/');
        using var awake = Photographer.Take(model, shot, scenery, Width, Height);
        var blink = shot with { Face = $"closed/{face[face.Length / 3]}/{face[^1]}" };
        using var blinking = Photographer.Take(model, blink, scenery, Width, Height);
        Photographer.Dismiss(model);

        var easel = new Easel(scenery, new Random(seed), awake.Head);
        var figure = Lit(awake);
        using var closed = Lit(blinking);
        figure.Image.Save(fileOf("figure"));
        Save("BG", Drawing.Paint(Width, Height, canvas => Behind(canvas, awake, shot, easel)));
        Save("light", Drawing.Paint(Width, Height, canvas => Shine(canvas, figure.Image, easel)));
        Save("eyes", Patch.Between(figure, closed, FaceSize));
        Save("near", Drawing.Paint(Width, Height, canvas => Before(canvas, awake)));
        Save("motes", Drawing.Paint(Width, Height, canvas => Motes.Scatter(canvas, easel, isNear: true)));
        return figure;

        Photo Lit(Photo photo) =>
            photo with { Image = Drawing.Paint(Width, Height, canvas => Stand(canvas, photo.Image, easel)) };

        void Save(string layer, SKImage picture)
        {
            using (picture)
                picture.Save(fileOf(layer));
        }
    }

    /// <summary>
    /// Paints what sunshine adds: a glow around the sun, and warm light on the near side of the figure.
    /// </summary>
    static void Shine(SKCanvas canvas, SKImage figure, Easel easel)
    {
        var x = easel.SunPlace.X;
        var y = easel.SunPlace.Y;
        canvas.Glow(x, y, 640, 520, easel.Sun, 0.26f);
        using var warmth = new SKPaint();
        warmth.ColorFilter = SKColorFilter.CreateBlendMode(easel.Sun.Lighter(0.3f), SKBlendMode.SrcIn);
        using var reach = new SKPaint
        {
            BlendMode = SKBlendMode.DstIn,
            Shader = SKShader.CreateRadialGradient(new(x, y), Width * 0.6f,
                [SKColors.White.Faded(0.32f), SKColors.White.Faded(0)],
                SKShaderTileMode.Clamp)
        };
        canvas.SaveLayer();
        canvas.DrawImage(figure, 0, 0, Drawing.Smooth, warmth);
        canvas.Box(reach, 0, 0, Width, Height);
        canvas.Restore();
    }

    /// <summary>
    /// The skeleton's data. The figure breathes, sways from the waist and nods; hair and wings to both sides follow
    /// later, and their tips last. The last two bones name the effects that they carry.
    /// </summary>
    static XElement SkeletonOf(Photo figure, string address)
    {
        var head = new Vector2(MathF.Round(figure.Head.X) - Width / 2f, Height / 2f - MathF.Round(figure.Head.Y)) * Overscan;
        var whole = new Vector2(Width, Height) * Overscan;
        var bends = Invariant($"""
                    <bends>
                      <SkeletonBend bone="chest" from="{At(0, Waist)}" to="{At(0, Chest)}"/>
                      <SkeletonBend bone="head" from="{At(0, 2 * Neck)}" to="{At(0, Neck)}"/>
                      <SkeletonBend bone="left" from="{At(-Side, 0)}" to="{At(-3 * Side, 0)}"/>
                      <SkeletonBend bone="right" from="{At(Side, 0)}" to="{At(3 * Side, 0)}"/>
                      <SkeletonBend bone="leftTip" from="{At(-2 * Side, Neck)}" to="{At(-4 * Side, Chest)}"/>
                      <SkeletonBend bone="rightTip" from="{At(2 * Side, Neck)}" to="{At(4 * Side, Chest)}"/>
                    </bends>
            """);
        return XElement.Parse(Invariant($"""
            <SkeletonData>
              <bones>
                <SkeletonBone name="root"/>
                <SkeletonBone name="air" parent="root"/>
                <SkeletonBone name="front" parent="root"/>
                <SkeletonBone name="body" parent="root" at="{At(0, Waist)}"/>
                <SkeletonBone name="chest" parent="body" at="{At(0, Waist)}"/>
                <SkeletonBone name="head" parent="chest" at="{At(0, Neck)}"/>
                <SkeletonBone name="left" parent="chest" at="{At(-Side, Neck)}"/>
                <SkeletonBone name="right" parent="chest" at="{At(Side, Neck)}"/>
                <SkeletonBone name="leftTip" parent="left" at="{At(-2 * Side, Neck)}"/>
                <SkeletonBone name="rightTip" parent="right" at="{At(2 * Side, Neck)}"/>
                <SkeletonBone name="head_STL_CMN_Layer01_00_b" parent="head" at="{At(0, 0)}"/>
                <SkeletonBone name="body_STL_CMN_Layer02_01_f" parent="body" at="{At(0, Waist)}"/>
              </bones>
              <slots>
                <SkeletonSlot name="figure" bone="body" size="{whole.X} {whole.Y}" pictures="{address}_figure">{bends}</SkeletonSlot>
                <SkeletonSlot name="light" bone="body" size="{whole.X} {whole.Y}" pictures="{address}_light">{bends}</SkeletonSlot>
                <SkeletonSlot name="eyes" bone="head" at="{At(0, 0)}" size="{FaceSize * Overscan}"
                              pictures="{address}_eyes" shows="none"/>
                <SkeletonSlot name="near" bone="front" size="{whole.X} {whole.Y}" pictures="{address}_near"/>
                <SkeletonSlot name="motes" bone="air" size="{whole.X} {whole.Y}" pictures="{address}_motes"/>
              </slots>
              <animations>
                <SkeletonAnimation name="idling" duration="6">
                  <keys>
                    <BoneKeys bone="body" y="smooth 0 -3, 1.5 2, 3 -3, 4.5 2, 6 -3" turn="smooth 0 -.45, 3 .45, 6 -.45"/>
                    <BoneKeys bone="head" turn="smooth 0 0, 1 -.7, 4 .7, 6 0"/>
                    <BoneKeys bone="chest" scale="smooth 0 1, 1.5 1.014, 3 1, 4.5 1.014, 6 1"/>
                    <BoneKeys bone="left" turn="smooth 0 .8, 2 -1.2, 3.4 .5, 4.6 -.8, 6 .8"/>
                    <BoneKeys bone="right" turn="smooth 0 -.6, 1.4 1.2, 3 -1, 4.8 .6, 6 -.6"/>
                    <BoneKeys bone="leftTip" turn="smooth 0 -1, .5 1.6, 2.5 -2.4, 3.9 1.2, 5.1 -1.6, 6 -1"/>
                    <BoneKeys bone="rightTip" turn="smooth 0 1, .4 -1.4, 1.9 2.4, 3.5 -2, 5.3 1.4, 6 1"/>
                    <BoneKeys bone="front" x="smooth 0 9, 3 -9, 6 9"/>
                    <BoneKeys bone="air" x="smooth 0 -14, 3 14, 6 -14" y="smooth 0 0, 1.5 10, 4.5 -10, 6 0"/>
                    <SlotKeys slot="light" opacity="smooth 0 .1, 2.2 .9, 3.6 .35, 4.8 .7, 6 .1"/>
                    <SlotKeys slot="motes" opacity="smooth 0 1, 2 .6, 4 1, 5 .8, 6 1"/>
                  </keys>
                </SkeletonAnimation>
                <SkeletonAnimation name="blink" duration="7.3">
                  <keys><SlotKeys slot="eyes" shows="{Blinks(2.4f, 6.1f, 6.5f)}"/></keys>
                </SkeletonAnimation>
              </animations>
            </SkeletonData>
            """));

        string At(float right, float down) =>
            Invariant($"{head.X + right * figure.PixelsPerMetre:0.#} {head.Y - down * figure.PixelsPerMetre:0.#}");

        string Blinks(params float[] times) =>
            string.Join(", ", times.Select(time => Invariant($"{time} {Path.GetFileName(address)}_eyes, {time + 0.12f:0.##} none")));
    }
}
