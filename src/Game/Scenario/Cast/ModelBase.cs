using Nerith.EventMacro;

namespace Nerith.ADV;

/// <summary>
/// The models of one kind on the stage, by the names that scripts give them. Calls with unknown names are ignored.
/// </summary>
public class ModelBase<T> where T : ModelInfoBase
{
    public Dictionary<string, T> ModelInfo { get; } = [];

    /// <summary>The templates, by the names of the models made from them.</summary>
    protected ModelResource ModelRes { get; } = new();

    /// <summary>
    /// Removes all models from the list and releases their templates. Their nodes stay until the scene ends.
    /// </summary>
    public virtual void Clear()
    {
        ModelRes.Clear();
        ModelInfo.Clear();
    }

    /// <summary>
    /// Removes a model and releases its template, even if that was only preloaded. True if the model was on the stage.
    /// </summary>
    public virtual bool Delete(string name)
    {
        var wasThere = ModelInfo.Remove(name, out var info);
        info?.Top.Alive()?.DestroyNow();
        ModelRes.Decrement(name);
        return wasThere;
    }

    public void DeleteAll()
    {
        foreach (var info in ModelInfo.Values.ToList())
            info.Top.Alive()?.DestroyNow();
        Clear();
    }

    public virtual void Show(string name, bool isShow)
    {
        if (!ModelInfo.TryGetValue(name, out var info))
            Log.Error($"Show : CID:{name}に対応するモデルがありません");
        else if (info.Model.Alive() is { } model)
            model.ActiveSelf = isShow;
    }

    /// <summary>The state of a model that is on the stage, shown or hidden; null if there is none.</summary>
    public T? Find(string name) =>
        ModelInfo.GetValueOrDefault(name) is { Top.IsAlive: true, Model.IsAlive: true } info ? info : null;

    public bool IsAttached(string name) => Find(name) is not null;

    public bool IsVisible(string name) => Find(name) is { Model.ActiveSelf: true };

    public Dictionary<string, T> VisibleCast() => ModelInfo.Where(entry => IsVisible(entry.Key)).ToDictionary();

    public Dictionary<string, T> AttachedCast() => ModelInfo.Where(entry => IsAttached(entry.Key)).ToDictionary();

    public void ApplyStringFixedPointData(string name, StringFixedPoint point) => point.ApplyChara(TransformOf(name)?.Node);

    public Vector3 GetPosition(string name) => TransformOf(name)?.LocalPosition ?? Vector3.Zero;

    public Quaternion GetQuaternion(string name) => TransformOf(name)?.LocalRotation ?? Quaternion.Identity;

    /// <summary>Rotation of a model in degrees around the three axes.</summary>
    public Vector3 GetRotation(string name) => TransformOf(name)?.LocalAngles ?? Vector3.Zero;

    public void SetPosition(string name, Vector3 position) => TransformOf(name)?.LocalPosition = position;

    public void SetRotation(string name, Quaternion rotation) => TransformOf(name)?.LocalRotation = rotation;

    /// <summary>
    /// Sets position and rotation in world space, unlike the other setters, which are relative to the stage's root.
    /// </summary>
    public void SetPositionAndRotation(string name, Vector3 position, Quaternion rotation)
    {
        TransformOf(name)?.Position = position;
        TransformOf(name)?.Rotation = rotation;
    }

    /// <summary>
    /// Shifts all models by pixels of the reference screen, as seen by the camera at a point of the world. An offset of
    /// zero puts them back.
    /// </summary>
    public void Quake(Camera camera, Vector2 offset, Vector3 seenAt = default)
    {
        var shift = new Vector3(offset.X / GameDefine.WIDTH, offset.Y / GameDefine.HEIGHT, 0);
        var direction = shift == Vector3.Zero
            ? Vector3.Zero
            : camera.ViewportToWorld(camera.WorldToViewport(seenAt) + shift) - seenAt;
        foreach (var info in ModelInfo.Values)
            if (info.Top.Alive()?.Transform is { } top)
                top.LocalPosition = Vector3.Transform(direction,
                    Quaternion.Conjugate(top.Parent?.Rotation ?? Quaternion.Identity));
    }

    /// <summary>Creates the nodes of a model from the template with its name.</summary>
    protected void CreateModel(T info, string name, Transform parent, Vector3 position, Quaternion rotation, bool isShow)
    {
        var template = ModelRes.GetObject(name) as Scenode
            ?? throw new InvalidOperationException($"No template is held for \"{name}\"; add it to ModelRes first.");
        ModelRes.Increment(name);
        info.Name = name;
        info.Top = new Scenode(name, parent.Node);
        info.Position = new Scenode("position", info.Top);
        info.Position.Transform.LocalPosition = position;
        info.Position.Transform.LocalRotation = rotation;
        info.Model = template.Instantiate(info.Position);
        info.Model.Transform.LocalPosition = Vector3.Zero;
        info.Model.Transform.LocalRotation = Quaternion.Identity;
        info.Model.ActiveSelf = isShow;
    }

    /// <summary>Registers a model. A former one with the same name is removed at the end of the frame.</summary>
    protected void AddInfo(string name, T info)
    {
        if (ModelInfo.GetValueOrDefault(name) is { } replaced)
        {
            replaced.Top.Alive()?.Destroy();
            ModelRes.Decrement(name);
        }
        ModelInfo[name] = info;
    }

    Transform? TransformOf(string name) => ModelInfo.GetValueOrDefault(name)?.Position.Alive()?.Transform;
}
