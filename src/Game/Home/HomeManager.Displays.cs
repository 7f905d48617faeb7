namespace Nerith.Home;

// What the home may show in place of its eight places: a card's still, or one costume on a turntable.
public sealed partial class HomeManager
{
    [Authored] readonly Scenode backCanvas = null!;

    DressRoomLocator? DressRoomLocator => HomeStageManager.GetDoressRoomLocator;

    /// <summary>
    /// Moves a picture behind all screens, where the stage is seen. It is hidden while a screen covers the home.
    /// </summary>
    public void PutBehindScreens(Scenode picture)
    {
        picture.SetParent(backCanvas);
        picture.SiblingIndex = 0;
    }

    /// <summary>Behind a still, the stage is not drawn.</summary>
    public void SetIllustCamera(bool isOn)
    {
        StageCamera?.Node.ActiveSelf = !isOn;
        HomeCamera.Node.Tag = isOn ? Camera.MainTag : "Untagged";
        HomeCamera.Node.ActiveSelf = isOn;
    }

    /// <summary>
    /// Goes to the turntable, or from there to the close-up of the current character. Only tests call it.
    /// </summary>
    public void DressRoomCamera(bool active)
    {
        if (active)
            HomeStageManager.GetMapLocator?.OffAllCamera();
        else
            HomeStageManager.GetMapLocator?.SetZoomCamera(CurrentId);
        DressRoomLocator?.IsShown = active;
    }

    /// <summary>Puts a costume on the turntable.</summary>
    public Observable<Unit> ChangeDressRoomChara(int characterId) =>
        DressRoomLocator?.Place.Change(characterId) ?? Observable.ReturnUnit();
}
