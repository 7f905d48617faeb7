using Google.Protobuf.Reflection;
using Nerith.Formats;
using Nerith.Master;
using Xunit.Abstractions;

namespace Nerith.Makers.Tests;

/// <summary>Servers of this game rely on every message, also on those that the client never sends.</summary>
public sealed class SchemaTests(ITestOutputHelper output)
{
    static readonly string protocol = Path.Combine(ContentFolder.Path, "..", "src", "Protocol");

    static readonly Dictionary<string, FileDescriptor> files = typeof(MasterData0).Assembly.GetTypes()
        .Select(type => type.GetProperty("Descriptor")?.GetValue(null)).OfType<FileDescriptor>().ToDictionary(file => file.Name);

    [Theory]
    [InlineData("Quest", 102, 327, 0)]
    [InlineData("Growth", 94, 302, 2)]
    [InlineData("Social", 93, 279, 0)]
    [InlineData("Store", 62, 204, 0)]    // with age_range of RequestBeginPurchase, which a server may ignore
    public void An_area_has_all_its_messages(string area, int messages, int fields, int enums)
    {
        var own = Directory.GetFiles(Path.Combine(protocol, area), "*.proto").Select(path => files[Path.GetFileName(path)]).ToList();
        var all = own.SelectMany(file => file.MessageTypes).ToList();
        var counted = (all.Count, all.Sum(message => message.Fields.InDeclarationOrder().Count), own.Sum(file => file.EnumTypes.Count));
        output.WriteLine($"{area}: {counted.Item1} messages, {counted.Item2} fields, {counted.Item3} enums");
        Assert.Equal((messages, fields, enums), counted);
    }

    [Fact]
    public void Master_data_has_all_its_tables()
    {
        var tables = ((MessageDescriptor[])[MasterData0.Descriptor, MasterData1.Descriptor, MasterData2.Descriptor])
            .SelectMany(file => file.Fields.InDeclarationOrder()).ToList();
        var counted = (tables.Count, tables.DistinctBy(table => table.MessageType).Count());
        output.WriteLine($"Master: {counted.Item1} tables of {counted.Item2} kinds of row");
        Assert.Equal((131, 125), counted);
    }
}
