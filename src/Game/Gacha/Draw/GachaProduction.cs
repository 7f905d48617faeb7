using Nerith.Api.Gacha;
using Nerith.Auralis;
using Nerith.UI;
using static Nerith.Rules.DrawNames;

namespace Nerith.Gacha;

/// <summary>
/// Presents one draw: the teasers, a shard for each prize, and then one prize after another. The server has booked the
/// prizes by then, so a piece that cannot be loaded is skipped, and the result screen follows in any case.
/// </summary>
public sealed partial class GachaProduction : Component
{
    const string ScenePath = "Assets/AssetBundle/Graphics/Scenes/Gmap_03_Gacha_Mix.ovra", SoundBank = "GachaSE";

    [Authored] readonly GachaProductionView view = null!;

    readonly ReadAhedCard readAhedCard = new();
    readonly List<Scenode> copies = [];
    Transform root = null!;
    Scenode cardBack = null!;
    GachaStage? stage;
    bool isTouched;

    /// <summary>The teasers have been loaded and begin. Downloads that were paused for that can go on.</summary>
    public event Action? Loaded;

    /// <summary>The piece that is playing and gets the player's taps.</summary>
    public GachaProductionObject? Playing { get => field.Alive(); private set; }

    /// <summary>Whether the next prize is loaded while one is shown. That needs the memory for two.</summary>
    public bool ReadsAhead { get; set; } = true;

    public static SwitchMode GetSwitchMode(int rarity) => SwitchMode.PatternA + (int)GetProductionType(rarity);

    public static string GetFragmentPath(bool isTen, bool revives) => PathOf(Pieces.Fragment(isTen, revives));

    /// <param name="stageRoot">The parent of the pieces.</param>
    /// <param name="buttonRoot">The parent of the controls, in front of everything else.</param>
    public void Init(Transform stageRoot, Transform buttonRoot, Scenode back)
    {
        root = stageRoot;
        view.CardBack = cardBack = back;
        view.Init(TouchScreen);
        view.FullScreen.Node.SetParent(buttonRoot.Node);
        view.FullScreen.Node.SiblingIndex = 0;
        view.SkipButton.Clicked.Subscribe(_ =>
        {
            TouchScreen();
            view.Skip = true;
        }).AddTo(this);
        view.SkipButton.Node.ActiveSelf = false;
        view.SkipButton.Node.Parent!.SetParent(buttonRoot.Node);
        Loading.Instance.Show(LoadingType.Connecting);
    }

    public IEnumerator<Wait> Execute(ResponseDraw draw, int gachaId)
    {
        var chance = new Chance(UnseenDraw.Seed);
        var prizes = CreateCardDatas(draw, gachaId, () => chance.Range(0, 100));
        Scenes.FindFirst<GachaDebugWindow2>()?.GachaFlg.Force(prizes);
        return Execute(prizes);
    }

    public IEnumerator<Wait> Execute(CardDatas cardDatas)
    {
        view.ShowStill(null);
        view.LoadingObject.Get<UISwitch>()!.SetMode(SwitchMode.PatternA + cardDatas.LoadingDirect);
        yield return Wait.For(SoundManager.Instance.LoadBank(SoundBank));
        yield return Wait.For(GachaStage.Load(ScenePath, loaded => stage = loaded));
        if (stage is not null)
        {
            // In a routine of its own, so that an error in a piece ends only the presentation and the stage is still
            // unloaded.
            yield return Wait.For(Run(Present(cardDatas)));
            copies.ForEach(static copy => copy.Alive()?.Destroy());
            Gacha3DManager.Instance.DestroyCharacter();
            Gacha3DManager.Instance.EffectManager?.StopAll();
            yield return Wait.For(stage.Unload());
        }
        Loading.Instance.Hide();
    }

    public void TouchScreen()
    {
        isTouched = true;
        Playing?.TouchScreen();
    }

    /// <summary>Waits for the next tap.</summary>
    public IEnumerator<Wait> WaitTouch()
    {
        isTouched = false;
        yield return Wait.Until(() => isTouched);
    }

    public void Term() => Node.Destroy();

    protected override void OnDestroy()
    {
        view.SkipButton.Alive()?.Node.Parent?.Destroy();
        view.FullScreen.Alive()?.Node.Destroy();
        DestroyChildren(cardBack);
        readAhedCard.Finish();
    }

    internal static void DestroyChildren(Scenode? parent)
    {
        foreach (var child in parent.Alive()?.Children.ToList() ?? [])
            child.Destroy();
    }

    /// <summary>
    /// Whether the catalog has an address. Loading one that it lacks would send the player back to the title.
    /// </summary>
    internal static bool Exists(string path)
    {
        var exists = ResourceLoader.IsExistAddress<object>(path);
        if (!exists)
            Log.Warn($"The draw goes on without {path}, which is not among the downloads.");
        return exists;
    }

    static string PathOf(string piece) => $"Assets/{Folder}/{piece}.prefab";

    IEnumerator<Wait> Present(CardDatas cardDatas)
    {
        GachaProductionObject? main = null, fragment = null;
        yield return Wait.For(LoadPiece(PathOf(Pieces.Main)).Do(piece => main = piece));
        yield return Wait.For(LoadPiece(GetFragmentPath(cardDatas.IsTen, cardDatas.ReviveDirect))
            .Do(piece => fragment = piece));
        if (main is null || fragment is null)
            yield break;
        yield return Wait.For(Prepare(main, fragment, cardDatas));
        yield return Wait.For(EndLoading());
        Playing = main;
        if (NextAfter(-1) is { } first)
            Run(readAhedCard.Read(first));
        yield return Wait.For(main.PlayAndWait(cardDatas, stage!));
        // Whoever skips may do so under a half lifted veil, which would stay in the picture.
        yield return Wait.For(CoverStage(keepsPicture: !view.Skip));
        yield return Wait.Until(() => !readAhedCard.IsRunning);
        fragment.Node.Destroy();
        main.Node.Destroy();

        foreach (var (index, unit) in cardDatas.Units.Index())
        {
            if (view.Skip && !unit.IsRainbow)
                continue;
            yield return Wait.For(readAhedCard.Read(unit));
            if (readAhedCard.Holds(unit))
                yield return Wait.For(ExecuteCard(unit, NextAfter(index)));
        }

        CardData? NextAfter(int index) => ReadsAhead ? cardDatas.Units.ElementAtOrDefault(index + 1) : null;
    }

    Observable<GachaProductionObject> LoadPiece(string path) =>
        Exists(path) ? ResourceLoader.Instantiate(path, root.Node).Select(Adopt) : Observable.Empty<GachaProductionObject>();

    GachaProductionObject Copy(Scenode template) => Adopt(template.Instantiate(root.Node));

    GachaProductionObject Adopt(Scenode copy)
    {
        var piece = copy.Get<GachaProductionObject>()!;
        piece.Node.ActiveSelf = false;
        piece.View = view;
        copies.Add(piece.Node);
        return piece;
    }

    /// <summary>Puts the shards into the main piece, and switches on the teasers that were chosen by chance.</summary>
    IEnumerator<Wait> Prepare(GachaProductionObject main, GachaProductionObject fragment, CardDatas cardDatas)
    {
        var shards = main.Hold(Tracks.Fragment, Tracks.Fragment, fragment);
        main.Track(Tracks.Warp).IsMuted = cardDatas.WinkDirect;
        main.Track(Tracks.Wink).IsMuted = !cardDatas.WinkDirect;
        main.Track(Tracks.Common).IsMuted = cardDatas.DuoDirect;
        main.Track(Tracks.Duo).IsMuted = !cardDatas.DuoDirect;
        shards.Start = main.Track(cardDatas.DuoDirect ? Tracks.Duo : Tracks.Common).Clips[^1].End;

        var binders = main.ResolveReferences;
        foreach (var binder in fragment.ResolveReferences.Concat(binders))
            yield return Wait.For(binder.ResolveReferences(view));
        binders[Binders.Gate].ChangeGateMotion(cardDatas.GateMotionDirect);
        if (!cardDatas.WinkDirect)
            binders[Binders.Warp].ChangeWarpEffect(cardDatas.WarpEffectDirect);
        binders[Binders.Common].ChangeCommonEffect(cardDatas.CommonEffectDirect);
        binders[Binders.Common].ChangeCommonPrayerEffect(cardDatas.CommonPrayerEffectDirect);
        yield return Wait.For(fragment.ResolveReferences[0].ChangeFragment(cardDatas));
    }

    /// <summary>Ends the loading animation, but not before it has played once: it is the first teaser.</summary>
    IEnumerator<Wait> EndLoading()
    {
        var animator = view.LoadingObject.Get<Animator>()!;
        yield return Wait.Until(() => animator.Current().NormalizedTime > 1);
        yield return Wait.Frame;
        Loaded?.Invoke();
        view.LoadingObject.ActiveSelf = false;
        view.SkipButton.Node.ActiveSelf = true;
        Loading.Instance.Hide();
    }

    /// <summary>
    /// Keeps the last picture on the screen while the next piece is prepared. A loading sign appears only if that takes
    /// long.
    /// </summary>
    /// <param name="keepsPicture">False shows the night sky instead.</param>
    IEnumerator<Wait> CoverStage(bool keepsPicture = true)
    {
        var picture = keepsPicture ? Display.Current?.CaptureNext() : null;
        if (picture is not null)
            yield return Wait.For(picture);
        view.Cover(picture?.Value);
        Loading.Instance.Show(LoadingType.Fake);
    }
}
