using Nerith.Studio.Backdrops;
using Nerith.Studio.Backgrounds;
using Nerith.Studio.Banners;
using Nerith.Studio.Bosses;
using Nerith.Studio.Celebrations;
using Nerith.Studio.Guide;
using Nerith.Studio.Icons;
using Nerith.Studio.Lessons;
using Nerith.Studio.Loops;
using Nerith.Studio.Movies;
using Nerith.Studio.Pictures;
using Nerith.Studio.Stamps;
using Nerith.Studio.Stills;
using Nerith.Makers.Content;

// Turns content/ into build/content; what has not changed is kept.
return Photographer.WorkDuring(() => BuildProgram.Run(args,
[
    .. ContentMakers.All,
    // Films take longest and begin first, so that in the end nobody waits for one alone.
    new GachaLoopMaker(), new EventLoopMaker(), new LessonFilmMaker(), new BackgroundMaker(), new PictureMaker(),
    new CelebrationMaker(), new StampMaker(), new StillMaker(), new BossMaker(), new GuideMaker(), new BannerMaker(),
    new BackdropMaker(), new IconMaker(), new MovieMaker()
]));
