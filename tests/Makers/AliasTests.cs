using Nerith.Makers.Content;

namespace Nerith.Makers.Tests;

public sealed class AliasTests : IDisposable
{
    static readonly string[] files =
        ["AssetBundle/PC_01/wait.xml", "AssetBundle/PC_02/wait.xml", "AssetBundle/PC_02/wait_10.xml", "AssetBundle/PC_01/run.txt"];

    readonly string table = Path.GetTempFileName();

    [Theory]
    [InlineData("PC_01/wait = a b", "PC_01/a PC_01/b", "")]
    [InlineData("PC_*/wait = All/$1_{A,B}", "All/01_A All/01_B", "All/02_A All/02_B")]
    [InlineData("PC_01/wait = {1..2}/a{1..2}", "1/a1 2/a2", "")]
    [InlineData("PC_*/wait = ${1}0", "PC_01/010", "PC_02/020")]
    [InlineData("PC_*/wait = wait_{09..10}", "PC_01/wait_09 PC_01/wait_10", "PC_02/wait_09")]   // the second has a tenth of her own
    [InlineData("PC_01/wait = run", "", "")]   // any file at the address takes over,
    [InlineData("PC_*/wait.xml = run wait_10", "PC_01/run PC_01/wait_10", "PC_02/run")]   // or only one with the ending that is named
    public void Addresses_lead_to_their_file(string line, string toFirst, string toSecond)
    {
        var aliases = Read(line);
        Assert.Equal(Addresses(toFirst), aliases[files[0]]);
        Assert.Equal(Addresses(toSecond), aliases[files[1]]);
    }

    [Theory]
    [InlineData("PC_03/wait = a", "no file fits PC_03/wait")]
    [InlineData("PC_*/wait = All/wait", "leads to both")]
    [InlineData("PC_*/wait = $2", "more stars")]
    [InlineData("PC_01/wait a", "file = address")]
    public void A_line_that_leads_nowhere_or_two_ways_is_a_fault(string line, string told) =>
        Assert.Contains(told, Assert.Throws<InvalidDataException>(() => Read(line)).Message);

    public void Dispose() => File.Delete(table);

    static IEnumerable<string> Addresses(string names) =>
        names.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(name => $"AssetBundle/{name}.xml");

    ILookup<string, string> Read(string line)
    {
        File.WriteAllText(table, line);
        return Aliases.Read([table], files);
    }
}
