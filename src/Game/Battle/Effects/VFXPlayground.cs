namespace Nerith.Battle;

/// <summary>The effects that run on one body. An effect that is shared plays once, however many have started it.</summary>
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
        var handle = shared.Find(play => play.Template == template).Handle;
        if (handle is null)
        {
            handle = initializer(template).Play(context, this);
            shared.Add((template, handle));
        }
        return handle.Hold();
    }

    /// <summary>Removes all effects at once.</summary>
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
    /// <summary>Plays the effect that the initializer makes from a template. The returned handle is already held once.</summary>
    IVFXPlayHandle PlayIsolated(IVFXContext context, Scenode template, Func<Scenode, IVFXObject> initializer);

    /// <summary>Plays an effect on a character. If the same template is already playing there, that play is shared.</summary>
    IVFXPlayHandle PlayShared(IVFXContext context, Scenode template, Func<Scenode, IVFXObjectSharable> initializer);

    void SetVisibility(bool isVisible);

    void OnVFXPlayEnd(IVFXPlayHandle handle);
}
