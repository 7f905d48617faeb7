using Nerith.UI;

namespace Nerith.Home;

/// <summary>Brings the heroines of the first party to their places, and shows what they say.</summary>
public sealed class HomeCharacterManager : Component
{
    const string ModelAddress = "Assets/AssetBundle/Graphics/Prefabs/{0}.prefab";
    const float FadeSeconds = 0.2f, ReadingSeconds = 5;

    [Authored] readonly CanvasGroup speech = null!;
    [Authored] readonly TextEx speaker = null!, words = null!;

    readonly List<Scenode> models = [];
    Routine? showing;

    public IEnumerator<Wait> Load(MapLocator locator)
    {
        var party = LocalUser.Instance.GetDeckEquipMainCharacterId(1).Select(MasterData.GetMCharacter).OfType<MCharacter>();
        yield return Wait.For(party.Zip(locator.Places).Where(pair => !pair.Second.IsTaken)
            .Select(pair => Bring(pair.First, pair.Second, locator.Camera)).Merge());
    }

    /// <summary>Gives the heroines' models back.</summary>
    public void Dispose()
    {
        models.ForEach(ResourceLoader.Release);
        models.Clear();
    }

    protected override void OnDisable() => speech.Alpha = 0;

    protected override void OnDestroy() => Dispose();

    Observable<Scenode> Bring(MCharacter character, HomeCharacter place, Camera camera) =>
        ResourceLoader.AssetBundleLoadAsync<Scenode>(string.Format(null, ModelAddress, character.PrefabName)).WhereNotNull().Do(model =>
        {
            models.Add(model);
            place.Show(character.HeroineId, model, camera);
            place.Spoke += line => Say(character.HeroineId, line);
        });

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
