namespace Nerith.UI;

/// <summary>A button that the tutorial can lift above everything else.</summary>
public class TutorialEmphasisButton : Component
{
    public virtual Scenode? CreateTutorialClone() => NotBuilt.Yet<Scenode?>("the tutorial's copy of a button", null);

    public Observable<Unit> AddTutorialEmphasisButtonEvent() => NotBuilt.Yet("taps on the tutorial's copy", Observable.Empty<Unit>());

    public void SetHighLight(bool isActive) => NotBuilt.Yet("the tutorial's highlight");
}

/// <summary>What points at the tutorial's copy.</summary>
public sealed class EmphasisObject : Component
{
    public void SetHighLightActive(bool isActive) => NotBuilt.Yet("the tutorial's pointer");
}
