using Google.Protobuf;

namespace Nerith.Networking;

public static class RequestObject
{
    public const double DefaultTimeoutSec = 10;
    public const int DefaultAttempts = 3;
}

/// <summary>
/// A call as it goes over the line. Whoever sends it once more, even after a restart, sends the same call: the server
/// carries it out once and repeats its answer.
/// </summary>
public sealed record SentCall(string Path, string Body, string Iv, long Time, string Signature);

/// <summary>
/// One call to the game server. Subscribing sends it; when the answer is there, the request itself comes to all who
/// subscribed, with <see cref="Response"/> filled. Failures become dialogs on the way; only calls that are tried
/// once hand them on.
/// </summary>
public sealed class RequestObject<T> : Observable<RequestObject<T>>, IRequestObject, IReport where T : IMessage<T>
{
    readonly string url, path, name;
    readonly byte[] body;
    readonly MessageParser<T> parser;
    readonly double timeoutSec;
    readonly int attempts;
    readonly bool changesRecord;
    // All attempts have the same time and vector, by which the server knows a call that it has already answered.
    readonly long time;
    readonly CancellationTokenSource canceled = new();
    readonly List<Observer<RequestObject<T>>> observers = [];
    Action<ResponseHeader>? failed;
    RequestQueue? queue;
    IDisposable? stopBackKey;
    string signature = "";
    string? device;
    State state;
    bool hasResponse;
    Result outcome = Result.Success;

    enum State { Created, Queued, Running, Ended }

    /// <param name="changesRecord">
    /// Whether the call may change the player's record. Once sent, such a call runs to its end even if nobody waits for it.
    /// </param>
    /// <param name="spends">Whether the call takes something from the player, who must have agreed by a marked button.</param>
    public RequestObject(
        string url, IMessage body, MessageParser<T> parser, double timeoutSec = RequestObject.DefaultTimeoutSec,
        int attempts = RequestObject.DefaultAttempts, bool changesRecord = true,
        bool spends = false)
    {
        (this.url, this.parser, this.timeoutSec, this.attempts) = (url, parser, timeoutSec, attempts);
        (this.body, name) = (body.ToByteArray(), body.GetType().Name);
        this.changesRecord = changesRecord;
        Spends = spends;
        path = url.Replace(Environment.GameServerURLRoot + "api/", "");
        time = TimeUtility.GetCurrentUnixTime();
        IV = UID.GetIV();
    }

    /// <summary>Repeats a call that may have been sent before.</summary>
    internal RequestObject(SentCall call, MessageParser<T> parser)
    {
        (url, path, name) = ($"{Environment.GameServerURLRoot}api/{call.Path}", call.Path, typeof(T).Name);
        (body, this.parser) = (Convert.FromBase64String(call.Body), parser);
        (timeoutSec, attempts) = (RequestObject.DefaultTimeoutSec, RequestObject.DefaultAttempts);
        changesRecord = true;
        (time, IV, signature) = (call.Time, call.Iv, call.Signature);
    }

    /// <summary>The answer. It is there before the subscribers are called.</summary>
    public T Response { get; private set; } = default!;

    public ResponseHeader Header { get; private set; }

    public string IV { get; }

    public SentCall Call => new(path, Convert.ToBase64String(body), IV, time, signature);

    public bool IsCanceled => canceled.IsCancellationRequested;

    public bool Spends { get; }

    bool IsTriedOnce => attempts <= 1;

    /// <summary>Passes refusals of the server to the caller instead of showing them.</summary>
    public RequestObject<T> Failed(Action<ResponseHeader> action)
    {
        failed = action;
        return this;
    }

    /// <summary>Passes the answer to the action, and delivers only that this has been done.</summary>
    public Observable<Unit> Answered(Action<T> take) => this.Do(request => take(request.Response)).AsUnitObservable();

    /// <summary>Signs the end of a battle; see <see cref="HTTPRequestUtil.CreateCommonHeaders"/>.</summary>
    internal RequestObject<T> Signed(string text)
    {
        signature = text;
        return this;
    }

    /// <summary>Sends the call in the name of another device than this one.</summary>
    internal RequestObject<T> AsDevice(string id)
    {
        device = id;
        return this;
    }

    protected override IDisposable SubscribeCore(Observer<RequestObject<T>> observer)
    {
        if (state == State.Ended)
        {
            Tell(observer);
            return Disposable.Empty;
        }
        observers.Add(observer);
        if (state == State.Created)
        {
            state = State.Queued;
            if (Spends && Button.Latest is { Costs: false, Name: { Length: > 0 } button })
                Log.Error($"{path} was called by \"{button}\". As that takes something from the player, it needs costs=\"true\".");
            stopBackKey = UI.BackButtonManager.CreateStopBackKeyHandle();
            queue = API.Queue;
            queue.Enqueue(this);
        }
        return Disposable.Create(() =>
        {
            if (observers.Remove(observer) && observers.Count == 0 && !(state == State.Running && changesRecord))
                Cancel();
        });
    }

    Observable<IMessage> IReport.Answer => this.Select(static IMessage (request) => request.Response);

    public void Run()
    {
        if (state != State.Queued)
            throw new InvalidOperationException("Already started");
        queue!.Begin(this);
        state = State.Running;
        // Only the message's name: what is in it may be a password.
        DebugLog.Log(LogMode.SystemLog, $"Start api url: {url} body:{name}");
        _ = Live();
    }

    public void Cancel()
    {
        if (state == State.Ended)
            return;
        observers.Clear();
        canceled.Cancel();
        if (state == State.Running)
        {
            DebugLog.Log(LogMode.SystemLog, $"Cancel api url: {url}");
            Loading.Instance.Hide(LoadingType.Connecting);
        }
        End();
    }

    async Task Live()
    {
        try
        {
            if (await Ask() is { } answer)
            {
                Response = answer.Message;
                Header = answer.Header;
                TimeEx.SetServerTime(Header.Timestamp);
                PyrelleUtilities.UpdateORVEXTokenHash(Header, IV);
                hasResponse = true;
            }
        }
        catch (Exception error)
        {
            outcome = Result.Failure(error);
        }
        if (IsCanceled)
            return;

        state = State.Ended;
        DebugLog.Log(LogMode.SystemLog, $"End api url: {url}");
        var waiting = observers.ToArray();
        observers.Clear();
        foreach (var observer in waiting)
            Tell(observer);
        // All subscribers have left meanwhile, but the server has changed the player's record.
        if (waiting.Length == 0 && LocalUser.Instance.Loaded)
            LocalUser.Instance.Load(force: true).Subscribe();
        // Requests that the subscribers have just made start after this one.
        End();
    }

    /// <summary>
    /// The answer; null if the server has refused the call, which the player or the caller then knows already.
    /// </summary>
    async Task<Answer<T>?> Ask()
    {
        while (true)
        {
            Answer<T> answer;
            try
            {
                answer = await Exchange();
            }
            catch (Exception error) when (!IsCanceled)
            {
                await Explain(error);
                continue;
            }
            if (answer.Header.IsSuccess)
                return answer;
            await Refuse(answer.Header);
            return null;
        }
    }

    async Task<Answer<T>> Exchange()
    {
        Loading.Instance.Show(LoadingType.Connecting);
        try
        {
            var headers = HTTPRequestUtil.CreateCommonHeaders(IV, path, time, signature, device);
            var secret = Cipher.Encrypt(body, RequestKeys.ApiBodyKey, IV);
            return await HTTPRequestUtil.Post(url, headers, secret, parser, timeoutSec, attempts, canceled.Token);
        }
        finally
        {
            // After a cancellation, the sign may belong to another request.
            if (!IsCanceled)
                Loading.Instance.Hide(LoadingType.Connecting);
        }
    }

    /// <summary>Shows the failure. Returns only if the player wants to try again.</summary>
    async Task Explain(Exception error)
    {
        var code = CodeOf(error);
        Log.Warn($"{path} failed with {(int)code} ({code}): {error.Message}");
        if (IsTriedOnce)
        {
            // The caller gets the failure at once. Waiting for the dialog, which leads to the title, would cancel the
            // request.
            _ = Refuse(ResponseHeader.WithoutAnswer(code, error.Message));
            throw error;
        }
        await (code is ErrorCode.ConnectionTimeout or ErrorCode.ConnectionNotReachable
            ? ErrorHandler.WaitSelectionStreamToTitleOrRetry(code, Observable.ReturnUnit())
            : ErrorHandler.WaitInputStreamToTitle<Unit>(code)).FirstAsync(canceled.Token);
    }

    async Task Refuse(ResponseHeader header)
    {
        Log.Warn($"{path} was refused: {header}");
        if (observers.Count == 0)
            return;
        if (failed is not null)
            failed(header);
        else
            await ResStatusHandler.SimpleFailedObservable(header).LastOrDefaultAsync(cancellationToken: canceled.Token);
    }

    void Tell(Observer<RequestObject<T>> observer)
    {
        if (hasResponse)
            observer.OnNext(this);
        observer.OnCompleted(outcome);
    }

    void End()
    {
        state = State.Ended;
        queue?.End(this);
        stopBackKey?.Dispose();
    }

    static ErrorCode CodeOf(Exception error) => error switch
    {
        ResponseHeaderParseException => ErrorCode.ResponseHeaderParseFailed,
        ResponseBodyParseException => ErrorCode.ResponseBodyParseFailed,
        TimeoutException => ErrorCode.ConnectionTimeout,
        CanNotReachableException => ErrorCode.ConnectionNotReachable,
        _ => ErrorCode.UnknownServerError
    };
}
