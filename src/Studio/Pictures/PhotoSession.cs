namespace Nerith.Studio.Pictures;

/// <summary>Photos of one model, each taken when it is first needed.</summary>
sealed class PhotoSession(string modelFile, Dictionary<string, Shot> shots, Dictionary<string, Scenery> sceneries) : IDisposable
{
    readonly Dictionary<string, Photo> photos = [];

    public Model Model { get; } = Model.Load(modelFile);

    public (Model Model, string Style)? Weapon { get; init; }

    /// <summary>The figure alone, in a square.</summary>
    public Photo CutOut(string shot, int size) => Once(shot, () => Photographer.Take(Model, ShotOf(shot), null, size, size));

    /// <summary>A monster alone, with another texture.</summary>
    public Photo CutOut(string shot, int size, string texture) => Once(shot + texture, () =>
        Photographer.Take(Model, ShotOf(shot) with { Texture = Texture.Decode(File.ReadAllBytes(texture)) }, null, size, size));

    /// <summary>The figure in the scenery that the table names for a character or a card.</summary>
    public Photo Scene(int id) => Once($"{id}", () =>
    {
        var shot = Shot.Of(shots, id) with { Weapon = Weapon };
        return Illustration.Make(Model, shot, sceneries.GetValueOrDefault(shot.Scenery)
            ?? throw new InvalidDataException($"Shot {id} is set in \"{shot.Scenery}\", which Sceneries.json lacks."), seed: id);
    });

    /// <summary>Whether the picture of a card is taken on a stage, and shows more than a portrait.</summary>
    public bool IsOnStage(int id) => Shot.Of(shots, id).Setting is not null;

    public void Dispose()
    {
        foreach (var photo in photos.Values)
            photo.Dispose();
        Photographer.Dismiss(Model);
        if (Weapon is var (weapon, _))
            Photographer.Dismiss(weapon);
    }

    Shot ShotOf(string name) => shots.TryGetValue(name, out var shot)
        ? shot with { Weapon = Weapon }
        : throw new InvalidDataException($"Shots.txt has no line for \"{name}\".");

    Photo Once(string name, Func<Photo> take)
    {
        if (!photos.TryGetValue(name, out var photo))
        {
            photo = take();
            photos.Add(name, photo);
        }
        return photo;
    }
}
