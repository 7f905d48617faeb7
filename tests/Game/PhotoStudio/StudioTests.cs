/*
 * Walks through the photo studio and takes pictures of the entrance, the windows and the character
 * choice. It asserts nothing itself: the pictures are there to be looked at. The class is in the
 * "Game" collection, whose tests xUnit doesn't run in parallel with each other.
 */
using Nerith.Photo;
using Nerith.Robot;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests.PhotoStudio;

[Collection("Game")]
public sealed class StudioTests
{
    [Fact]
    public async Task Look()
    {
        await using var player = await Session.In(SceneType.PhotoStudio);
        await player.Wait(1);
        await player.Picture("photo-studio/entrance");
        await player.Tap("slot0/charaScenode");
        await player.Wait(0.5);
        foreach (var (button, name) in new[] { ("btnDress", "costumes"), ("btnFacial", "faces"), ("btnPose", "poses"), ("btnFrame", "frames"), ("btnEffect", "effects"), ("btnStage", "stages"), ("btnWeather", "weather"), ("btnLens", "lens"), ("btnSaveLoad", "saves") })
        {
            await player.Tap(button);
            await player.Wait(0.3);
            await player.Wait(1);
            if (name is "faces" or "poses")
            {
                // Faces and poses are drawn throughout their wait, 1.6 and 3 seconds, and drawing
                // goes off again once the picture is taken.
                Loop.IsDrawing = true;
                await player.Wait(name == "faces" ? 1.6 : 3);
            }
            await player.Picture($"photo-studio/{name}");
            Loop.IsDrawing = false;
            await player.Back();
            await player.Wait(0.3);
        }
        await player.Tap("slot1/characterSelectButton");
        await player.Wait(0.5);
        await player.Picture("photo-studio/choice");
    }
}
