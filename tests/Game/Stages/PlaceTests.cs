/*
 * Downloads the scenes and background pictures that the master data refers to and checks that they
 * load. The first test also compares a scene's hour with its name and photographs it, one picture
 * per scene and one sheet of them all. The second builds its addresses with the game's own path
 * helpers, so a wrong path and a missing file both make it fail.
 */
using Nerith.UI;

namespace Nerith.Game.Tests.Stages;

public sealed class PlaceTests
{
    const string Folder = "Assets/AssetBundle/Graphics/Scenes/";
    const int Columns = 4, Width = 500, Height = 281;

    /// <summary>
    /// The order matters: the last letter of a scene's name minus 'A' is the index, so a name
    /// ending in "_C" gives 2, "evening".
    /// </summary>
    static readonly string[] moods = ["morning", "noon", "evening", "night"];

    [Fact]
    public async Task Every_place_that_the_master_data_names_can_be_downloaded_and_has_its_hour()
    {
        await using var player = await Session.LoggedIn();
        // Union drops an address that both tables name, and sorting keeps the sheet's order
        // independent of the order of the rows.
        var addresses = MasterData.GetMStageAll().Select(row => row.ScenePath)
            .Union(MasterData.GetMBattleBackgroundViewAll().Select(row => $"{Folder}{row.Name}.ovra")).Order().ToList();
        using var sheet = new PictureGrid(addresses.Count, Columns, Width, Height);
        foreach (var address in addresses)
        {
            var scene = await player.WaitFor(ResourceLoader.AssetBundleSceneLoadAsync(address, SceneMode.Single), address);
            Assert.NotNull(scene);
            // The places where heroines receive the player have no hour of their own.
            if (scene.Name[^2] == '_')
                Assert.Equal(moods[scene.Name[^1] - 'A'], Atmosphere.Current!.Mood);

            // Loading with SceneMode.Single replaces the scene before, so the camera is built
            // again in each pass.
            var camera = new Scenode("Camera").Add<Camera>();
            (camera.Transform.Position, camera.FieldOfView, camera.Far, camera.HasEffects) = (new(0, 2, -7), 40, 2600, true);
            using var picture = await player.Picture($"stages/{scene.Name}");
            sheet.Add(picture, scene.Name);
        }
        sheet.Save("stages/all");
    }

    [Fact]
    public async Task Every_outing_and_every_heroine_has_a_background()
    {
        await using var player = await Session.LoggedIn();
        string[] addresses =
        [
            .. MasterData.GetMDatingSpotAll().Select(spot => BGTexture.GetBGTexturePath(BGTexture.BGType.Date, spot.Id)),
            .. MasterData.GetMHeroineAll().Select(heroine => BGTexture.GetBGTexturePath(BGTexture.BGType.Chara, heroine.Id)),
            AssetPath.ToTipBgTexturePath(1), AssetPath.ToHomeFacilityBgTexturePath(), AssetPath.ToHomeFormBgTexturePath(1),
        ];
        foreach (var address in addresses)
        {
            var picture = await player.WaitFor(ResourceLoader.AssetBundleLoadAsync<Texture>(address), address);
            // A picture that did not load gives a null width and fails here too.
            Assert.Equal(1334, picture?.Width);
            ResourceLoader.Release(picture);
        }
    }
}
