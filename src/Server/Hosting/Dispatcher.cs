using Google.Protobuf;

namespace Nerith.Server;

/// <summary>Runs calls one at a time, each as a transaction and at most once. It knows nothing of how they arrive.</summary>
sealed class Dispatcher : IDisposable
{
    readonly SemaphoreSlim gate = new(1);
    // However many ask for slow work, most cores stay free for the others.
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

    /// <summary>Works on a player as a call would, for tests that need her in some state. Without a code, it is a new one.</summary>
    public T With<T>(string? followCode, Func<Player, T> work) => Alone(() => Saved(() =>
        work(followCode is null ? Account.Register(Realm, "", isTaught: true).Player : Realm.ByFollowCode(followCode)!)));

    /// <summary>Works on the realm as a call would, before any has come.</summary>
    public void Prepare(Action<Realm> work) => Alone(() => Saved(() =>
    {
        work(Realm);
        return Realm;
    }));

    public void Dispose()
    {
        gate.Wait();
        database.Dispose();
        gate.Release();
    }

    internal async Task<T> Run<T>(Func<T> call)
    {
        while (true)
        {
            await gate.WaitAsync();
            Action work;
            try
            {
                return database.InTransaction(call);
            }
            catch (Postponement postponed)
            {
                work = postponed.Work;
            }
            catch (GameError refusal) when (refusal.Remains is { } remains)
            {
                database.InTransaction(() => Saved(() =>
                {
                    remains(Realm);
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
        await workers.WaitAsync();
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
        gate.Wait();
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
