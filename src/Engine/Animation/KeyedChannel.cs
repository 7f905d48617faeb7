namespace Nerith.Engine;

/// <summary>
/// A channel of complete values at given times, as model files store the movement of bones. With the cubic style, each
/// value stands between the slope before it and the slope after it.
/// </summary>
sealed class KeyedChannel(float[] times, Vector4[] values, KeyStyle style, bool isRotation) : ClipChannel
{
    internal override Vector4 At(float time)
    {
        if (time <= times[0])
            return KeyValue(0);
        if (time >= times[^1])
            return KeyValue(times.Length - 1);
        var next = Array.BinarySearch(times, time);
        next = next < 0 ? ~next : next + 1;
        var from = next - 1;
        var length = times[next] - times[from];
        var share = (time - times[from]) / length;
        return style switch
        {
            KeyStyle.Step => KeyValue(from),
            KeyStyle.Linear =>
                isRotation
                    ? Rotations.Mix(KeyValue(from), KeyValue(next), share)
                    : Vector4.Lerp(KeyValue(from), KeyValue(next), share),
            _ => Hermite(KeyValue(from), values[from * 3 + 2] * length, KeyValue(next), values[next * 3] * length, share)
        };
    }

    Vector4 KeyValue(int key) => values[style == KeyStyle.Cubic ? key * 3 + 1 : key];

    Vector4 Hermite(Vector4 from, Vector4 outOf, Vector4 to, Vector4 into, float s)
    {
        float s2 = s * s, s3 = s2 * s;
        var value = from * (2 * s3 - 3 * s2 + 1) + outOf * (s3 - 2 * s2 + s) + to * (3 * s2 - 2 * s3) + into * (s3 - s2);
        return isRotation ? Vector4.Normalize(value) : value;
    }
}

enum KeyStyle { Step, Linear, Cubic }
