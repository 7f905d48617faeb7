using Microsoft.Extensions.Hosting;

namespace Nerith.Server;

/// <summary>Keeps the web host from catching the signals that are meant for the program around it.</summary>
sealed class EmbeddedLifetime : IHostLifetime
{
    public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

    public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
}
