/*
 * Runs one playback as a coroutine. Perform loads the template, lets the order make and place a
 * copy, waits until its effect is loaded, then plays it and watches it to its end. The handle's
 * status is the shared signal: once it reads Stopped, the order is no longer wanted and each wait
 * ends.
 */
using Nerith.UI;

namespace Nerith.Effect;

// What happens to one playback, from the request to its end.
public abstract partial class EffectManagerBase
{
    sealed record Order(
        EffHandle Handle, string Name, Transform? Parent, Action<Transform> Place,
        Action<EffHandle>? OnPlay, Action? OnDestroy, UIView? View)
    {
        public bool IsWanted => Handle.status != EffHandle.Status.Stopped;

        public Scenode? Make(Scenode? template)
        {
            // The load may answer late, when the playback is stopped or its parent destroyed. An
            // order without a parent passes.
            if (template is null || !IsWanted || Parent is { IsAlive: false })
                return null;
            var copy = template.Instantiate(Parent?.Node);
            Place(copy.Transform);
            EffectResourcesManager.Instance.ReferenceWhileAlive(Name, copy);
            return copy;
        }
    }

    IEnumerator<Wait> Perform(Order order)
    {
        var handle = order.Handle;
        var deadline = Time.Now + TimeOutSecond;
        var isAnswered = false;
        using var cover = order.View is null ? null : new ScreenEffectVisibility(order.View);
        Scenode? node = null;
        var loading = EffectResourcesManager.Instance.LoadPrefab(order.Name);
        // Leaving the block ends the subscription, so a template that comes after the deadline
        // makes no copy that nobody would remove.
        using (loading.Subscribe(template => node = order.Make(template), _ => isAnswered = true))
            do
                yield return Wait.Frame;
            while (order.IsWanted && (!isAnswered || EffectOf(node) is { IsLoaded: false }) && Time.Now < deadline);

        // A timeout ends here too. OnPlay is called even so, with a handle that is not playing, so
        // callers must check its status.
        if (!order.IsWanted || EffectOf(node) is not { IsLoaded: true } effect)
        {
            node?.DestroyNow();
            Forget(handle);
            order.OnPlay?.Invoke(handle);
            yield break;
        }
        effect.Play();
        effect.IsPaused = IsPause;
        handle.status = EffHandle.Status.Playing;
        handle.effectObject = node;
        effectList[handle] = node;
        effect.Node.WhenDestroyed(() => Forget(handle));
        Guard.Run(() => order.OnPlay?.Invoke(handle));

        while (order.IsWanted && effect.IsPlaying)
        {
            cover?.Apply(effect);
            yield return Wait.Frame;
        }
        // Stopped from elsewhere: OnDestroy below is only for an effect that ran out by itself.
        if (!order.IsWanted)
            yield break;
        Stop(handle, isHide: false);
        order.OnDestroy?.Invoke();
    }
}
