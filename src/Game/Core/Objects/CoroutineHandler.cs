namespace Nerith.General;

/// <summary>Runs routines for code that has no component. They go on through scene changes.</summary>
public sealed class CoroutineHandler : Component
{
    static readonly GameComponent<CoroutineHandler> m_Instance = new();

    public static CoroutineHandler Instance => m_Instance.Value;

    public static Routine StartStaticCoroutine(IEnumerator<Wait> routine) => Instance.Run(routine);

    public static void StopStaticCoroutine(Routine? handle) => handle?.Stop();

    protected override void OnDisable()
    {
        m_Instance.Forget();
        Node.Destroy();
    }
}
