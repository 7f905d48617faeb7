using Nerith.Films;
using Nerith.Makers.Content;

// Films what only the game itself can show, once its content is packed, and packs that too.
using var movies = new SkillMovieMaker();
return BuildProgram.Run(args, [movies], [new BundleMaker()]);
