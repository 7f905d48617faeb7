// Compiled into every assembly whose tests run the engine. Even a table's lookup fills caches that belong to the game's one thread,
// so these tests run one after the other in a process, and ./test starts several.
[assembly: CollectionBehavior(CollectionBehavior.CollectionPerAssembly, DisableTestParallelization = true)]
[assembly: TestFramework("Nerith.Robot.SharedRun", "Nerith.Robot")]
[assembly: Nerith.Robot.StrictLog]
