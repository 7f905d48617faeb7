namespace Nerith.Makers.MasterData;

/// <summary>
/// The authored tables are wrong. Each line of the message is one fault and begins with its file and line.
/// </summary>
public sealed class MasterDataException(string message) : Exception(message);
