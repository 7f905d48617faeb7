using Nerith.UI;

namespace Nerith.EventMacro;

/// <summary>
/// Lets a script move, scale and turn a card's animated still. Its background and its figure can also be addressed
/// separately.
/// </summary>
public sealed class EventSkeletalOperator : Component
{
    SkeletalStillManager skeletalStillManager = null!;
    Operator bg = null!, chara = null!;

    public Transform BackgroundPosition => bg.Position;

    public Transform CharacterPosition => chara.Position;

    /// <summary>Creates a still, which shows nothing until it has a card.</summary>
    public static EventSkeletalOperator Create(Scenode template, Scenode parent)
    {
        var node = template.Instantiate(parent);
        // Objects that a script has put on the screen stay in front of the still.
        node.SiblingIndex = 0;
        var still = node.Add<EventSkeletalOperator>();
        still.Init(node.Get<SkeletalStillManager>()!);
        return still;
    }

    public Observable<Unit> SetCard(int cardId) =>
        skeletalStillManager.OnAwakeObservable(cardId).Do(_ => Both(static layer => layer.Position.Node.ActiveSelf = true));

    public Vector2 GetPosition() => bg.Position.AnchoredPosition;

    public float GetScale() => bg.Scaler.LocalScale.X;

    /// <summary>Degrees counter-clockwise, from -180 to 180.</summary>
    public float GetRotation() => MathF.IEEERemainder(bg.PivotRotation.LocalAngles.Z, 360);

    public Vector2 GetPivot() => bg.PivotRotation.Pivot;

    public void SetPotision(Vector2 position) => Both(layer => layer.Position.AnchoredPosition = position);

    public void SetScale(float scale) => Both(layer => layer.Scaler.LocalScale = new(scale));

    public void SetRotation(float degrees) => Both(layer => layer.PivotRotation.LocalAngles = new(0, 0, degrees));

    public void SetPivot(Vector2 pivot) => Both(layer => layer.PivotRotation.Pivot = pivot);

    void Init(SkeletalStillManager viewer)
    {
        skeletalStillManager = viewer;
        bg = new(viewer.BackgroundImage.Node);
        chara = new(viewer.SkeletonAnimation.Node);
    }

    void Both(Action<Operator> change)
    {
        change(bg);
        change(chara);
    }

    /// <summary>The nodes that are inserted above one layer of the still, each for one kind of change.</summary>
    sealed class Operator
    {
        public Operator(Scenode layer)
        {
            Position = Filling("Position", layer.Parent!);
            Scaler = Filling("Scaler", Position.Node);
            PivotRotation = Filling("PivotRotation", Scaler.Node);
            layer.SetParent(Filling("PivotSupport", PivotRotation.Node).Node);
            Position.Node.ActiveSelf = false;
        }

        public Quadnode Position { get; }

        public Quadnode Scaler { get; }

        public Quadnode PivotRotation { get; }

        static Quadnode Filling(string name, Scenode parent)
        {
            var quad = (Quadnode)new Scenode(name, parent).Transform;
            quad.Stretch();
            return quad;
        }
    }
}
