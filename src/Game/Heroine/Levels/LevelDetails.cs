/*
 * Fills text rows that pair a level with what it brings. The sheet takes its title from the
 * context it is opened with, and its rows are copies of a template put under the content node,
 * each filled through Setting. LevelDetail fills a single line by itself in the same way.
 */
using Nerith.UI;
using static System.FormattableString;

namespace Nerith.General;

/// <summary>A sheet that lists what each level brings.</summary>
public sealed class CandyShopLevelDetailView : SubView
{
    public sealed record Context(string title) : IContext;

    public const string Path = "Prefabs/Dialogs/Parts/CandyShopLevelDetail";

    [Authored] readonly Scenode content = null!;
    [Authored] readonly Text title = null!;

    public override void OnAwake(IContext context) => title.Value = ((Context)context).title;

    /// <summary>Only tests call this.</summary>
    public void AddDetailContent(int level, string detail, int count)
    {
        var template = ResourceLoader.Load<Scenode>(AssetPath.LEVEL_DETAIL_PARTS)!;
        // Each copy shows the same level and detail, and a count of 0 or less adds none.
        for (var i = 0; i < count; i++)
            template.Instantiate(content).Get<CandyShopLevelDetailContent>()!.Setting(level, detail);
    }
}

public sealed class CandyShopLevelDetailContent : Component
{
    [Authored] readonly Text levelText = null!, levelDetailText = null!;

    public void Setting(int level, string detail)
    {
        levelText.Value = Invariant($"Lv {level}");
        levelDetailText.Value = detail;
    }
}

/// <summary>A level and what it brings, as a line by itself.</summary>
[OnQuad]
public sealed class LevelDetail : Component
{
    [Authored] readonly Text levelText = null!, detailText = null!;

    public void SetText(int level, string detail)
    {
        // Level 5 reads "Lv.5" here, but "Lv 5" in the rows of the sheet.
        levelText.Value = Invariant($"Lv.{level}");
        detailText.Value = detail;
    }
}
