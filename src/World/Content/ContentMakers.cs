using Nerith.World.Effects;
using Nerith.World.Figures;
using Nerith.World.MasterData;
using Nerith.World.Monsters;
using Nerith.World.Sounds;
using Nerith.World.Stages;
using Nerith.World.Things;

namespace Nerith.World.Content;

/// <summary>All that makes content, in no particular order.</summary>
public static class ContentMakers
{
    public static readonly IReadOnlyList<IContentMaker> All =
    [
        new BundleMaker(),
        new EffectMaker(),
        new CueMaker(),
        new FigureMaker(),
        new MonsterMaker(),
        new MasterMaker(),
        new SongMaker(),
        new StageMaker(),
        new ThingMaker(),
        new TitleFigureMaker(),
    ];
}
