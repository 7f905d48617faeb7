using Nerith.UI;
using static Nerith.Game.Tests.Controls.Exhibit;

namespace Nerith.Game.Tests.Controls;

public sealed class ImageTests
{
    [Fact]
    public async Task An_atlas_stays_until_its_last_user_lets_go()
    {
        await using var player = await Session.Offline();
        var image = Show<ImageEx>("<Image atlasName='Tabs' spriteName='Tab_Disable'/>");
        var other = SpriteAtlasLoader.Register("Tabs", null);
        image.ChangeSprite("Tab_Enable");
        await player.WaitFor(() => image.Sprite is not null, "the atlas");
        Assert.Equal(("Tab_Enable", ImageType.Sliced), (image.Sprite!.Name, image.Type));
        image.ChangeSprite("unknown");
        Assert.Equal((null, "Tab_Enable"), (image.Sprite, image.SpriteName));

        other.Dispose();
        Assert.True(IsLoaded());
        image.Node.DestroyNow();
        Assert.False(IsLoaded());

        static bool IsLoaded()
        {
            var hasCome = false;
            SpriteAtlasLoader.Register("Tabs", _ => hasCome = true).Dispose();
            return hasCome;
        }
    }

    [Theory]
    [InlineData("Assets/UI/Resources/Atlas/Common.spriteatlas", "Atlas/Common")]
    [InlineData(@"Atlases\Tabs", "Atlases/Tabs")]
    public void A_built_in_atlas_keeps_its_folders(string path, string builtIn) =>
        Assert.Equal(builtIn, SpriteAtlasSetting.Setting.ToResourcesPath(path));

    [Fact]
    public async Task A_skewed_image_moves_exactly_the_corners_on_its_inner_lines()
    {
        await using var player = await Session.Offline();
        var mesh = new GraphicMesh();
        for (var i = 0; i < 9; i++)
            mesh.AddQuad(new Rect(i / 3 * 100, i % 3 * 100, 100, 100), default, Color.White);
        var plain = new List<Vertex>();
        mesh.ReadStream(plain);
        Show<SkewImage>("<SkewImage dir='y' sliceOffsetV='10 -20'/>").ChangeMesh(mesh);
        Assert.Equal(plain.Select(corner => corner.Position.Y switch { 100 => 110, 200 => 180, var y => y }),
            mesh.Vertices.Select(corner => corner.Position.Y));
    }

    [Theory]
    [InlineData("<HexImage size='200'/>")]
    [InlineData("<SkewImage size='200' skewValue='.3'/>")]
    public async Task Slanted_edges_have_no_steps(string shape)
    {
        await using var player = await Session.Offline();
        Show($"<Image fill='0' color='#000000'>{shape}</Image>");
        using var picture = await player.Picture("controls/edge");
        var rows = Enumerable.Range(picture.Height / 2 - 60, 40).Select(y =>
            Enumerable.Range(0, picture.Width).Count(x => picture.GetPixel(x, y).Red is > 16 and < 240)).ToList();
        Assert.InRange(rows.Average(), 1, 3);
    }

    [Fact]
    public async Task The_picture_asked_for_last_is_shown_and_all_are_given_back()
    {
        await using var player = await Session.LoggedIn();
        var page = Show("""
            <Node>
              <BGTexture type="Main" with="RawImage" image="."/>
              <MaterialIcon><RawImage name="iconImage"/></MaterialIcon>
            </Node>
            """);
        var (background, material, loads) = (page.Below<BGTexture>()!, page.Below<MaterialIcon>()!, 0);
        background.OnLoaded = () => loads++;
        background.SetID(1);
        background.SetID(2);
        material.SetMaterialIcon(BGTexture.GetBGTexturePath(BGTexture.BGType.Main, 3), "");
        material.SetMaterialIcon(AssetPath.ToMoneyIconTexturePath(), "");
        await Settle();
        Assert.Equal(1, loads);
        Assert.Equal(["Main_002", "money"],
            page.AllBelow<RawImage>().Select(image => Path.GetFileNameWithoutExtension(image.Texture!.Name)));

        page.Destroy();
        await Settle();
        Assert.DoesNotContain(LoadedAsset.Held, asset => asset.Contains("Main_00") || asset.Contains("money"));

        async Task Settle()
        {
            await player.WaitFor(static () => !PendingWork.Any, "the pictures");
            await player.Frames(3);
        }
    }
}
