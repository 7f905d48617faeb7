using System.Reflection;
using Xunit.Sdk;

namespace Nerith.Robot;

/// <summary>
/// The engine logs what fails inside a frame and goes on, and the game passes over what is not built yet with a warning. In an
/// assembly with this attribute both fail the test, unless it takes the errors from <see cref="Logged"/> or names the gaps
/// with <see cref="PassesUnbuiltAttribute"/>.
/// </summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class StrictLogAttribute : BeforeAfterTestAttribute
{
    const int MostShown = 5;

    Action<LogLevel, string> former = null!;

    public override void Before(MethodInfo test)
    {
        former = Log.Sink;
        Logged.TakeErrors();
        Logged.TakeUnbuilt();
        Log.Sink = (level, text) =>
        {
            if (!Logged.Keep(level, text))
                former(level, text);
        };
    }

    public override void After(MethodInfo test)
    {
        Log.Sink = former;
        var expected = test.GetCustomAttributes<PassesUnbuiltAttribute>()
            .Concat(test.ReflectedType!.GetCustomAttributes<PassesUnbuiltAttribute>())
            .SelectMany(passes => passes.Words).ToList();
        var gaps = Logged.TakeUnbuilt().Where(gap => !expected.Exists(gap.Contains));
        if (Logged.TakeErrors().Concat(gaps).Distinct().Take(MostShown).ToList() is [_, ..] faults)
            throw new RobotException("The game has logged:\n" + string.Join('\n', faults));
    }
}
