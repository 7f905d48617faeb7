namespace Nerith.General;

/// <summary>
/// The pictures of the tutorial's pages are diagrams of the game's own shapes and art, so they are sharp at any size and never
/// show an older look than the game. Each hundred of numbers is one template in Tutorial/Pictures.
/// </summary>
public static class TutorialPicture
{
    /// <summary>The original of a picture, to be copied; none if there is no such number.</summary>
    public static Scenode? Find(int number) =>
        ResourceLoader.Load<Scenode>($"Tutorial/Pictures/{number / 100 * 100:D4}")?.Find($"{number}");
}
