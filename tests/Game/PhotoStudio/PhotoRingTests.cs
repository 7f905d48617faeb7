using Nerith.Photo;

namespace Nerith.Game.Tests.PhotoStudio;

public sealed class PhotoRingTests
{
    const string Ring = """
        <Canvas>
          <PhotoRotateCharaRing size="600" with="HitArea" layoutGroup="faces">
            <RotateLayoutGroup name="faces" eulerAngle="180" size="400">
              <PhotoRotateCharaElement each="1, 2, 3, 4, 5, 6, 7, 8" name="face{each}" characterID="{each}" size="150" charaImage="icon">
                <HeroineIcon name="icon" fill="0"/>
              </PhotoRotateCharaElement>
            </RotateLayoutGroup>
          </PhotoRotateCharaRing>
        </Canvas>
        """;

    [Fact]
    public async Task A_turn_brings_the_next_face_to_the_front_and_tells_of_it()
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        var ring = Snippet.Read(Ring).Instantiate().Below<PhotoRotateCharaRing>()!;
        List<int> passed = [];
        await player.Frames(2);
        ring.OnChangeCharacter.Subscribe(face => passed.Add(face.CharacterID));
        await player.Picture("photo-studio/ring");

        // From the left side down a little: a bit more than half the way to the next face.
        await player.DragAt(467, 375, 15, 90);
        Assert.NotEmpty(passed);
        await player.Wait(2);
        var front = ring.Node.AllBelow<PhotoRotateCharaElement>().MaxBy(static face => face.GetAlpha())!;
        Assert.Equal((180, 1), (front.EulerAngle, front.GetAlpha()));
        Assert.NotEqual(1, front.CharacterID);
        await player.Picture("photo-studio/ring-turned");
    }

    [Theory]
    [InlineData(150, 170, true)]    // 160 has been crossed
    [InlineData(190, 170, false)]
    [InlineData(350, 10, false)]    // behind, over the seam of the circle
    [InlineData(210, 195, true)]
    public async Task Only_who_comes_to_the_front_or_leaves_it_is_told_of(float before, float now, bool isTold)
    {
        await using var player = await Session.LoggedIn();
        var ring = Snippet.Read(Ring).Instantiate().Below<PhotoRotateCharaRing>()!;
        var told = 0;
        ring.OnChangeCharacter.Subscribe(_ => told++);
        ring.ChangeAngle(ring.Node.Below<PhotoRotateCharaElement>()!, now, before);
        Assert.Equal(isTold, told > 0);
    }
}
