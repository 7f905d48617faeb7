using System.Reflection;
using Google.Protobuf;

namespace Nerith.Server;

/// <summary>
/// Marks a method that answers the calls to a path. It takes the player, or the visitor where there need be no player
/// yet, and the request; it returns the answer or throws a <see cref="GameError"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class OperationAttribute(string path) : Attribute
{
    public string Path { get; } = path;

    /// <summary>It deals with real money: the caller must also be logged in at the payment service.</summary>
    public bool IsPayment { get; init; }
}

/// <summary>A device that calls, as long as it is nobody in particular.</summary>
/// <param name="Device">The secret by which the device is known.</param>
/// <param name="Iv">The vector of the request, for secrets that go back to the device.</param>
/// <param name="Root">The address under which the device reached the server; ends with "/".</param>
/// <param name="PaymentToken">What it claims to have got from the payment service.</param>
public sealed record Visitor(Realm Realm, string Device, string Iv, string Root, string PaymentToken)
{
    /// <summary>The player whose device this is; the call fails if there is none.</summary>
    internal Player Player => Realm.ByCredential(Credential.Device, Device)
        ?? throw new GameError(ErrorCode.AccessUsersNotFound, "存在しないアカウントです。", ResStatusCode.NotExistUserAccess);
}

/// <summary>All operations of the server by their paths.</summary>
static class Operations
{
    delegate IMessage Handler(Visitor visitor, byte[] body);

    const BindingFlags AnyStatic = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    static readonly Dictionary<string, (bool IsPayment, Handler Answer)> all = (
        from type in typeof(Operations).Assembly.GetTypes()
        from method in type.GetMethods(AnyStatic)
        let operation = method.GetCustomAttribute<OperationAttribute>()
        where operation is not null
        select (operation.Path, (operation.IsPayment, Bind(method)))).ToDictionary();

    public static IMessage Run(string path, Visitor visitor, byte[] body)
    {
        if (!all.TryGetValue(path, out var operation))
            throw new GameError(ErrorCode.Error, $"\"{path}\" はまだ作られていません");
        if (operation.IsPayment)
            visitor.Player.State<PaymentLogins>().Check(visitor.PaymentToken);
        return operation.Answer(visitor, body);
    }

    static Handler Bind(MethodInfo method)
    {
        var (caller, request) = (method.GetParameters()[0].ParameterType, method.GetParameters()[1].ParameterType);
        return typeof(Operations).GetMethod(nameof(Typed), AnyStatic)!.MakeGenericMethod(caller, request, method.ReturnType)
            .CreateDelegate<Func<MethodInfo, Handler>>()(method);
    }

    static Handler Typed<TCaller, TRequest, TAnswer>(MethodInfo method)
        where TCaller : class where TRequest : IMessage<TRequest>, new() where TAnswer : IMessage
    {
        var answer = method.CreateDelegate<Func<TCaller, TRequest, TAnswer>>();
        return (visitor, body) => answer(visitor as TCaller ?? (TCaller)(object)visitor.Player, Read<TRequest>(body));
    }

    static T Read<T>(byte[] body) where T : IMessage<T>, new()
    {
        var request = new T();
        try
        {
            request.MergeFrom(body);
        }
        catch (InvalidProtocolBufferException)
        {
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "リクエストを読み取れません");
        }
        return request;
    }
}
