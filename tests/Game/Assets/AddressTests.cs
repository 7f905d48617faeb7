using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;
using Nerith.Battle;
using Nerith.Effect;
using Nerith.Gacha;
using Nerith.UI;
using AssetPath = Nerith.UI.AssetPath;

namespace Nerith.Game.Tests;

/// <summary>What the game loads by name is there, whether code spells the name out or puts it together from a row.</summary>
public sealed partial class AddressTests
{
    const string Bundled = "Assets/AssetBundle/";

    static readonly string[] builtIn = ["Prefab/", "Prefabs/", "ViewNew/", "View/", "Main/", "Scenes/", "Tutorial/", "InAppResources/"];

    [Fact]
    public async Task Every_address_that_code_spells_out_leads_to_a_file()
    {
        await using var player = await Session.LoggedIn();
        var texts = TextsOf(typeof(LevelManager).Assembly.Location).Where(text => !text.Contains('{') && text[^1] is not ('/' or '_')).ToList();
        Assert.Equal([], Missing(texts.Where(text => text.StartsWith(Bundled) && Path.HasExtension(text))));
        Assert.Equal([], texts.Where(text => builtIn.Any(text.StartsWith) && !IsBuiltIn(text)));
    }

    [Fact]
    public void Every_template_of_the_interface_is_named_by_code_or_by_another_file()
    {
        Assembly[] code = [typeof(LevelManager).Assembly, typeof(UnusedTypes).Assembly];
        var types = code.SelectMany(static assembly => assembly.GetTypes()).ToList();
        const BindingFlags all = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static;
        List<string> texts =
        [
            .. code.SelectMany(static assembly => TextsOf(assembly.Location)),
            .. from type in types
               from field in type.GetFields(all)
               where field is { IsLiteral: true } && field.FieldType == typeof(string)
               select (string)field.GetRawConstantValue()!
        ];
        texts.AddRange(types.Where(type => type.IsEnum).SelectMany(Enum.GetNames));
        var words = texts.Concat(Directory.EnumerateFiles(ContentFolder.Path, "*.*", SearchOption.AllDirectories).Select(File.ReadAllText))
            .SelectMany(text => Word().Matches(text)).Select(word => word.Value).ToHashSet();
        var beginnings = texts.Where(text => text.Length > 0 && text[^1] is '_' or '/').ToList();
        Assert.Equal([], from folder in (string[])["Main", "Prefabs", "Tutorial", "View", "ViewNew"]
                         from file in Directory.EnumerateFiles(ContentFolder.At(folder), "*.xml", SearchOption.AllDirectories)
                         let path = Path.GetRelativePath(ContentFolder.Path, file)[..^".xml".Length]
                         where !words.Contains(Path.GetFileName(path)) && !beginnings.Any(beginning =>
                             path.StartsWith(beginning) && path[beginning.Length..] is var rest && (words.Contains(rest) || int.TryParse(rest, out _)))
                         select path);
    }

    [Fact]
    public async Task Every_row_has_the_pictures_and_models_that_the_game_looks_for_under_its_id()
    {
        await using var player = await Session.LoggedIn();
        var paths = AssetPathProvider.GetInstance();
        Assert.Equal([], Missing(
        [
            .. IconsOf(MasterData.GetMItemAll(), row => row.Id, ItemIconType.Item, ItemIconType.Material),
            .. IconsOf(MasterData.GetMGachaTicketAll(), row => row.Id, ItemIconType.GachaTicket),
            .. IconsOf(MasterData.GetMTitleAll(), row => row.Id, ItemIconType.Title),
            .. IconsOf(MasterData.GetMCharmAll(), row => row.Id, ItemIconType.Charm),
            .. IconsOf(MasterData.GetMHeroineMemorabiliaAll(), row => int.Parse(row.Icon), ItemIconType.Memoribilia),
            .. IconsOf(MasterData.GetMProductAll(), row => row.Id, ItemIconType.Product),
            .. IconsOf(MasterData.GetMPassiveAll(), row => row.ImageNo, ItemIconType.PassiveSkill),
            .. IconsOf(Enum.GetValues<SkillCardIcon>(), icon => (int)icon, ItemIconType.Skill),
            .. IconsOf(Enum.GetValues<SkillCategoryIcon>(), icon => (int)icon, ItemIconType.SkillCategory),
            .. IconsOf(Enum.GetValues<SkillAttributeIcon>(), icon => (int)icon, ItemIconType.SkillAttribute),
            .. IconsOf(MasterData.GetMWeaponAll(), row => row.Id, ItemIconType.Weapon),
            .. MasterData.GetMWeaponAll().Select(row => AssetPath.ToWeaponModelPath(row.PrefabName)),

            .. IconsOf(MasterData.GetMCharacterAll(), row => row.Id, ItemIconType.Character, ItemIconType.CharacterBUC,
                ItemIconType.CharacterLarge, ItemIconType.CharacterView, ItemIconType.CharacterFull, ItemIconType.CharacterIllust,
                ItemIconType.CharacterBattle, ItemIconType.CharacterFragment, ItemIconType.Armor),
            .. MasterData.GetMCharacterAll().Select(row => AssetPath.ToArmorIconTexturePath(row.Id)),
            .. MasterData.GetMCharacterAll().Select(row => $"{Bundled}Graphics/Prefabs/{row.PrefabName}.prefab"),
            .. IconsOf(MasterData.GetMCardAll(), row => row.Id,
                ItemIconType.Card, ItemIconType.CardSmall, ItemIconType.CardSkill, ItemIconType.CardView, ItemIconType.CardFull),
            .. MasterData.GetMCardAll().SelectMany(row => (string[])
                [AssetPath.ToResultCardTexturePath(row.Id, row.Id), AssetPath.ToFullCardTexturePath(row.Id, full: false),
                    AssetPath.ToAbilityIconTexturePath(row.AbilityId), paths.ToCutinCardTexture(row.Id).Path]),
            .. IconsOf(MasterData.GetMHeroineAll(), row => row.Id, ItemIconType.HeroineFace),
            .. MasterData.GetMHeroineAll().SelectMany(row => (string[])
                [AssetPath.ToCharacterFaceIconTexturePath(row.Id), AssetPath.ToCharacterFaceSmallIconTexturePath(row.Id),
                    AssetPath.ToCharacterNameTexturePath(row.Id), AssetPath.ToHomeCharacterProfileTexturePath(row.Id),
                    AssetPath.ToHomeCharacterStoryTexturePath(row.Id), paths.ToStartWaveDirectorPrefab(row.Id).Path,
                    paths.ToResultWinDirectorPrefab(row.Id).Path]),

            .. IconsOf(MasterData.GetMBattleEnemyAll(), row => row.Id, ItemIconType.Enemy, ItemIconType.EnemyBattle),
            .. MasterData.GetMBattleEnemyViewAll().Select(row => $"{Bundled}Graphics/Prefabs/{row.BattlePrefabPath}.prefab"),
            .. MasterData.GetMRaidBattleAll().SelectMany(row => row.RaidBattleEnemyIdsArray)
                .Select(id => $"{Bundled}UI/RaidBoss/{MasterData.GetMRaidBattleEnemy(id)!.BattleEnemyId}.png"),
            .. MasterData.GetMBattleBackgroundViewAll().Select(row => paths.ToBackgroundScene(row.Name).Path),
            .. MasterData.GetMSkillAll().SelectMany(row => (string[])
                [AssetPath.ToSkillIconTexturePath(row.Id), paths.ToSkillPrefab(row.Id, row.SkillPrefabName).Path,
                    paths.ToSkillPrefab(row.Id, row.SimplePrefabName).Path]),
            .. MasterData.GetMBattleEnemySkillAll().Select(row => paths.ToEnemySkillPrefab(row.Id).Path),
            .. MasterData.GetMEffectAll().SelectMany(row => (string[])
                [EffectPathManager.FullAddressPrefab(row.Address), EffectPathManager.FullAddressByte(row.Path)]),

            .. IconsOf(MasterData.GetMMainStoryChapterAll(), row => int.Parse(row.Id.ToString()), ItemIconType.ChapterImage, ItemIconType.QuestBG),
            .. IconsOf(MasterData.GetMDatingSpotAll(), row => row.Id, ItemIconType.DatingThumbnail),
            .. IconsOf([.. MasterData.GetMBattleAll().Select(row => row.PlaceImageId), .. MasterData.GetMRaidBattleAll().Select(row => row.PlaceImageId),
                .. MasterData.GetMTowerAll().Select(row => row.PlaceImageId), .. MasterData.GetMScenarioAll().Select(row => row.PlaceImageId)],
                id => id, ItemIconType.QuestImage),
            .. MasterData.GetMStageAll().Select(row => row.ScenePath),
            .. MasterData.GetMScenarioAll().Select(row => Nerith.ADV.ADVResourceLoader.GetEventMacroPath(row.Id)),
            .. MasterData.GetMGachaAll().SelectMany(row => (string[])[AssetPath.ToGachaBannerPath(row.Id), AssetPath.ToGachaInfoPath(row.Id)]),
            .. MasterData.GetMGachaFeaturedAll().Where(row => row.Type != (int)GachaItemType.Titem).Select(row => AssetPath.ToSkillMoviePath(
                row.Type == (int)GachaItemType.Card
                    ? MasterData.GetMCard(row.PickupTargetId)!.AbilityId
                    : MasterData.GetMCharacter(row.PickupTargetId)!.SkillId)),
            .. MasterData.GetMGachaTicketAll().Select(row => AssetPath.ToGachaTicketPath(row.Id)),
            .. MasterData.GetMEventAll().Where(row => row.Banner != "").Select(row => AssetPath.ToHomeBannerTexturePath(row.Banner)),
            .. MasterData.GetMEventAll().Where(row => row.Asset != "").SelectMany(row => (string[])
                [$"{Bundled}UI/EventLoginTitle/{row.Asset}.png", $"{Bundled}UI/BG/EventBonus_{row.Asset}.png"]),
            .. MasterData.GetMCampaignAll().Select(row => $"{Bundled}UI/Banner/Campaign/{row.ImageName}"),
            .. MasterData.GetMPhotoWeatherAllDatas().Select(row => row.prefab_asset)
        ]));
    }

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();

    static IEnumerable<string> IconsOf<T>(IEnumerable<T> rows, Func<T, int> idOf, params ItemIconType[] kinds) =>
        from kind in kinds from row in rows select ItemIconManager.Instance[kind]!.GetPath(idOf(row));

    static IEnumerable<string> Missing(IEnumerable<string> addresses) =>
        addresses.Distinct().Where(address => RemoteAssets.Catalog!.Find(address, typeof(object)).Count == 0);

    static bool IsBuiltIn(string path) => Directory.Exists(Path.GetDirectoryName(ContentFolder.At(path)))
        && Directory.EnumerateFiles(Path.GetDirectoryName(ContentFolder.At(path))!, Path.GetFileName(path) + ".*").Any();

    /// <summary>All texts that a program's methods use.</summary>
    static List<string> TextsOf(string program)
    {
        using var file = new PEReader(File.OpenRead(program));
        var (reader, texts) = (file.GetMetadataReader(), new List<string>());
        for (var next = reader.GetNextHandle(default(UserStringHandle)); !next.IsNil; next = reader.GetNextHandle(next))
            if (reader.GetUserString(next) is { Length: > 0 } text)
                texts.Add(text);
        return texts;
    }
}
