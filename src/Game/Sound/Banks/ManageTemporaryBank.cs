namespace Nerith.Auralis;

/// <summary>Unloads, when its scene ends, the banks that were first asked for during that scene.</summary>
public sealed class ManageTemporaryBank : Component
{
    string[] start_banks = [];

    public static ManageTemporaryBank Create() => new Scenode(nameof(ManageTemporaryBank)).Add<ManageTemporaryBank>();

    protected override void OnCreate() => start_banks = SoundManager.Instance.Banks;

    protected override void OnDestroy()
    {
        if (!SoundManager.IsExist)
            return;
        foreach (var bank in SoundManager.Instance.Banks.Except(start_banks))
            Routine.Start(SoundManager.Instance.UnloadBank(bank));
    }
}
