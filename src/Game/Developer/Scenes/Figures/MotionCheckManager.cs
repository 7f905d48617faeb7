/*
 * Lets a developer walk through the catalog's figure templates and play their clips and
 * expressions. Begin lists the addresses and picks the first; a pick goes through Load to Receive,
 * which clears the former figure and starts the Show coroutine. Show fills the motion and face
 * lists once the animator controller is loaded. The loading field holds one subscription, so the
 * latest pick wins.
 */
using Nerith.Auralis;
using Nerith.Developer;
using Nerith.Figures;
using Nerith.Motion;
using Nerith.UI;

namespace Nerith.General;

/// <summary>Shows any figure of the game with any of its motions and faces.</summary>
public sealed class MotionCheckManager : TestSceneManager
{
    const float MusicFade = 0.3f, MotionFade = 0.2f;

    /// <summary>Where models of heroines, people and monsters lie.</summary>
    static readonly string[] folders =
        [.. new[] { "PCs", "NPCs", "MOBs" }.Select(static kind => $"Graphics/Prefabs/{kind}/")];

    [Authored] readonly PickList figures = null!, motions = null!, faces = null!;
    [Authored] readonly Scenode place = null!;

    readonly SerialDisposable loading = new();

    protected override void Begin()
    {
        SoundManager.Instance.AudioPlayer.Stop(MusicFade);
        // ToDictionary throws on a repeated key, so rows that share an address are first cut down
        // to one, whose name then stands for them all.
        var names = MasterData.GetMCharacterAll().DistinctBy(LiveFigure.AddressOf)
            .ToDictionary(static row => Path.GetFileNameWithoutExtension(row.PrefabName), static row => row.Name);
        figures.Show(Addresses(), Describe, Load);
        // Nothing is chosen right after Show, so this step lands on entry 0; an empty list stays
        // as it is.
        figures.Step(1);

        string Describe(string address)
        {
            var file = Path.GetFileNameWithoutExtension(address);
            return $"{file}  {names.GetValueOrDefault(file)}";
        }
    }

    protected override void OnDestroy()
    {
        loading.Dispose();
        base.OnDestroy();
    }

    /// <summary>The model itself lies beside each template, under a name of its own.</summary>
    static IEnumerable<string> Addresses() => ResourceLoader.CatalogLocater!.Locations.Select(static entry => entry.Key)
        .Where(static key => Array.Exists(folders, key.Contains) && !key.Contains("_Model")).Order();

    /// <summary>
    /// Assigning here disposes the previous subscription, so a figure still loading from an earlier
    /// tap doesn't reach Receive.
    /// </summary>
    void Load(string address) =>
        loading.Disposable = ResourceLoader.Instantiate(address, place).Subscribe(Receive);

    void Receive(Scenode figure)
    {
        foreach (var former in place.Children.Where(child => child != figure).ToList())
            former.DestroyNow();
        // Those of the former figure would reach one that isn't ready.
        motions.Show<AnimationClip>([], static clip => clip.Name, static _ => { });
        Run(Show(figure));
    }

    IEnumerator<Wait> Show(Scenode figure)
    {
        var animator = figure.Below<Animator>(inactive: true)!;
        var motion = animator.Node.GetOrAdd<SimpleAnimatorController>();
        yield return Wait.For(motion.LoadAnimatorController());
        // Another pick may have destroyed this figure while its controller was loading.
        if (!figure.IsAlive)
            yield break;
        motion.Initialize(animator);
        motions.Show(animator.OwnClips!.Values.OrderBy(static clip => clip.Name),
            static clip => $"{clip.Name}  {clip.Length:0.0} s",
            clip => motion.CrossFade(SimpleAnimatorController.LAYER_BODY, clip, MotionFade));
        var face = animator.Node.Get<FigureFace>();
        // A figure without a FigureFace gets an empty list, so the callback below, which relies on
        // face, has no entry to be called from.
        faces.Show(face?.Expressions.Order() ?? Enumerable.Empty<string>(), static name => name,
            name => face!.Express(name));
    }
}
