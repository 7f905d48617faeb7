namespace Nerith.Engine;

/// <summary>
/// A value of a node or component that clips change. It mixes what the clips show in this frame, and remembers what it
/// was before them. Numbers, vectors, colours and rotations are all stored as up to four floats.
/// </summary>
abstract class AnimatedValue(IDestroyable owner)
{
    Vector4 sum, result, rest, written;
    float weight;
    bool isHeld;

    public virtual bool IsRotation => false;

    /// <summary>The layer in which the value was last touched; <see cref="Frame"/> is the frame.</summary>
    public int Layer { get; set; }

    public int Frame { get; set; }

    /// <summary>Adds what a clip shows, within a layer.</summary>
    public void Add(Vector4 value, float share)
    {
        // Two opposite quaternions are the same rotation, but would cancel each other out.
        sum += IsRotation && Vector4.Dot(sum, value) < 0 ? value * -share : value * share;
        weight += share;
    }

    /// <summary>
    /// Starts a frame with the value below all layers. If others have changed it since the last frame, that counts.
    /// </summary>
    public void Begin()
    {
        var now = Read();
        if (!isHeld || now != written)
        {
            rest = now;
            written = now;
        }
        isHeld = true;
        result = rest;
    }

    /// <summary>Blends what has been added in this layer over the layers below.</summary>
    public void EndLayer(float layerWeight, bool isAdditive)
    {
        var all = sum;
        var share = MathF.Min(weight, 1);
        sum = default;
        weight = 0;
        if (share <= 0)
            return;
        if (!isAdditive)
            result = IsRotation
                ? Rotations.Mix(result, Vector4.Normalize(all), share * layerWeight)
                : Vector4.Lerp(result, all / MathF.Max(share, 1e-6f), share * layerWeight);
        else
            result = IsRotation
                ? Rotations.Turn(result, Vector4.Normalize(all + Rotations.None * (1 - share)), layerWeight)
                : result + all * layerWeight;
    }

    public void Show()
    {
        if (!owner.IsAlive || result == written)
            return;
        Write(result);
        written = Read();
    }

    /// <summary>
    /// Ends the animation's hold on the value. Puts it back to its rest value, unless other code has changed it
    /// meanwhile.
    /// </summary>
    public void Release()
    {
        isHeld = false;
        if (owner.IsAlive && Read() == written)
            Write(rest);
    }

    protected abstract Vector4 Read();

    protected abstract void Write(Vector4 value);
}

/// <summary>Calculations with rotations that are stored as four numbers.</summary>
static class Rotations
{
    public static readonly Vector4 None = Vector4.UnitW;

    public static Vector4 Mix(Vector4 from, Vector4 to, float share) =>
        Quaternion.Slerp(from.AsQuaternion(), to.AsQuaternion(), share).AsVector4();

    /// <summary>The rotation that leads from the first to the second.</summary>
    public static Vector4 Between(Vector4 from, Vector4 to) =>
        (Quaternion.Inverse(from.AsQuaternion()) * to.AsQuaternion()).AsVector4();

    /// <summary>Adds a share of another rotation.</summary>
    public static Vector4 Turn(Vector4 start, Vector4 by, float share) =>
        (start.AsQuaternion() * Mix(None, by, share).AsQuaternion()).AsVector4();
}
