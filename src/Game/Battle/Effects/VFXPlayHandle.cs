namespace Nerith.Battle;

/// <summary>Stops an effect and tells whether it plays. A shared one stops with its last handle.</summary>
public sealed class VFXPlayHandle(VFXObjectBase vfx, int playID) : IVFXPlayHandle
{
    int referenceCount;

    public IVFXObject Object => vfx;

    public bool IsPlaying => vfx.IsPlaying(playID);

    public bool IsInitializing => vfx.IsInitializing(playID);

    public IVFXPlayHandle Hold()
    {
        if (IsInitializing)
            referenceCount++;
        return this;
    }

    /// <summary>Counts also while the play initializes, because a state may end in the frame in which it began.</summary>
    public IVFXPlayHandle Release()
    {
        if ((IsInitializing || IsPlaying) && referenceCount > 0 && --referenceCount == 0)
            vfx.IsReleased = true;
        return this;
    }
}

/// <summary>One play of an effect. An endless effect goes on until the last of its holders has released it.</summary>
public interface IVFXPlayHandle
{
    bool IsPlaying { get; }
    IVFXObject Object { get; }
    IVFXPlayHandle Hold();
    IVFXPlayHandle Release();
}
