namespace Nerith.General;

/// <summary>
/// The pictures of the tutorial's pages. They are templates made of the game's own shapes and art, so they are sharp at
/// any size and always look like the game. One file in Tutorial/Pictures holds the pictures of a hundred numbers.
/// </summary>
public static class TutorialPicture
{
    /// <summary>The template of a picture; null if there is no picture with this number.</summary>
    public static Scenode? Find(int number) =>
        ResourceLoader.Load<Scenode>($"Tutorial/Pictures/{number / 100 * 100:D4}")?.Find($"{number}");
}
