namespace Nerith.Engine;

public static class StreamExtensions
{
    /// <summary>Ends a subscription when the component is destroyed.</summary>
    public static T AddTo<T>(this T subscription, Component owner) where T : IDisposable
    {
        owner.WhenDestroyed(subscription.Dispose);
        return subscription;
    }

    /// <summary>Ends a subscription when the object is destroyed.</summary>
    public static T AddTo<T>(this T subscription, Scenode owner) where T : IDisposable
    {
        owner.WhenDestroyed(subscription.Dispose);
        return subscription;
    }
}
