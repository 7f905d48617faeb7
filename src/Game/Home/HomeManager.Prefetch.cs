using Nerith.Figures;

namespace Nerith.Home;

// Files are read beside the game, while the server answers and the top screen is laid out.
public sealed partial class HomeManager
{
    readonly HashSet<string> prefetched = [];

    void PrefetchStage()
    {
        // The copy that comes with the program has no address.
        if (!ResourceLoader.IsFeatureLoad)
            Prefetch<SceneTemplate>(HomeStageManager.Address);
    }

    /// <summary>
    /// The stage has the say on who stands where, but its guests are always the heroines who are not among the player's own.
    /// Members whom she has chosen are not known before the server's first answer.
    /// </summary>
    void PrefetchCast()
    {
        var own = HomeCharacterManager.UserPlacementList.Select(MasterData.GetMCharacter).OfType<MCharacter>().ToList();
        if (own.Count == 0)
            return;
        var guests = MasterData.GetMHeroineAll().Select(static heroine => heroine.Id)
            .Except(own.Select(static character => character.HeroineId))
            .Select(HeroineUtility.Dressed).Select(MasterData.GetMCharacter).OfType<MCharacter>();
        foreach (var character in own.Concat(guests).Take(MapLocator.CHARACTER_MAX))
        {
            Prefetch<Scenode>(LiveFigure.AddressOf(character));
            Prefetch<AnimatorController>(HomeCharacterManager.ControllerAddressOf(character.HeroineId));
        }
    }

    void Prefetch<T>(string address) where T : class
    {
        if (prefetched.Add(address))
            ResourceLoader.AssetBundleLoadAsync<T>(address)
                .Subscribe(asset => WhenDestroyed(() => ResourceLoader.Release(asset))).AddTo(this);
    }
}
