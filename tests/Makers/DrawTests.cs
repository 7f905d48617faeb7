using Nerith.Formats;
using Nerith.Makers.Draws;
using Nerith.Makers.Figures.Motions;
using Nerith.Makers.MasterData;
using Nerith.Makers.Shows;

namespace Nerith.Makers.Tests;

public sealed class DrawTests : IDisposable
{
    readonly string file = Path.Combine(Directory.CreateTempSubdirectory("draws").FullName, "own.txt");

    [Theory]
    [InlineData("show Gacha_Chara_043", "show Gacha_Other_043", "needs a show \"Gacha_Chara_043\"")]
    [InlineData("track=Gold_Warp", "track=Golden", "\"Gacha_Warp\" of content/Draws needs a track \"Gold_Warp\"")]
    [InlineData("use slot i=9", "use slot i=10", "needs a track \"Fragment_9\"")]
    [InlineData("clip=Gacha_011_Shine", "clip=Shine", "needs a clip \"Gacha_011_Shine\"")]
    [InlineData(" Shine_P ", " ", "needs a spare Gacha_011_Shine_P")]
    [InlineData("clip=salute", "clip=salut", "salut")]
    [InlineData("1.1  veil #E8F6FF00..#E8F6FF", ".1  veil #E8F6FF00..#E8F6FF for=.1", "leave a third of a second")]
    public void What_the_game_would_miss_stops_the_build(string written, string instead, string fault)
    {
        File.WriteAllText(file,
            string.Concat(DrawMaker.Scripts(ContentFolder.Path).Select(File.ReadAllText)).Replace(written, instead));
        var master = MasterSet.Load(Path.Combine(ContentFolder.Built, "Public", "masterdata"));

        var error = Assert.Throws<InvalidDataException>(
            () => DrawMaker.Build(new ShowLibrary([file]), master, new ClipTimings(ContentFolder.Path)));

        Assert.Contains(fault, error.Message);
    }

    public void Dispose() => Directory.Delete(Path.GetDirectoryName(file)!, recursive: true);
}
