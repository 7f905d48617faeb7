using Nerith.Makers.Draws;
using Nerith.Makers.Effects;
using Nerith.Makers.Figures;
using Nerith.Makers.Hands;
using Nerith.Makers.Figures.Weapons;
using Nerith.Makers.ItemIcons;
using Nerith.Makers.MasterData;
using Nerith.Makers.Monsters;
using Nerith.Makers.Places;
using Nerith.Makers.Scenes;
using Nerith.Makers.Screenplays;
using Nerith.Makers.Shows;
using Nerith.Makers.Sounds;
using Nerith.Makers.Stages;

namespace Nerith.Makers.Content;

/// <summary>
/// The makers that need no window and no running game. Those whose steps take longest begin first, so that in the end nobody waits for
/// one alone.
/// </summary>
public static class ContentMakers
{
    public static readonly IReadOnlyList<IContentMaker> All =
    [
        new StageMaker(),
        new CueMaker(),
        new SongMaker(),
        new HandMaker(),
        new FigureMaker(),
        new BundleMaker(),
        new EffectMaker(),
        new DrawMaker(),
        new MonsterMaker(),
        new MasterMaker(),
        new ScreenplayMaker(),
        new SceneMaker(),
        new ShowMaker(),
        new PositionMaker(),
        new RepertoireMaker(),
        new SpotMaker(),
        new ItemIconMaker(),
        new TitleFigureMaker(),
        new WeaponMaker(),
    ];
}
