namespace Nerith.Robot;

/// <summary>What a test waited for did not come. The message says what is there instead.</summary>
public sealed class RobotException(string message) : Exception(message);
