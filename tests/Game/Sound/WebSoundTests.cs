/*
 * Plays a sound that a test server streams as one header file and numbered piece files, and checks
 * the parser that reads such headers. The static helpers build the header bytes by hand, and the
 * streaming case writes them with the pieces into a temporary folder that serves as the server's
 * content. xUnit makes a new instance for each case, so each has its own folder until Dispose
 * deletes it.
 */
using System.Runtime.InteropServices;
using Nerith.Server;
using Nerith.Sound;

namespace Nerith.Game.Tests;

public sealed class WebSoundTests : IDisposable
{
    const int Piece = WebSoundManager.SplitSampleNum;

    readonly DirectoryInfo files = Directory.CreateTempSubdirectory("sound");

    public void Dispose() => files.Delete(recursive: true);

    static byte[] Header(params int[] numbers) =>
        [.. Record("abc"u8.ToArray()), .. numbers.SelectMany(number => Record(BitConverter.GetBytes(number)))];

    /// <summary>
    /// A record is '[', the length as four bytes, ']', then the value. "abc" becomes '[', 3, 0, 0,
    /// 0, ']', 'a', 'b', 'c'.
    /// </summary>
    static byte[] Record(byte[] value) => [(byte)'[', .. BitConverter.GetBytes(value.Length), (byte)']', .. value];

    [Theory]
    [InlineData(2, true)]
    [InlineData(1, false)]    // it waits where the data ends
    public async Task A_stream_plays_the_pieces_that_arrive(int served, bool isWhole)
    {
        foreach (var file in Directory.GetFiles(Path.Combine(ContentFolder.Public, "masterdata")))
            File.Copy(file, Path.Combine(files.CreateSubdirectory("masterdata").FullName, Path.GetFileName(file)));
        var folder = files.CreateSubdirectory("sound/abc").FullName;
        File.WriteAllBytes(Path.Combine(folder, "abc_header.txt"), Header(2 * Piece, 2, Mixer.Rate / 4));
        // The header promises 2 * Piece samples in 2 channels, and a file carries Piece * 2
        // floats, so one served file is half the clip. The levels 0.25 and 0.5 tell which piece
        // was heard.
        for (var no = 0; no < served; no++)
            File.WriteAllBytes(Path.Combine(folder, $"abc_000{no}.txt"),
                MemoryMarshal.AsBytes<float>([.. Enumerable.Repeat(0.25f * (no + 1), Piece * 2)]));

        await using var player = await Session.Connected(options: new ServerOptions(files.FullName));
        var heard = Listening.Record();
        var streaming = WebSoundManager.Instance.StreamingPlay(MasterData.CreateSoundData(0, 0, "abc", "", 0, ""));
        await player.WaitFor(() => streaming.IsDone, "the pieces");
        await player.Wait(2);
        var clip = WebSoundManager.Instance.Node.Below<StreamingClip>()!;
        Assert.Equal(clip.TotalSecond * served / 2, clip.LoadingSecond, 0.001);
        Assert.Equal((true, isWhole, isWhole), (heard.Contains(0.25f), heard.Contains(0.5f), clip.PlayingSecond > clip.TotalSecond * 0.9f));
    }

    [Fact]
    public void A_header_can_hold_values_of_every_kind()
    {
        // Reads follow the order of the records. The last one holds a single byte, too few for a
        // long, hence the null.
        var header = new StreamingHeaderDeserializer([.. Record([1]), .. Record(BitConverter.GetBytes(-2.5)),
            .. Record(BitConverter.GetBytes('音')), .. Record([.. "音"u8]), .. Record([7])]);
        Assert.Equal((true, -2.5, '音', "音"), (header.Get<bool>(), header.Get<double>(), header.Get<char>(), header.GetString()));
        Assert.Null(header.Get<long>());
    }

    [Theory]
    [InlineData(0, (byte)'(')]
    [InlineData(4, 0x7F)]    // a length far beyond the file
    [InlineData(5, 0)]
    public void A_damaged_header_is_refused(int offset, byte value)
    {
        var header = Header(8192, 1, 48000);
        Assert.True(new StreamingHeaderDeserializer(header).Deserialize());
        // Offset 0 is the opening bracket, 4 the highest byte of the first length (3 becomes
        // 0x7F000003) and 5 the closing bracket.
        header[offset] = value;
        Assert.False(new StreamingHeaderDeserializer(header).Deserialize());
    }
}
