using System.Runtime.CompilerServices;

namespace Nerith.Robot;

/// <summary>A player that is on its way. Whoever awaits it goes on in the game's thread.</summary>
public readonly struct Arrival(Task<TestPlayer> player)
{
    public Awaiter GetAwaiter() => new(player);

    public readonly struct Awaiter(Task<TestPlayer> player) : INotifyCompletion
    {
        public bool IsCompleted => player.IsCompleted && GameThread.IsCurrent;

        public TestPlayer GetResult() => player.GetAwaiter().GetResult();

        public void OnCompleted(Action continuation) =>
            player.ContinueWith(_ => GameThread.Post(continuation), TaskContinuationOptions.ExecuteSynchronously);
    }
}
