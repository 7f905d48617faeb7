using System.Globalization;
using Nerith.Quests;
using Nerith.UI;

namespace Nerith.General;

/// <summary>The title card of an event's episode, with its chapter and title.</summary>
public class LoadingScenarioViewEvent : LoadingScenarioViewBase
{
    [Authored] readonly Text chapterText = null!, episodeNoText = null!, episodeText = null!;

    protected override void Fill(LoadingScenarioArgument argument)
    {
        chapterText.Value = argument.Chapter;
        episodeNoText.Value = TwoDigits(argument.EpisodeNo);
        episodeText.Value = argument.Episode;
    }
}

/// <summary>The title card of an episode of the main story, with the chapter's number and picture.</summary>
public sealed class LoadingScenarioViewMain : LoadingScenarioViewEvent
{
    const string Numbered = "CASE", Pictures = "Assets/AssetBundle/UI/WorldMapAndQuest/";

    [Authored] readonly Text? chapterNoText = null;
    [Authored] readonly RawImage bgImage = null!;

    public static string ChapterImagePath(ResumeSettings.QuestType type, int chapterId) =>
        $"{Pictures}{QuestKind.Of(type).ChapterPicture(chapterId)}.png";

    /// <summary>
    /// Reads number and title of a chapter. "CASE3.title" contains its number; for other texts it follows from the id, and what a full stop
    /// divides stands apart, as on the map.
    /// </summary>
    public static (int Number, string Title) ReadChapter(string chapter, int chapterId)
    {
        if (!chapter.StartsWith(Numbered, StringComparison.Ordinal) || chapter.Split('.') is not [var head, var title, ..])
            return (chapterId - 1, chapter.Replace('.', '　'));
        var isNumbered = int.TryParse(head[Numbered.Length..], CultureInfo.InvariantCulture, out var number);
        return (isNumbered ? number : 0, title);
    }

    protected override void Fill(LoadingScenarioArgument argument)
    {
        var (number, title) = ReadChapter(argument.Chapter, argument.ChapterID);
        base.Fill(argument with { Chapter = title });
        chapterNoText?.Value = TwoDigits(number);
        var path = ChapterImagePath(ResumeSettings.QuestType.MainQuest, argument.BGID + 1);
        if (!ResourceLoader.IsExistAddress<Texture>(path))
            return;
        var loaded = Await();
        ResourceLoader.LoadFor<Texture>(this, path).Subscribe(picture => bgImage.Texture = picture, _ => loaded())
            .AddTo(this);
    }
}

/// <summary>The title card of a character's episode, with the heroine.</summary>
public sealed class LoadingScenarioViewChara : LoadingScenarioViewBase
{
    [Authored] readonly HeroineIcon chara = null!, charaName = null!;
    [Authored] readonly HeroineIcon? blurChara = null;
    [Authored] readonly Text? episodeNo = null;
    [Authored] readonly Text episodeText = null!;

    protected override void Fill(LoadingScenarioArgument argument)
    {
        AwaitHeroine(chara, argument.CharacterID);
        AwaitHeroine(charaName, argument.CharacterID);
        blurChara?.SetHeroine(argument.CharacterID);
        episodeNo?.Value = TwoDigits(argument.EpisodeNo);
        episodeText.Value = argument.Episode;
    }
}

/// <summary>
/// The title card of an outing's episode, with the heroine, the place, and the episode's number: the level that brings it,
/// or 1 for what every outing plays.
/// </summary>
public sealed class LoadingScenarioViewDating : LoadingScenarioViewBase
{
    [Authored] readonly HeroineIcon charaIcon = null!;
    [Authored] readonly HeroineIcon? charaIcon2 = null, charaName = null;
    [Authored] readonly Text? dateSpotName = null, dateSpotLv = null, dateSpotLv2 = null;
    [Authored] readonly BGTexture bgTexture = null!;

    protected override void Fill(LoadingScenarioArgument argument)
    {
        AwaitHeroine(charaIcon, argument.CharacterID);
        AwaitHeroine(charaIcon2, argument.CharacterID);
        charaName?.SetHeroine(argument.CharacterID);
        if (ResourceLoader.IsExistAddress<Texture>(BGTexture.GetBGTexturePath(BGTexture.BGType.Date, argument.BGID)))
        {
            bgTexture.OnLoaded = Await();
            bgTexture.SetID(argument.BGID);
        }
        var outing = MasterData.GetMDating(argument.DateID);
        var ranks = MasterDataUtil.CommaSeparatedStringToIntArray(outing?.RankupScenarioId);
        var level = TwoDigits(Math.Max(0, Array.IndexOf(ranks, argument.ScenarioID)) + 1);
        dateSpotName?.Value = outing is null ? "" : MasterData.GetMDatingSpot(outing.SpotId)?.Name ?? "";
        dateSpotLv?.Value = level;
        dateSpotLv2?.Value = level;
    }
}

/// <summary>The title card of a support card's episode.</summary>
public sealed class LoadingScenarioViewGacha : LoadingScenarioViewBase
{
    [Authored] readonly Text? cardNoText = null;
    [Authored] readonly Text episodeText = null!;
    [Authored] readonly ItemIcon skillBG = null!;

    public static bool IsScenarioCard(MCard card, int heroineScenarioId)
    {
        string[] stories = [card.HeroineStoryId1, card.HeroineStoryId2];
        return stories.Any(text => int.TryParse(text, out var id) && id == heroineScenarioId);
    }

    protected override void Fill(LoadingScenarioArgument argument)
    {
        skillBG.OnLoaded = Await();
        skillBG.SetItem(ItemIconType.CardFull, argument.BGID);
        episodeText.Value = argument.Episode;
        var story = MasterData.GetMHeroineScenarioAll().FirstOrDefault(row => row.ScenarioNo == argument.ScenarioID);
        var card = story is null ? null : MasterData.GetMCardAll().FirstOrDefault(row => IsScenarioCard(row, story.Id));
        cardNoText?.Value = TwoDigits(card?.Id ?? 0);
    }
}
