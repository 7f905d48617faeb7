using System.Reflection;
using Xunit.Sdk;

namespace Nerith.Robot;

/// <summary>
/// The engine logs what fails inside a frame and goes on. In an assembly with this attribute that fails the test, unless it
/// takes the errors from <see cref="Logged"/>.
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
        Log.Sink = (level, text) =>
        {
            if (!Logged.Keep(level, text))
                former(level, text);
        };
    }

    public override void After(MethodInfo test)
    {
        Log.Sink = former;
        if (Logged.TakeErrors().Distinct().Take(MostShown).ToList() is [_, ..] faults)
            throw new RobotException("The game has logged:\n" + string.Join('\n', faults));
    }
}
