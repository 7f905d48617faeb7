namespace Nerith.Rules;

/// <summary>One status of a row of a party, while it is put together from all who add to it.</summary>
public interface IParam<T>
{
    IParam<T> Init(T value);
    IParam<T> Add(T value);
    IParam<T> AddWeapon(T value);
}

/// <summary>A whole-numbered status. Rates scale what the units bring; the weapon's own points come on top.</summary>
public sealed class ValueParam : IParam<int>
{
    const float Whole = 1000;

    public int BaseValue { get; set; }
    public List<int> Values { get; } = [];
    public List<int> WeaponValues { get; } = [];

    /// <summary>In thousandths.</summary>
    public List<float> Rates { get; } = [];

    public int Value =>
        (int)MathF.Ceiling(Rates.Aggregate(Whole, static (sum, rate) => sum + rate) * (BaseValue + Values.Sum()) / Whole)
        + WeaponValues.Sum();

    public IParam<int> Init(int value)
    {
        BaseValue = value;
        return this;
    }

    public IParam<int> Add(int value) => Append(Values, value);

    public IParam<int> Add(float rate) => Append(Rates, rate);

    public IParam<int> AddWeapon(int value) => Append(WeaponValues, value);

    public IParam<int> AddWeapon(float rate) => Append(Rates, rate);

    public void Reset()
    {
        Values.Clear();
        WeaponValues.Clear();
        Rates.Clear();
    }

    ValueParam Append<T>(List<T> list, T value)
    {
        list.Add(value);
        return this;
    }
}

/// <summary>A rate: the plain sum of all that is added.</summary>
public sealed class RateParam : IParam<float>
{
    public float BaseValue { get; set; }
    public List<float> Values { get; } = [];

    public float Value => Values.Aggregate(BaseValue, static (sum, value) => sum + value);

    public IParam<float> Init(float value)
    {
        BaseValue = value;
        return this;
    }

    public IParam<float> Add(float value)
    {
        Values.Add(value);
        return this;
    }

    public IParam<float> AddWeapon(float value) => Add(value);

    public void Reset() => Values.Clear();
}
