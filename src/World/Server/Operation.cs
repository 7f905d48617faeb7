using System.Reflection;
using Google.Protobuf;

namespace Nerith.World.Server;

/// <summary>
/// Marks a method that answers the calls to a path. It takes the player, or the visitor where there need be no player
/// yet, and the request; it returns the answer or throws a <see cref="GameError"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
sealed class OperationAttribute(string path) : Attribute
{
    public string Path { get; } = path;
}

/// <summary>A device that calls, as long as it is nobody in particular.</summary>
/// <param name="Device">The secret by which the device is known.</param>
/// <param name="Iv">The vector of the request, for secrets that go back to the device.</param>
/// <param name="Root">The address under which the device reached the server; ends with "/".</param>
public sealed record Visitor(Realm Realm, string Device, string Iv, string Root);

/// <summary>All operations of the server by their paths.</summary>
static class Operations
{
    static readonly Dictionary<string, Func<Visitor, byte[], IMessage>> all = (
        from type in typeof(Operations).Assembly.GetTypes()
        from method in type.GetMethods(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)
        let operation = method.GetCustomAttribute<OperationAttribute>()
        where operation is not null
        select (operation.Path, Handler: Bind(method))).ToDictionary(entry => entry.Path, entry => entry.Handler);

    public static IMessage Run(string path, Visitor visitor, byte[] body) =>
        all.TryGetValue(path, out var handler)
            ? handler(visitor, body)
            : throw new GameError(ErrorCode.Error, $"\"{path}\" はまだ作られていません");

    static Func<Visitor, byte[], IMessage> Bind(MethodInfo method) =>
        typeof(Operations).GetMethod(method.GetParameters()[0].ParameterType == typeof(Player) ? nameof(ForPlayer) : nameof(ForVisitor), BindingFlags.Static | BindingFlags.NonPublic)!
            .MakeGenericMethod(method.GetParameters()[1].ParameterType, method.ReturnType)
            .CreateDelegate<Func<MethodInfo, Func<Visitor, byte[], IMessage>>>()(method);

    static Func<Visitor, byte[], IMessage> ForPlayer<TRequest, TAnswer>(MethodInfo method) where TRequest : IMessage<TRequest>, new() where TAnswer : IMessage
    {
        var answer = method.CreateDelegate<Func<Player, TRequest, TAnswer>>();
        return (visitor, body) => answer(
            visitor.Realm.ByCredential(Credential.Device, visitor.Device) ?? throw new GameError(ErrorCode.AccessUsersNotFound, "存在しないアカウントです。", ResStatusCode.NotExistUserAccess),
            Read<TRequest>(body));
    }

    static Func<Visitor, byte[], IMessage> ForVisitor<TRequest, TAnswer>(MethodInfo method) where TRequest : IMessage<TRequest>, new() where TAnswer : IMessage
    {
        var answer = method.CreateDelegate<Func<Visitor, TRequest, TAnswer>>();
        return (visitor, body) => answer(visitor, Read<TRequest>(body));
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
