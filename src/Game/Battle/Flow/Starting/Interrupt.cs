namespace Nerith.Battle;

/// <summary>Stores the whole state of a running battle in a file, and reads it back.</summary>
public static class Interrupt
{
    public const string Filename = "BattleInterrupt.bin";

    public static bool IsStore() => FileIO.IsExists(Filename);

    public static void Store(BattleData battle) =>
        SafeFile.Write(DataFolder.At(Filename), InterruptDataManager.CreateData(battle).ToBytes());

    /// <summary>Applies the stored state to a battle. If there is no readable file, the battle stays as it is.</summary>
    public static void Restore(BattleData battle)
    {
        if (InterruptData.FromBytes(SafeFile.Read(DataFolder.At(Filename))) is { } stored)
            InterruptDataManager.ApplyData(battle, stored);
    }

    public static void Delete() => FileIO.Delete(Filename);
}
