using System.Reflection;
using Google.Protobuf;

namespace Nerith.Server;

/// <summary>
/// Marks a method that answers the calls to a path. It takes the player, or the visitor where the device matters,
/// and the request; it returns the answer or throws a <see cref="GameError"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class OperationAttribute(string path) : Attribute
{
    public string Path { get; } = path;

    /// <summary>
    /// Whether it deals with real money. Then the caller must also be logged in at the payment service.
    /// </summary>
    public bool IsPayment { get; init; }
}

/// <summary>All operations of the server by their paths.</summary>
static class Operations
{
    delegate IMessage Handler(Visitor visitor, byte[] body);

    static readonly Dictionary<string, (bool IsPayment, Handler Answer)> all = Marked.Methods<OperationAttribute>()
        .ToDictionary(
            static operation => operation.Mark.Path,
            static operation => (operation.Mark.IsPayment, Bind(operation.Method)));

    public static IMessage Run(string path, Visitor visitor, byte[] body)
    {
        if (!all.TryGetValue(path, out var operation))
            throw new GameError(ErrorCode.Error, $"\"{path}\" という操作はありません");
        if (operation.IsPayment)
            visitor.Player.State<PaymentLogins>().Check(visitor.PaymentToken);
        return operation.Answer(visitor, body);
    }

    static Handler Bind(MethodInfo method)
    {
        var caller = method.GetParameters()[0].ParameterType;
        var request = method.GetParameters()[1].ParameterType;
        var typed = typeof(Operations).GetMethod(nameof(Typed), Marked.AnyStatic)!
            .MakeGenericMethod(caller, request, method.ReturnType);
        return typed.CreateDelegate<Func<MethodInfo, Handler>>()(method);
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
