using Microsoft.Extensions.Hosting;

namespace Nerith.Server;

/// <summary>The server lives inside another program. Left to itself, it would catch the signals that are meant to end that one.</summary>
sealed class GuestLifetime : IHostLifetime
{
    public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

    public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
}
