using Nerith.UI;

namespace Nerith.Home;

/// <summary>Brings the heroines of the first party to their places, and shows what they say.</summary>
public sealed class HomeCharacterManager : Component
{
    const float FadeSeconds = 0.2f, ReadingSeconds = 5;

    [Authored] readonly CanvasGroup speech = null!;
    [Authored] readonly TextEx speaker = null!, words = null!;

    List<HomeCharacter> places = [];
    Routine? showing;

    public IEnumerator<Wait> Load(MapLocator locator)
    {
        Dispose();
        places = locator.Places;
        places.ForEach(place => place.Spoke += Say);
        var party = LocalUser.Instance.GetDeckEquipMainCharacterId(1).Select(MasterData.GetMCharacter).OfType<MCharacter>();
        yield return Wait.For(places.Zip(party, (place, character) => place.Change(character.Id)).Merge());
    }

    /// <summary>Sends the heroines away.</summary>
    public void Dispose() => places.ForEach(place => place.Clear());

    protected override void OnDisable() => speech.Alpha = 0;

    void Say(int heroineId, MSoundData line)
    {
        (speaker.Value, words.Value) = (MasterData.GetMHeroine(heroineId)?.PersonalName ?? "", line.Name);
        showing?.Stop();
        showing = Run(ShowSpeech());
    }

    IEnumerator<Wait> ShowSpeech()
    {
        speech.FadeTo(1, FadeSeconds);
        yield return Wait.Seconds(ReadingSeconds);
        speech.FadeTo(0, FadeSeconds);
    }
}
