using Google.Protobuf;

namespace Nerith.Server;

/// <summary>
/// Runs calls one at a time, each as a transaction and at most once. It knows nothing of how they arrive.
/// </summary>
sealed class Dispatcher : IDisposable
{
    readonly SemaphoreSlim gate = new(1);
    readonly CancellationTokenSource closing = new();
    // Slow work gets a quarter of the cores, however many callers ask for it.
    readonly SemaphoreSlim workers = new(Math.Max(1, Environment.ProcessorCount / 4));
    readonly Database database;
    readonly Idempotency idempotency;

    public Dispatcher(Database database, Func<DateTime, MasterTables> master, TimeProvider clock, IRandom random)
    {
        this.database = database;
        idempotency = new Idempotency(database);
        Realm = new Realm(database, master, clock, random);
    }

    public Realm Realm { get; }

    /// <summary>The answer to a request, or a <see cref="GameError"/>.</summary>
    public Task<byte[]> Call(Visitor visitor, string path, byte[] request) =>
        Run(() => idempotency.Once(visitor, path, () => Saved(() => Operations.Run(path, visitor, request).ToByteArray())));

    /// <summary>
    /// Works on a player as a call would, for tests that need one in some state. Without a code, it is a new player.
    /// </summary>
    public T With<T>(string? followCode, Func<Player, T> work) => Alone(() => Saved(() =>
        work(followCode is null ? Account.Register(Realm, "", isTaught: true).Player : Realm.ByFollowCode(followCode)!)));

    /// <summary>Works on the realm as a call would, before any has come.</summary>
    public void Prepare(Action<Realm> work) => Alone(() => Saved(() =>
    {
        work(Realm);
        return Realm;
    }));

    /// <summary>
    /// Lets the running call end. Those that wait for their turn are cancelled, and so are all later ones.
    /// </summary>
    public void Dispose()
    {
        if (closing.IsCancellationRequested)
            return;
        closing.Cancel();
        gate.Wait();
        database.Dispose();
    }

    /// <summary>
    /// Runs a call when its turn comes, without holding a thread while it waits. A caller who has hung up is still
    /// served: the game may have sent its last call and ended, and a retry finds the answer.
    /// </summary>
    internal async Task<T> Run<T>(Func<T> call)
    {
        while (true)
        {
            await gate.WaitAsync(closing.Token);
            Action work;
            try
            {
                return database.InTransaction(call);
            }
            catch (Postponement postponed)
            {
                work = postponed.Work;
            }
            catch (GameError refusal) when (refusal.KeptChange is { } keptChange)
            {
                database.InTransaction(() => Saved(() =>
                {
                    keptChange(Realm);
                    return Realm;
                }));
                throw;
            }
            finally
            {
                gate.Release();
            }
            await InBackground(work);
        }
    }

    async Task InBackground(Action work)
    {
        await workers.WaitAsync(closing.Token);
        try
        {
            await Task.Run(work);
        }
        finally
        {
            workers.Release();
        }
    }

    T Alone<T>(Func<T> work)
    {
        gate.Wait(closing.Token);
        try
        {
            return database.InTransaction(work);
        }
        finally
        {
            gate.Release();
        }
    }

    T Saved<T>(Func<T> work)
    {
        Realm.Clear();
        var result = work();
        Realm.Save();
        return result;
    }
}
