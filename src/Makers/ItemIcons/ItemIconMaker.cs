using System.Globalization;
using Nerith.Makers.Content;
using Nerith.Makers.MasterData;
using Nerith.Rules;

namespace Nerith.Makers.ItemIcons;

/// <summary>
/// Paints the items, weapons, currencies and skills that ItemIcons/catalogue.txt lists, and one for every further master
/// row.
/// </summary>
public sealed class ItemIconMaker : IContentMaker
{
    const string AnyOther = "*", Element = "$e";

    static readonly string[] elements = ["None", "Fire", "Water", "Earth", "Wind"], categories = ["Phy", "Buff", "Magic", "Heal"];

    /// <summary>
    /// A heading of the catalogue with its lines: "[path size]", and perhaps the table whose rows need pictures.
    /// </summary>
    sealed record Section(string Path, int Size, string? Table, List<(string Key, string Recipe, TextLine Line)> Entries);

    public IReadOnlyList<string> Code => ["ItemIcons"];

    public BuildPhase Phase => BuildPhase.Pictures;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var folder = Path.Combine(content, "ItemIcons");
        if (!Directory.Exists(folder))
            yield break;
        var catalogue = Path.Combine(folder, "catalogue.txt");
        var materials = Path.Combine(folder, "materials.txt");
        string[] drawings = [.. Directory.GetFiles(Path.Combine(folder, "Drawings")).Order(StringComparer.Ordinal)];
        var sections = ReadSections(catalogue);
        var tables = MasterSet.Load(Path.Combine(build, "Public", "masterdata"));
        foreach (var section in sections)
        {
            var orders = Orders(section, sections, tables)
                .Select(order => (File: Path.GetFullPath(section.Path.Replace("{}", order.Name) + ".webp", build),
                    order.Recipe, order.Line))
                .ToList();
            if (orders.Count == 0)
                continue;
            yield return new ContentStep([catalogue, materials, .. drawings], [.. orders.Select(order => order.File)], () =>
            {
                var library = new DrawingLibrary(materials, drawings);
                Workers.ForEach(orders.GroupBy(order => order.Recipe), alike =>
                {
                    using var picture = Relief.Paint(alike.First().Line.Try(() => library.Compose(alike.Key)), section.Size);
                    var file = picture.ToWebp();
                    foreach (var order in alike)
                        File.WriteAllBytes(order.File, file);
                });
            })
            {
                // Which recipe a skill gets follows from its master rows.
                Facts = [.. orders.Select(order => order.Recipe)]
            };
        }
    }

    static IEnumerable<(string Name, string Recipe, TextLine Line)> Orders(Section section, List<Section> sections,
        MasterTables tables)
    {
        var others = section.Entries.FindAll(entry => entry.Key == AnyOther);
        foreach (var entry in section.Entries.Except(others))
            yield return entry;
        foreach (var (id, like) in Rows(section.Table, tables).Distinct())
        {
            var name = id.ToString(CultureInfo.InvariantCulture);
            if (section.Entries.Exists(entry => entry.Key == name))
                continue;
            var model = like is null
                ? others[id % others.Count] : sections.SelectMany(any => any.Entries).First(entry => entry.Key == like);
            yield return model with { Key = name };
        }
    }

    /// <summary>
    /// The numbers that need a picture, each perhaps with the name of the picture that it looks like.
    /// </summary>
    static IEnumerable<(int Id, string? Like)> Rows(string? table, MasterTables tables) => table switch
    {
        null => [],
        "skills" => tables.Rows<MSkill>()
            .Select(skill => (skill.Id, (string?)LookOf(skill, tables.Find<MSkillEffect>(skill.SkillEffectId1)))),
        _ => (table switch
        {
            "items" => tables.Rows<MItem>().Select(row => row.Id),
            "materials" => tables.Rows<MWeaponMaterial>().Select(row => row.Id),
            "weapons" => tables.Rows<MWeapon>().Select(row => row.Id),
            "tickets" => tables.Rows<MGachaTicket>().Select(row => row.Id),
            "titles" => tables.Rows<MTitle>().Select(row => row.Id),
            "charms" => tables.Rows<MCharm>().Select(row => row.Id),
            "products" => tables.Rows<MProduct>().Select(row => row.Id),
            "offers" => tables.Rows<MShop>().Where(row => row.CategoryId == 1).Select(row => row.Id),
            "passives" => tables.Rows<MPassive>().Select(row => row.ImageNo),
            "memorabilia" => tables.Rows<MHeroineMemorabilia>()
                .Select(row => int.TryParse(row.Icon, out var icon) ? icon : row.Id),
            "statuses" => Enum.GetValues<eStatusType>().Select(type => (int)type),
            _ => throw new InvalidDataException($"catalogue.txt: no table is called \"{table}\"")
        }).Select(id => (id, (string?)null))
    };

    static string LookOf(MSkill skill, MSkillEffect? effect)
    {
        const int rangeAll = 2;
        var category = categories.ElementAtOrDefault(effect?.SkillCategory - 1 ?? 0) ?? categories[0];
        return $"IC_Skill{category}_{elements[skill.Attribute]}{(effect?.RangeType == rangeAll ? 'M' : 'S')}";
    }

    static List<Section> ReadSections(string catalogue)
    {
        var sections = new List<Section>();
        foreach (var line in TextLine.Read(catalogue))
        {
            var key = line.Words[0];
            var rest = string.Join(' ', line.Words[1..]);
            if (key[0] == '[')
                sections.Add(line.Try(() =>
                    new Section(key[1..], int.Parse(line.Words[1].TrimEnd(']'), CultureInfo.InvariantCulture),
                        line.Words.ElementAtOrDefault(2), [])));
            else
                foreach (var element in key.Contains(Element) ? elements : [""])
                    sections[^1].Entries.Add((key.Replace(Element, element), rest.Replace(Element, element), line));
        }
        return sections;
    }
}
