namespace Nerith.Game.Tests;

/// <summary>
/// The turning points of the main story and the events, as the player sees them but without the windows: a sheet that can be
/// hung on a wall, in build/pictures/story.
/// </summary>
[Collection("Game"), Trait("Length", "long")]
public sealed class TurningPoints
{
    const int Columns = 4;

    /// <summary>Words of a line, by the number of its scenario, and the seconds after which its picture is taken.</summary>
    static readonly (int Scenario, string Words, float Seconds)[] points =
    [
        (10000, "その朝までは", 1), (10000, "息を吹きかけた窓のように", 1), (10001, "母だけは", 1), (10103, "ばかね、ずっと後ろに", 2),
        (10103, "やりかたは、手が知っていた", 1), (10105, "受理します", 0.5f), (10205, "七頭ぶんの足跡", 1), (10212, "ほら、この小鳥", 1),
        (10215, "また社の門に", 1), (10215, "森じゅうの葉が", 2), (10215, "ホントウニ", 0.5f), (10309, "あしたも、おまえを", 1),
        (10309, "そっと閉めた", 0.3f), (10312, "立ち上がった", 1), (10315, "空がふたつになった", 2), (10315, "アデルは黙って", 1),
        (10401, "てのひらに乗った", 3.4f), (10407, "藤色の光が落ちた", 2.5f), (10407, "煙突という煙突", 1), (10413, "やぎは、さいごの星を", 1),
        (10419, "それでも、朝は来る", 1), (10419, "床のはしに、灯が", 2), (10419, "指を置いた", 1), (10419, "行儀よく待っている", 1),
        (10419, "はじめまして", 1), (10423, "雲をかき分けて歩いている", 3), (10429, "総員、構え", 1), (10433, "塔の前に伏せていた", 1),
        (10433, "みんなの親指だ", 1.5f), (10433, "ひと粒だけ余った", 1), (10433, "八つの色がそろった", 3), (10433, "几帳面な字", 9),
        (10433, "八人と、谷じゅうが", 1), (10435, "けさ、開けた", 1), (10435, "聞こえないねえ", 1), (10435, "荷造りに", 1),
        (10435, "九百九十九。", 1), (10435, "――", 1), (20204, "つかまえた", 0.5f), (20207, "歌は岸づたいに", 1.5f),
        (20302, "とても長い襟巻き", 1), (20400, "山ひとつぶんの声が", 1), (20505, "小さな椀がいくつも", 1), (20505, "百三十年、とっといたの", 0.5f),
    ];

    [Fact]
    public async Task Each_turning_point_of_the_story_has_a_picture_of_its_own()
    {
        await using var player = await Story.Play("NOP");
        GameQualitySettings.Instance.SetQuality(QualityLevels.HIGH);
        using var sheet = new PictureGrid(points.Length, Columns, width: 800, height: 450, margin: 24);
        foreach (var scene in points.GroupBy(static point => point.Scenario))
        {
            await player.WaitForEnd();
            Story.Begin(scene.Key);
            await player.WaitFor(static () => Reader.Line is not null, "the first line");
            var left = new Queue<(int, string Words, float Seconds)>(scene);
            await player.ReadToEnd(isHurried: true, onLine: async line =>
            {
                if (!left.TryPeek(out var next) || !line.Replace("\n", "").Contains(next.Words))
                    return;
                left.Dequeue();
                await player.WaitFor(static () => !Story.Host.ScenarioExecutor.HasCues, "everything that happens in the line");
                await player.Wait(next.Seconds);
                using var look = await player.LookBehindWindows();
                sheet.Add(look);
            });
            Assert.Empty(left);
        }
        sheet.Save("story/turning-points");
    }
}
