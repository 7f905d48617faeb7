using Nerith.Figures;
using Nerith.UI;

namespace Nerith.Game.Tests;

[Collection("Game")]
public sealed class LiveFigureTests
{
    [Fact]
    public async Task A_downloaded_heroine_turns_to_the_camera_waves_and_rests_again()
    {
        await using var player = await Session.LoggedIn();
        var camera = new Scenode("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        (camera.FieldOfView, camera.Clear, camera.Background) = (26, ClearMode.Color, Color.Parse("#B4C6D8"));
        camera.Transform.LocalPosition = new(1.2f, 1.4f, 1.8f);
        camera.Transform.LookAt(new(0, 1.22f, 0));
        new Scenode("Sun").Add<Light>().Transform.LocalAngles = new(30, 190, 0);
        var figure = await player.WaitFor(LiveFigure.Load(1));
        var (animator, head) = (figure.Node.Below<Animator>()!, figure.Node.FindBelow("SK_Head")!.Transform);

        figure.IsAttentive = false;
        await player.Wait(1);
        var ahead = head.Forward.X;
        figure.IsAttentive = true;
        await player.Wait(1);
        Assert.True(head.Forward.X > ahead + 0.15f);

        figure.Face.Express("smile");
        figure.Play("wave");
        await player.Wait(1);
        await player.Picture("figures/alive");
        Assert.Equal("wave", animator.Current().Name);
        await player.Wait(2.5);
        Assert.Equal("idle", animator.Current().Name);

        figure.Play("down", stays: true);
        await player.Wait(3);
        Assert.Equal("down", animator.Current().Name);
    }

    [Fact]
    public async Task Every_character_card_and_enemy_of_the_master_data_has_its_pictures_and_model()
    {
        await using var player = await Session.LoggedIn();
        string[] addresses =
        [
            .. MasterData.GetMCharacterAll().SelectMany(character => (string[])
            [
                AssetPath.ToCharacterTexturePath(character.Id, character.Id),
                AssetPath.ToEditCharacterTexturePath(character.Id, character.Id),
                AssetPath.ToCharacterFtTexturePath(character.Id),
                AssetPath.ToCharacterFaceIconTexturePath(character.HeroineId),
                AssetPath.ToCharacterNameTexturePath(character.HeroineId),
                AssetPath.ToAssetBundlePath($"Graphics/Prefabs/{character.PrefabName}.prefab"),
            ]),
            .. MasterData.GetMCardAll().SelectMany(card => (string[])
            [
                AssetPath.ToEditCardTexturePath(card.Id, card.Id),
                AssetPath.ToResultCardTexturePath(card.Id, card.Id),
                AssetPath.ToFullCardTexturePath(card.Id, true),
            ]),
            .. MasterData.GetMBattleEnemyViewAll().SelectMany(enemy => (string[])
            [
                AssetPath.ToAssetBundlePath($"UI/Character/MOBs/MOB_{enemy.Id:D2}/MOB_{enemy.Id:D2}.png"),
                AssetPath.ToAssetBundlePath($"Graphics/Prefabs/{enemy.BattlePrefabPath}.prefab"),
            ]),
        ];
        Assert.NotEmpty(addresses);
        Assert.All(addresses, address => Assert.NotEmpty(Directory.GetFiles(ContentFolder.Built, Assets.Plain(address) + ".*")));
    }
}
