using Nerith.Gacha;
using Nerith.Game.Tests.Gacha;
using Nerith.Game.Tests.Quests;
using Nerith.Tutorial;
using Nerith.UI;
using Nerith.UI.SHOP;
using SkiaSharp;
using static Nerith.Master.MasterData2.Types;
using BattleCategory = Nerith.General.BattleCategory;

namespace Nerith.Game.Tests.Screens;

/// <summary>The movies behind the maps of events and the banners of gachas; their strips are in build/pictures/movies.</summary>
public sealed class BackgroundMovieTests
{
    const int Moments = 12, Width = 400, Height = 225;

    [Fact]
    public async Task Every_event_with_a_map_and_every_gacha_with_a_cast_has_a_movie_without_a_seam()
    {
        await using var player = await Session.LoggedIn();
        var events = MasterData.GetMEventStoryChapterAll().Select(static chapter => MasterData.GetMEvent(chapter.EventId)!.Type);
        var gachas = MasterData.Tables.Rows<MGachaFeatured>()
            .Where(static row => row.GachaId != GachaData.BeginnerGachaId && (GachaItemType)row.Type != GachaItemType.Titem);
        string[] paths =
        [
            .. events.Distinct().Select(static type => $"Assets/AssetBundle/Graphics/Movie/EventBG/{type}.mp4"),
            .. gachas.Select(static row => AssetPath.ToGachaMoviePath(row.GachaId)).Distinct()
        ];
        using var sheet = new PictureGrid(paths.Length * Moments, Moments, Width, Height);
        foreach (var path in paths)
        {
            var clip = (await player.WaitFor(ResourceLoader.AssetBundleLoadAsync<MovieClip>(path), path))!;
            Assert.InRange(clip.Length, 4, 12);
            for (var moment = 0; moment < Moments; moment++)
                using (var frame = clip.Decode(clip.Frames * moment / Moments))
                    sheet.Add(frame, moment == 0 ? Path.GetFileName(path) : null);
            // From the last frame to the first it is no further than between those around them.
            var steps = new[] { clip.Frames - 2, clip.Frames - 1, 0 }.Select(frame => Difference(clip, frame, (frame + 1) % clip.Frames)).ToList();
            Assert.True(steps[1] < 1.5 * Math.Max(steps[0], steps[2]), $"{path} has a seam: {string.Join(", ", steps)}");
            ResourceLoader.Release(clip);
        }
        sheet.Save("movies/backgrounds");
    }

    [Fact]
    public async Task A_movie_takes_the_place_of_the_still_rests_under_another_screen_and_is_given_back()
    {
        await using (var player = await At(LevelManager.SceneType.Quest, arguments =>
        {
            ResumeSettings.Instance.EventID.Value = 2;
            TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.LIMITED_QUEST_FIRST, 2);
            arguments.AddEventQuest();
        }))
        {
            var movie = await Covering<EventScenery>(player);
            await player.Tap("eventShopButton");
            await player.WaitForFront<EventPointShopView>();
            await player.Wait(1);
            var rested = movie.Position;
            await player.Wait(1);
            Assert.Equal(rested, movie.Position);
            await player.Back();
            await player.WaitForFront<LimitedQuestSelectView>();
            await player.Back();
            await player.WaitForFront<QuestPortalView>();
            AssertNothingLeft();
        }
        await using (var player = await At(LevelManager.SceneType.Gacha, static arguments => arguments.AddGachaID(Gambler.Pickup)))
        {
            await player.WaitForFront<TopView>();
            await Covering<LoopingMovie>(player);
            await player.TurnTo(Gambler.Cards);
            await Covering<LoopingMovie>(player);
            await player.TurnTo(Gambler.Daily);
            await player.Wait(2);
            AssertNothingLeft();
        }

        // Where the processor draws, stills stay unless the player asks for more.
        static Arrival At(LevelManager.SceneType scene, Action<Dictionary<string, object?>> prepare) =>
            Session.In(scene, Travel.Before(205) + Travel.Before(205, BattleCategory.EventQuest), arguments =>
            {
                GameQualitySettings.Instance.SetQuality(QualityLevels.HIGH);
                prepare(arguments);
            });

        static async Task<VideoPlayer> Covering<T>(TestPlayer player) where T : Component
        {
            await player.WaitFor(static () => Scenes.FindFirst<T>()?.Node.Below<VideoPlayer>() is { Position: > 1 }, "the movie");
            return Assert.Single(Scenes.FindFirst<T>()!.Node.AllBelow<VideoPlayer>());
        }

        static void AssertNothingLeft()
        {
            Assert.Null(Scenes.FindFirst<VideoPlayer>());
            Assert.DoesNotContain(LoadedAsset.Held, static held => held.Contains("/Movie/"));
        }
    }

    static double Difference(MovieClip clip, int one, int other)
    {
        using var first = Small(clip, one);
        using var second = Small(clip, other);
        var from = first.GetPixelSpan();
        var to = second.GetPixelSpan();
        var sum = 0L;
        for (var i = 0; i < from.Length; i++)
            sum += Math.Abs(from[i] - to[i]);
        return (double)sum / from.Length;
    }

    static SKBitmap Small(MovieClip clip, int frame)
    {
        using var picture = clip.Decode(frame);
        var small = new SKBitmap(Width, Height);
        using var canvas = new SKCanvas(small);
        canvas.DrawImage(picture, new SKRect(0, 0, Width, Height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return small;
    }
}
