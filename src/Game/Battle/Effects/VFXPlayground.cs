namespace Nerith.Battle;

public sealed class VFXPlayground : IVFXPlayground
{
    readonly List<IVFXPlayHandle> isolated = [];
    readonly List<(Scenode Template, IVFXPlayHandle Handle)> shared = [];

    public IEnumerable<IVFXPlayHandle> Handles => isolated.Concat(shared.Select(static play => play.Handle));

    public IVFXPlayHandle PlayIsolated(IVFXContext context, Scenode template, Func<Scenode, IVFXObject> initializer)
    {
        var handle = initializer(template).Play(context, this);
        isolated.Add(handle);
        return handle.Hold();
    }

    public IVFXPlayHandle PlayShared(IVFXContext context, Scenode template, Func<Scenode, IVFXObjectSharable> initializer)
    {
        if (shared.Find(play => play.Template == template).Handle is not { } handle)
            shared.Add((template, handle = initializer(template).Play(context, this)));
        return handle.Hold();
    }

    /// <summary>Takes away all that plays, for a body that leaves the stage.</summary>
    public void Clear()
    {
        foreach (var handle in Handles.ToList())
            (handle.Object as Component)?.Node.Destroy();
    }

    public void SetVisibility(bool isVisible)
    {
        foreach (var handle in Handles)
            handle.Object.SetVisibility(isVisible);
    }

    public void OnVFXPlayEnd(IVFXPlayHandle handle)
    {
        isolated.Remove(handle);
        shared.RemoveAll(play => play.Handle == handle);
    }
}

/// <summary>The effects that play on one character.</summary>
public interface IVFXPlayground
{
    /// <summary>Plays what the initializer makes of a template. The handle comes held.</summary>
    IVFXPlayHandle PlayIsolated(IVFXContext context, Scenode template, Func<Scenode, IVFXObject> initializer);

    /// <summary>The same, unless the template plays here already: then that play is the answer.</summary>
    IVFXPlayHandle PlayShared(IVFXContext context, Scenode template, Func<Scenode, IVFXObjectSharable> initializer);

    void SetVisibility(bool isVisible);

    void OnVFXPlayEnd(IVFXPlayHandle handle);
}
