using Nerith.Gacha;

namespace Nerith.UI.Gacha;

/// <summary>
/// Creates the screens and views of the gacha's scene below their parent nodes. It is destroyed with the scene.
/// </summary>
public sealed class GachaUI : Component
{
    static readonly PerGame<GachaUI?> instance = new(static () => null);

    [Authored] readonly string viewGachaMenu = "", viewGachaMenuBg = "", viewGachaResult = "";
    [Authored] readonly string viewGachaProduction = "", viewGachaDebut = "", viewCardDetail = "", viewSkillDetail = "";

    public static GachaUI Instance => instance.Value.Alive()
        ?? (instance.Value = ResourceLoader.Load<Scenode>("Prefab/GachaUI")!.Instantiate().Get<GachaUI>()!);

    public Transform? Root { get; private set; }
    public Transform? HeaderRoot { get; private set; }
    public Transform? DetailRoot { get; private set; }
    public Transform? BgRoot { get; private set; }
    public Camera? UICamera { get; private set; }

    public void Init(Transform root, Transform headerRoot, Transform detailRoot, Transform bgRoot, Camera uiCamera)
    {
        Root = root;
        HeaderRoot = headerRoot;
        DetailRoot = detailRoot;
        BgRoot = bgRoot;
        UICamera = uiCamera;
    }

    public TopPresenter CreateTop() => MainCanvas.AddGachaTopView()!.Node.Get<TopPresenter>()!;

    public ResultPresenter CreateResult(ResultPresenter.Context context) =>
        MainCanvas.AddGachaResultView(context)!.Node.Get<ResultPresenter>()!;

    public Scenode? CreateViewProduction() => Create(viewGachaProduction, BgRoot);
    public Scenode? CreateViewDebut() => Create(viewGachaDebut, BgRoot);
    public Scenode? CreateViewMenuBg() => Create(viewGachaMenuBg, BgRoot);
    public Scenode? CreateViewMenu() => Create(viewGachaMenu, Root);
    public Scenode? CreateViewResult() => Create(viewGachaResult, Root);
    public Scenode? CreateViewCardDetail(Transform parent) => Create(viewCardDetail, parent);
    public Scenode? CreateViewSkillDetail(Transform parent) => Create(viewSkillDetail, parent);

    static Scenode? Create(string template, Transform? parent) =>
        ResourceLoader.Load<Scenode>(template)?.Instantiate(parent?.Node);
}
